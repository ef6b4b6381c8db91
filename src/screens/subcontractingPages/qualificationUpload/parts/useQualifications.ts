import { computed, ref, type Ref } from 'vue'
import {
  answersIn,
  toCertificate,
  toItem,
  withSaved,
  type QualificationItem,
} from '@/features/qualifications/certificates'
import {
  memberQualifications,
  qualificationConfig,
  uploadQualifications,
  type Certificate,
} from '@/features/qualifications/contract'
import { useCustomerCheck } from '@/features/served/servedCustomer'
import { showModal, showToast } from '@/platform/dialogs'
import { keepEntries } from '@/services/kept'
import { inquire, reasonOf, request, toastIfFailed } from '@/services/request'
import { sendOnce } from '@/services/sendOnce'
import { useLoad } from '@/ui/states/useLoad'

/** The part of a certificate that the shop gets and keeps, for comparisons. */
const textOf = (certificate: Certificate) =>
  JSON.stringify({
    ...toCertificate(certificate),
    custom: answersIn(certificate.custom).map(({ key, value }) => [key, value]),
  })

const upload = sendOnce(
  (sent: Certificate[]) => request(uploadQualifications, { qualifications: sent.map(toCertificate) }),
  {
    async ask() {
      const saved = await inquire(memberQualifications)
      // Customers without certificates may be refused.
      return saved.answered ? { ...saved, code: 0 } : saved
    },
    isDone: (saved, sent) => sent.every((item) => saved.some((record) => textOf(record) === textOf(item))),
  },
)

/** The shop's qualifications with the customer's certificates. `isUploading`: the customer is choosing or uploading a picture. */
export function useQualifications(isUploading: Readonly<Ref<boolean>>) {
  /** What the customer has entered since the last submission, by the item's `id`. Loading again doesn't touch it. */
  const entries = ref<Record<number, Partial<Certificate>>>({})
  const before = keepEntries('certificates', () => entries.value)
  if (before) entries.value = before
  const hasEntries = () => isUploading.value || Object.keys(entries.value).length > 0
  const checkCustomer = useCustomerCheck(() => !hasEntries())

  /** What the shop asks for, without any customer's certificates. */
  let asked: QualificationItem[] = []
  const form = useLoad(
    async () => {
      const [config, saved] = await Promise.all([inquire(qualificationConfig), inquire(memberQualifications)])
      const items = config.data.map(toItem)
      const data = items.map((item) => withSaved(item, saved.data))
      if (config.code < 0 || !saved.answered) return { ...(saved.answered ? config : saved), data }
      asked = items
      // Customers without certificates may be refused, and still want to upload some.
      if (saved.code < 0) showToast({ title: reasonOf(saved, '') })
      return { ...config, data }
    },
    { once: true, stays: hasEntries },
  )
  const qualificationList = computed(() =>
    (form.data ?? []).map((item) => ({ ...item, ...entries.value[item.id] })),
  )
  function enter(id: number, entry: Partial<Certificate>) {
    entries.value[id] = { ...entries.value[id], ...entry }
  }

  /** What the customer would lose by leaving. */
  function unsent() {
    const isChanged = (item: QualificationItem) =>
      textOf({ ...item, ...entries.value[item.id] }) !== textOf(item)
    const changed = form.data?.filter(isChanged) ?? []
    if (changed.some(({ id }) => entries.value[id]?.image)) return '已上传的照片尚未提交，离开后需重新上传'
    if (changed.some(({ image }) => image)) return '修改的资质信息尚未提交，离开后需重新填写'
    return changed.length ? '未上传照片的资质信息无法提交，离开后需重新填写' : undefined
  }

  async function submit() {
    // All certificates are sent, so they have to include what a salesman or a different phone has renewed since.
    const saved = await inquire(memberQualifications)
    const hasSaved = form.data?.some(({ image }) => image)
    if (toastIfFailed(saved, !saved.answered || (saved.code < 0 && hasSaved)) || !(await checkCustomer()))
      return
    form.data = asked.map((item) => withSaved(item, saved.data))
    const sent = qualificationList.value.filter(({ image }) => image)
    const reply = await upload(sent)
    if (!reply.answered) return void toastIfFailed(reply)
    if (reply.code < 0) {
      return void showModal({ title: '提示', content: reasonOf(reply), showCancel: false })
    }
    showToast({ title: '提交成功' })
    // Certificates without a picture weren't sent, so their entries stay.
    form.data = form.data.map((item) => sent.find(({ id }) => id === item.id) ?? item)
    const isLeft = ([id]: [string, unknown]) => !sent.some((item) => String(item.id) === id)
    entries.value = Object.fromEntries(Object.entries(entries.value).filter(isLeft))
    await form.load()
  }

  return { form, qualificationList, enter, unsent, submit }
}
