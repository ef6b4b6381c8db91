/*
 * Asks extra questions when an order contains cold-chain goods, and checks the answers. formFor
 * picks the form, and readForm matches the answers to its questions by position alone, so both
 * lists must keep the same order.
 */
import { readAs } from '../../src/platform/json.ts'
import type { Goods } from '../catalogue/catalogue.ts'
import { refuseOrder } from './refusals.ts'

const question = (controller: string, title: string, value: object = {}) => ({
  controller,
  name: '',
  value: { title, ...value },
})

const coldChainForm = {
  id: 1,
  json_data: [
    question('Text', '冷链收货人', { required: 1 }),
    question('Radio', '冷藏设备', { options: ['医用冷藏柜', '冷库'] }),
    question('Timelimit', '方便收货的时间'),
    question('Img', '冷藏设备照片', { max_count: 3 }),
    question('Select', '卸货方式', { options: ['人工卸货', '叉车卸货'] }),
    question('Checkbox', '随货资料', { options: ['温度记录', '检验报告'] }),
    question('Textarea', '收货要求'),
    question('Date', '冷库验证日期'),
    question('City', '冷库所在地', { default_type: 1 }),
  ],
}

/** The shop's own questions for an order. Only goods that must stay cold have some. */
export const formFor = (goods: Goods[]) =>
  goods.some(({ labels }) => labels?.includes('冷链配送')) ? coldChainForm : undefined

/** The answered questions; refuses a form that lacks a required answer. */
export function readForm(form: typeof coldChainForm | undefined, text?: string) {
  // Without a form, whatever was sent is ignored.
  if (!form) return undefined
  const { form_data } = readAs(text, { form_data: [{ val: '' }] })
  // The presence of the key `required` counts, not its value. Answer 0 belongs to question 0, so a
  // first answer that is missing or blank is refused with 请输入冷链收货人.
  const missing = form.json_data.find(
    ({ value }, index) => 'required' in value && !form_data[index]?.val.trim(),
  )
  if (missing) throw refuseOrder('choice', `请输入${missing.value.title}`)
  return readAs(text, { form_data: [{}] }).form_data
}
