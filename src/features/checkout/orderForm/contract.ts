import { asSent } from '../../../platform/json.ts'

/** A question of the order form as the shop sent it. It travels back whole, together with its answer. */
export type FormItem = Record<string, unknown>
const anyItem: FormItem = {}

/** The shop's own questions for an order: `system_form` of the payment data. */
export const noSystemForm = { id: 0, json_data: [anyItem] }

/** What the app reads of a question. Each kind has only some of the settings. */
export type Question = typeof noQuestion
export const noQuestion = {
  /** The kind: Text, Textarea, Select, Checkbox, Radio, Img, Date, Datelimit, Time, Timelimit or City. */
  controller: '',
  /** ID_CARD asks for the number of an identity card. */
  name: '',
  value: {
    title: '',
    required: false,
    /** The first answer. */
    default: asSent,
    /** The choices. */
    options: [''],
    /** How many pictures are accepted. */
    max_count: Infinity,
    /** Whether the question starts with an answer: the current date or time if `is_current`, otherwise the default. */
    is_show_default: false,
    is_current: false,
    /** As above, for the start and the end of a range. */
    is_show_default_start: false,
    is_current_start: false,
    default_start: '',
    is_show_default_end: false,
    is_current_end: false,
    default_end: '',
    /** 1: asks only for the province and city. */
    default_type: 0,
  },
}
