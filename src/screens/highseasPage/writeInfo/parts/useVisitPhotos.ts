import { onScopeDispose, reactive } from 'vue'
import { getAddress } from '@/features/staff/pool/contract'
import { hideLoading, showLoading, showModal, showToast, whileCovered } from '@/platform/dialogs'
import { downloadFile } from '@/platform/files'
import { getLocation } from '@/platform/location'
import { chooseImages } from '@/platform/media'
import { appPicture } from '@/services/pictures'
import { request, toastIfFailed } from '@/services/request'
import { sendWithProgress } from '@/ui/form/pictureProgress'
import { useAction } from '@/ui/form/useAction'
import { useTransfer } from '@/ui/popups/useTransfer'
import { stampPhoto } from './stampPhoto'

/**
 * Browsers only open the camera in the first moments after a tap. These may be over when the place is found, and some browsers
 * don't say whether they are.
 */
const mayOpenCamera = () => 'userActivation' in navigator && navigator.userActivation.isActive

/**
 * The place of a visit, and its photos, which are stamped with the place. So a photo waits until the place is found. Whichever
 * step fails or is cancelled, the form can still be used.
 */
export function useVisitPhotos() {
  const { transfer, follow, closed } = useTransfer()
  const place = reactive({ lat_lon: '', address: '' })
  /** By their addresses on this phone. The path is empty while the shop doesn't have the photo. */
  const photos = reactive(new Map<string, { file?: File; path: string }>())
  onScopeDispose(() => photos.forEach((_, address) => URL.revokeObjectURL(address)))

  const pin = downloadFile(appPicture('salesman/l_common28.png'))
    .then(({ status, blob }) => (status === 200 ? blob : undefined))
    .catch(() => undefined)

  async function locate() {
    showLoading({ title: '定位中', mask: true })
    const position = await getLocation()
    if (closed()) return
    hideLoading()
    if (position === 'refused') return showToast({ title: '请允许使用位置信息' })
    if (!position) return showToast({ title: '获取位置失败' })
    const { latitude, longitude } = position
    showLoading({ title: '定位中', mask: true })
    const reply = await request(getAddress, { lat: latitude, lon: longitude })
    if (closed()) return
    hideLoading()
    if (toastIfFailed(reply)) return
    showToast({ title: reply.message })
    Object.assign(place, { lat_lon: `${latitude},${longitude}`, address: reply.data })
  }

  async function takePhotoRight() {
    showLoading({ title: '拍照中', mask: true })
    const [picture] = await chooseImages({ count: 1, from: 'camera' })
    if (closed() || !picture) return hideLoading()
    const photo = await whileCovered('解析中', async () =>
      stampPhoto(picture, { address: place.address, pin: await pin }),
    )
    if (closed()) return
    if (!photo) return showToast({ title: '图片加载失败' })
    await upload(URL.createObjectURL(photo), photo)
  }

  async function upload(address: string, file: File) {
    const path = await sendWithProgress(file, follow)
    if (closed()) return URL.revokeObjectURL(address)
    photos.set(address, { file, path })
    if (!path) showToast({ title: '上传失败' })
  }
  const { run: uploadAgain } = useAction(async (address: string) => {
    const photo = photos.get(address)
    if (photo?.file) await upload(address, photo.file)
  })

  let needTake = false
  const { run, busy } = useAction(async (photo: boolean) => {
    needTake ||= photo
    const isKnown = photo && place.lat_lon
    if (!isKnown) await locate()
    if (closed() || !needTake || !place.lat_lon) return
    needTake = false
    const mayOpen = isKnown || mayOpenCamera()
    if (!mayOpen && !(await showModal({ content: '已获取定位，请拍摄照片', confirmText: '拍摄' }))) return
    await takePhotoRight()
  })

  return {
    place,
    photos,
    uploadAgain,
    transfer,
    busy,
    getLocation: () => run(false),
    takePhoto: () => run(true),
  }
}
