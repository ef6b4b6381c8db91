/*
 * Runs `useInvoice` on a proposal and choices held in refs, and mounts `InvoiceSheet` both alone
 * and through the popup that `useInvoice` opens. The sheet is operated by the texts on its
 * buttons, and the tests record which changes it reports and whether each is marked as affecting
 * the price. They also cover the summary text, the inputs that depend on the choices, and when the
 * sheet closes.
 */
import { h, nextTick, reactive, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { withPopups } from '@tests/withPopups'
import { noChoices } from '../choices'
import { ordinaryOrder, type OrderCreateData } from '../contract'
import InvoiceSheet from './InvoiceSheet.vue'
import { useInvoice } from './useInvoice'

/**
 * Reads a bare reply by the pattern of the ordinary order's payment data, which gives it the type
 * that `useInvoice` takes as its proposal. The tests vary nothing but the invoice in it.
 */
const offerOf = (invoice: object) =>
  readAs({ pay_money: '88.50', shop_goods_list: { invoice } }, ordinaryOrder.payment.data)

// The parentheses depend on what is offered, not on what is chosen: they stay empty until the
// customer picks a content. In the last row the only content is an empty text, which is filtered
// out, so they are left off.
test.each([
  ['none', {}, '无需发票'],
  ['one on paper', { is_invoice: 1, invoice_type: 1, invoice_content: '明细' }, '纸质发票(明细)'],
  ['one by e-mail', { is_invoice: 1, invoice_type: 2, invoice_content: '类别' }, '电子发票(类别)'],
  ['one without a content yet', { is_invoice: 1, invoice_type: 2 }, '电子发票()'],
  ['one where no content is offered', { is_invoice: 1, invoice_type: 1 }, '纸质发票', ['']],
])('the checkout names the invoice that the customer wants: %s', (_, chosen, text, contents = ['明细']) => {
  const proposal = ref(offerOf({ invoice_type: '1,2', invoice_content_array: contents }))
  const choices = ref<OrderCreateData>({ ...noChoices, ...chosen })
  const change = vi.fn()
  const invoice = useInvoice({ invoice: 'offered' }, { proposal, choices, set: change, choose: change })
  expect(invoice.text.value).toBe(text)
})

test('the invoice sheet asks for what the chosen invoice needs, and tells what affects the price', async () => {
  // Reactive, because the sheet only reports changes: `onChange` below writes them back, and the
  // sheet then renders the new state.
  const choices = reactive({ ...noChoices, is_invoice: 1, invoice_type: 1, invoice_content: '明细' })
  const changes: string[] = []
  const page = mount({
    render: () =>
      h(InvoiceSheet, {
        show: true,
        types: [1, 2],
        contents: ['明细', '类别'],
        choices,
        // Notes the names of the changed fields, with ￥ if the sheet says that the price depends
        // on them.
        onChange(change: object, isPriced = false) {
          Object.assign(choices, change)
          changes.push(`${Object.keys(change).join()}${isPriced ? ' ￥' : ''}`)
        },
      }),
  })
  const buttons = () => [...page.querySelectorAll('button')]
  // A name that isn't on the page is passed over silently; the expectations after the tap show
  // that nothing changed. The exact comparison keeps '需要' from matching '不需要'.
  async function tap(name: string) {
    buttons()
      .find(({ textContent }) => textContent.trim() === name)
      ?.click()
    await nextTick()
  }
  // The pressed buttons in page order, so one text covers all the groups of choices at once.
  const chosen = () =>
    buttons()
      .filter((button) => button.getAttribute('aria-pressed') === 'true')
      .map(({ textContent }) => textContent.trim())
      .join()
  const rows = () => [...page.querySelectorAll('label')].map(({ textContent }) => textContent.trim()).join()

  await nextTick()
  expect([chosen(), rows()]).toEqual(['需要,纸质,个人,明细', '发票抬头,邮寄地址'])
  await tap('企业')
  expect([chosen(), rows()]).toEqual(['需要,纸质,企业,明细', '发票抬头,纳税人识别号,邮寄地址'])
  await tap('电子')
  await tap('类别')
  expect([chosen(), rows()]).toEqual(['需要,电子,企业,类别', '发票抬头,纳税人识别号,邮箱'])
  const title = page.querySelector('input') ?? expect.fail('no title')
  // Typed with blanks at both ends, which the reported title no longer has.
  title.value = ' 康宁大药房 '
  title.dispatchEvent(new Event('input'))
  expect(choices.invoice_title).toBe('康宁大药房')
  await tap('不需要')
  expect([chosen(), rows()]).toEqual(['不需要', ''])
  // Content and title carry no mark, as neither affects the price.
  expect(changes).toEqual([
    'invoice_title_type ￥',
    'invoice_type ￥',
    'invoice_content',
    'invoice_title',
    'is_invoice ￥',
  ])
  // The button in the corner also forgets what was typed.
  await tap('需要')
  // The type was 2 until here. Closing sets it back to 1, the first of `types`, along with the
  // title.
  page.querySelector<HTMLElement>('[aria-label=关闭]')?.click()
  expect(choices).toMatchObject({ is_invoice: 0, invoice_type: 1, invoice_title: '' })
  // Without an invoice, the order may cost less.
  expect(changes.at(-1)).toMatch(/^is_invoice,.* ￥$/)
})

test('the order is only calculated again for what may change its price', async () => {
  const proposal = ref(offerOf({ invoice_type: '1,2', invoice_content_array: ['明细'] }))
  const choices = ref<OrderCreateData>({ ...noChoices })
  const changes: string[] = []
  // Stands in for both `set` and `choose`, and tells them apart by `kind`. It replaces the whole
  // object, as `choices` is a ref.
  const note = (kind: string) => (change: Partial<OrderCreateData>) => {
    changes.push(`${kind} ${Object.keys(change).join()}`)
    choices.value = { ...choices.value, ...change }
  }
  const invoice = useInvoice(
    { invoice: 'offered' },
    { proposal, choices, set: note('keeps'), choose: note('asks') },
  )
  const page = mount(withPopups({ render: () => '' }))
  void invoice.open()
  const find = (name: string) =>
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name)
  // The sheet appears in the page some time after `open` is called, so the test polls for its
  // first button.
  await expect.poll(() => find('需要')).toBeDefined()
  for (const name of ['需要', '电子', '明细']) {
    find(name)?.click()
    await nextTick()
  }
  expect(changes).toEqual(['asks is_invoice', 'asks invoice_type', 'keeps invoice_content'])
  expect(invoice.text.value).toBe('电子发票(明细)')
})

test('an invoice sheet that opens again has what was typed', async () => {
  const choices = { ...noChoices, is_invoice: 1, invoice_type: 2, invoice_title_type: 2 }
  // The keys stand in the order of the inputs on the sheet, because `Object.values` is compared
  // with them below.
  const typed = { invoice_title: '康宁大药房', taxpayer_number: '91330100X', invoice_email: 'a@example.com' }
  const page = mount(InvoiceSheet, {
    show: true,
    types: [1, 2],
    contents: [],
    choices: { ...choices, ...typed },
  })
  await nextTick()
  expect([...page.querySelectorAll('input')].map(({ value }) => value)).toEqual(Object.values(typed))
})

test.each([
  ['lacks its e-mail address', {}, '请填写邮箱'],
  ['is complete', { invoice_email: 'a@example.com' }, ''],
])('the invoice sheet stays open until the invoice is complete: one that %s', async (_, typed, told) => {
  // The notice is shared by all the cases, so a title from an earlier one would still be there.
  notice.title = ''
  const close = vi.fn()
  const wanted = { is_invoice: 1, invoice_type: 2, invoice_title: '王敏', invoice_content: '明细' }
  const choices = { ...noChoices, ...wanted, ...typed }
  const page = mount(InvoiceSheet, { show: true, types: [1, 2], contents: ['明细'], choices, onClose: close })
  await nextTick()
  // Clicking every choice must neither close the sheet nor show a notice. No `onChange` is passed,
  // so `choices` stays as it was for the submission.
  for (const choice of page.querySelectorAll<HTMLElement>('[aria-pressed]')) choice.click()
  expect([notice.title, close.mock.calls]).toEqual(['', []])
  page.querySelector('form')?.requestSubmit()
  expect(notice.title).toBe(told)
  expect(close).toHaveBeenCalledTimes(told ? 0 : 1)
})
