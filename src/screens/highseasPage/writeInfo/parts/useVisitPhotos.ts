import { onScopeDispose, reactive, ref } from 'vue'
import { getAddress } from '@/features/staff/pool/contract'
import { hideLoading, showLoading, showModal, showToast } from '@/platform/dialogs'
import { downloadFile } from '@/platform/files'
import { getLocation } from '@/platform/location'
import { chooseImages } from '@/platform/media'
import { appPicture } from '@/services/pictures'
import { refused, request } from '@/services/request'
import { sendWithProgress } from '@/ui/form/pictureProgress'
import { useAction } from '@/ui/form/useAction'
import { useTransfer } from '@/ui/popups/useTransfer'
import { stampPhoto } from './stampPhoto'

/** Browsers open the camera only for a moment after a tap, which may be over when the place is found. */
const mayOpenCamera = () => !('userActivation' in navigator) || navigator.userActivation.isActive

/**
 * The place of a visit and its photos, which are stamped with it. A photo first needs the place; it waits until that is
 * found. Whichever step fails or is cancelled, the form can be used on.
 */
export function useVisitPhotos() {
  const { transfer, follow, closed } = useTransfer()
  const place = reactive({ lat_lon: '', address: '' })
  /** All photos, as addresses on this phone, and the paths of those that the shop has. */
  const photos = ref<string[]>([])
  const paths = ref<string[]>([])
  onScopeDispose(() => photos.value.forEach((address) => URL.revokeObjectURL(address)))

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
    if (refused(reply)) return
    showToast({ title: reply.message })
    Object.assign(place, { lat_lon: `${latitude},${longitude}`, address: reply.data })
  }

  async function takePhotoRight() {
    if (!mayOpenCamera() && !(await showModal({ content: '已获取定位，请拍摄照片', confirmText: '拍摄' })))
      return
    showLoading({ title: '拍照中', mask: true })
    const [picture] = await chooseImages({ count: 1, from: 'camera' })
    if (closed() || !picture) return hideLoading()
    showLoading({ title: '解析中', mask: true })
    const photo = await stampPhoto(picture, { address: place.address, pin: await pin })
    if (closed()) return
    hideLoading()
    if (!photo) return showToast({ title: '图片加载失败' })
    photos.value = [...photos.value, URL.createObjectURL(photo)]
    const path = await sendWithProgress(photo, follow)
    if (closed()) return
    if (path) paths.value = [...paths.value, path]
    else showToast({ title: '上传失败' })
  }

  let needTake = false
  const { run, busy } = useAction(async (photo: boolean) => {
    needTake ||= photo
    if (!photo || !place.address) await locate()
    if (closed() || !needTake || !place.address) return
    needTake = false
    await takePhotoRight()
  })

  return {
    place,
    photos,
    paths,
    transfer,
    busy,
    getLocation: () => run(false),
    takePhoto: () => run(true),
  }
}
