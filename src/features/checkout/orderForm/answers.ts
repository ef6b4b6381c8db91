import { toPlace } from '@/features/address/place'
import { timeStampTurnTime } from '@/services/time'
import type { FormItem, Question } from './contract'

/** What the customer has answered so far. Each kind of question uses what suits it. */
export type Answer = ReturnType<typeof firstAnswer>

export function firstAnswer({ controller, value }: Question) {
  const { options } = value
  const [date = '', time = ''] = timeStampTurnTime(Date.now() / 1000).split(' ')
  const now = controller.startsWith('Time') ? time.slice(0, 5) : date
  const preset = (isShown: boolean, isCurrent: boolean, otherwise: string) =>
    isShown ? (isCurrent ? now : otherwise) : ''
  const given = String(value.default || '')
  const moment = preset(value.is_show_default, value.is_current, given)
  const texts: Partial<Record<string, string>> = {
    Select: options.find((option) => option === given) ?? '',
    Radio: options[0] ?? '',
    Date: moment,
    Time: moment,
  }
  return {
    /** A text, a date, a time or one of the options. */
    text: texts[controller] ?? given,
    /** Several options. */
    chosen: given.split(',').filter((option) => options.includes(option)),
    /** The stored paths. */
    pictures: [] as string[],
    /** A range of dates or times. */
    start: preset(value.is_show_default_start, value.is_current_start, value.default_start),
    end: preset(value.is_show_default_end, value.is_current_end, value.default_end),
    place: toPlace([]),
  }
}

/** The whole answer as one text. */
function textOf(controller: string, { text, chosen, pictures, start, end, place }: Answer) {
  if (controller === 'Checkbox') return chosen.join(',')
  if (controller === 'Img') return pictures.join(',')
  if (controller === 'City') return place.full_address
  if (controller === 'Datelimit' || controller === 'Timelimit') return start && end && `${start} - ${end}`
  return text.trim()
}

/** How the user is asked for a missing answer, by the kind of question. One of the radio buttons is always chosen. */
const requests: Partial<Record<string, string>> = {
  Text: '请输入',
  Textarea: '请输入',
  Select: '请选择',
  Checkbox: '请至少选择一个',
  Radio: '',
  Img: '请至少上传一张',
  Date: '请选择',
  Datelimit: '请选择',
  Time: '请选择',
  Timelimit: '请选择',
  City: '请选择',
}

/** Newer shops may have kinds that this app can't ask. */
export const isKnown = ({ controller }: Question) => requests[controller] !== undefined

const identityCard = /^(\d{15}|\d{17}[\dXx])$/

/** What is wrong with an answer. */
export function answerFault({ controller, name, value }: Question, answer: Answer): string | undefined {
  const { start, end } = answer
  const text = textOf(controller, answer)
  if (!text) {
    const request = requests[controller]
    // Half a range is an error even if no answer is required.
    return request && (value.required || start || end) ? request + value.title : undefined
  }
  if (controller === 'Text' && name === 'ID_CARD' && !identityCard.test(text)) return '身份证输入不合法'
  if (controller === 'Datelimit' && start > end) return '结束日期不能小于开始日期'
  if (controller === 'Timelimit' && start >= end) return '结束时间必须大于开始时间'
  return undefined
}

/** The question with its answer, as the shop reads it. */
export function answered(item: FormItem, { controller, value }: Question, answer: Answer): FormItem {
  const { text, chosen, pictures, start, end } = answer
  const picked = controller === 'Checkbox' ? chosen : [text]
  return {
    ...item,
    val: textOf(controller, answer),
    ...(value.options.length && {
      option_lists: value.options.map((option) => ({ value: option, checked: picked.includes(option) })),
    }),
    ...(controller === 'Img' && { img_lists: pictures }),
    ...(controller === 'Datelimit' && { start_date: start, end_date: end }),
    ...(controller === 'Timelimit' && { start_time: start, end_time: end }),
    ...(controller === 'City' && { full_address: '', select_arr: value.default_type === 1 ? '2' : '3' }),
  }
}
