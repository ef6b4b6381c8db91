/*
 * Mounts the drawer around a real filter from `useFilter` and works it with clicks and events on
 * its fields, as a user would. Choices gather in `filter.typed` and reach `filter.values` when
 * they are applied, so the tests compare both. The page follows a change after a tick, which the
 * helpers for taps and choices wait for.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick, type VNode } from 'vue'
import { mount } from '@tests/mount'
import { notice } from '@/platform/dialogs/dialogs'
import FilterDrawer from './filter-drawer.vue'
import type { FilterSection } from './filters'
import { useFilter, type ListFilter } from './useFilter'

const everything = { is_free_shipping: 0, province_id: '', city_id: '', district_id: '' }
type Field = keyof typeof everything

const answer = { code: 0, message: '', timestamp: 0, answered: true, lost: false }
/** The regions within 3 are 31 and 32, and so on. */
const sections: FilterSection<Field>[] = [
  { title: '是否包邮', kind: 'switches', switches: [{ name: '包邮', field: 'is_free_shipping' }] },
  {
    title: '客户地区',
    kind: 'selects',
    selects: [
      { field: 'province_id', placeholder: '省份' },
      { field: 'city_id', placeholder: '城市' },
      { field: 'district_id', placeholder: '区县' },
    ],
    // The value above becomes the start of the new ones: below 1 there are 11 and 12, below 12
    // there are 121 and 122. A wrong parent would thus show in the values.
    ask: async (above) => ({ ...answer, data: ['1', '2'].map((id) => ({ name: id, value: above + id })) }),
  },
]

async function open(filter: ListFilter, render: () => VNode) {
  const page = mount({ render })
  // The drawer is mounted closed and opened afterwards, and its parts can be queried once the tick
  // has passed.
  filter.open()
  await nextTick()
  return page
}

test('what was chosen in a filter can be taken back, and a region goes with the one around it', async () => {
  const filter = useFilter(everything)
  const page = await open(filter, () => h(FilterDrawer<typeof everything>, { filter, sections }))
  const free = page.querySelector<HTMLElement>('[aria-label=是否包邮] button')
  // The switch goes on, off and on again. The field holds the numbers 1 and 0, while the button
  // reports the same state as text.
  for (const chosen of [1, 0, 1]) {
    free?.click()
    await nextTick()
    expect([filter.typed.is_free_shipping, free?.ariaPressed]).toEqual([chosen, String(chosen === 1)])
  }

  // Chooses an option as a browser does, by setting the value and sending a change event, and
  // returns the three regions that the filter then holds.
  const choose = async (label: string, value: string) => {
    const select = () => page.querySelector<HTMLSelectElement>(`select[aria-label=${label}]`)
    // The options come from `ask`, which is asynchronous, so the value can't be set before its
    // option has arrived. The select is looked up afresh each time in case it was drawn again.
    await expect.poll(() => [...(select()?.options ?? [])].map((option) => option.value)).toContain(value)
    const field = select() ?? expect.fail('no field')
    field.value = value
    // Even the empty option can be chosen, to take a region back.
    expect(field.selectedOptions[0]?.disabled).toBe(false)
    field.dispatchEvent(new Event('change'))
    await nextTick()
    const { province_id, city_id, district_id } = filter.typed
    // The others look as if something could still be chosen there.
    const chosen = [...page.querySelectorAll('select:not(.filter-select--open)')]
    // As many selects look settled as there are regions chosen: after 1 and 12, that is two of
    // three.
    expect(chosen).toHaveLength([province_id, city_id, district_id].filter(Boolean).length)
    return [province_id, city_id, district_id]
  }
  expect(await choose('省份', '1')).toEqual(['1', '', ''])
  expect(await choose('城市', '12')).toEqual(['1', '12', ''])
  expect(await choose('区县', '121')).toEqual(['1', '12', '121'])
  // Another city clears the district, since 121 doesn't lie within 11. In the same way another
  // province clears both fields below it.
  expect(await choose('城市', '11')).toEqual(['1', '11', ''])
  expect(await choose('区县', '112')).toEqual(['1', '11', '112'])
  expect(await choose('省份', '2')).toEqual(['2', '', ''])
  expect(await choose('省份', '')).toEqual(['', '', ''])
})

test('each part of a filter sets its own field, and the list only hears of it after "确定"', async () => {
  // Only the date is replaced, so ticks and timers run as usual. A fixed day makes the texts of
  // the chosen dates predictable.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:00') })
  onTestFinished(() => void vi.useRealTimers())
  const all = { name: '', kind: '', day: '', first: '', last: '', least: '', most: '', brand: '' }
  // The filter begins narrowed by a kind that is the text 1, while the choices have numbers. This
  // tells apart what the screen opened with and the empty filter that "重置" leads to.
  const filter = useFilter(all, { first: { ...all, kind: '1' } })
  const parts: FilterSection<keyof typeof all>[] = [
    { title: '客户', kind: 'text', field: 'name', placeholder: '请输入客户' },
    {
      title: '状态',
      kind: 'choices',
      field: 'kind',
      choices: [
        { name: '待付款', value: 0 },
        { name: '已付款', value: 1 },
      ],
    },
    { title: '付款日期', kind: 'moment', type: 'date', field: 'day', placeholder: '请选择' },
    { title: '月份', kind: 'months', from: 'first', to: 'last', placeholders: ['开始月份', '结束月份'] },
    { title: '金额', kind: 'range', from: 'least', to: 'most', placeholders: ['最低金额', '最高金额'] },
    { title: '品牌', kind: 'choices', field: 'brand', atOnce: true, choices: [{ name: '示例', value: 7 }] },
  ]
  const [applied, wasReset] = [vi.fn(), vi.fn()]
  const page = await open(filter, () =>
    h(FilterDrawer<typeof all>, {
      filter,
      sections: parts,
      // The amounts are typed as texts, so they are compared as numbers; as texts, 90 would be
      // above 100.
      check: ({ least, most }) => (Number(least) > Number(most) ? '金额有误' : undefined),
      onApply: applied,
      onReset: wasReset,
    }),
  )
  // Finds a button by its whole text, within `part` where the same text, such as "确定", occurs more
  // than once. A text that isn't found taps nothing, and the expectations that follow would fail.
  const tap = async (text: string, part: ParentNode = page) => {
    const buttons = [...part.querySelectorAll('button')]
    buttons.find(({ textContent }) => textContent.trim() === text)?.click()
    await nextTick()
    await nextTick()
  }
  const type = (label: string, text: string) => {
    const field = page.querySelector<HTMLInputElement>(`input[aria-label="${label}"]`) ?? expect.fail(label)
    field.value = text
    field.dispatchEvent(new Event('input'))
  }
  // Opens the sheet behind a placeholder and confirms what its wheels stand on, which is the
  // current day or month. The sheet can be named differently from the placeholder: "请选择" opens
  // "付款日期".
  const chooseOn = async (placeholder: string, sheet = placeholder) => {
    await tap(placeholder)
    const wheels = page.querySelector(`[role=dialog][aria-label=${sheet}]`) ?? expect.fail(sheet)
    // The lists only have records of the past, so no later year can be chosen.
    const years = wheels.querySelectorAll('.van-picker-column:first-child .van-picker-column__item')
    expect([...years].at(-1)?.textContent).toBe(String(new Date().getFullYear()))
    await tap('确定', wheels)
  }

  const marked = () =>
    [...page.querySelectorAll('[aria-pressed=true]')].map((each) => each.textContent.trim())
  // It came with a link, as text.
  expect(marked()).toEqual(['已付款'])
  const foot = page.querySelector('footer') ?? expect.fail('no buttons')
  // The country code, the space and the hyphens are dropped from the typed number, which leaves
  // 13800000101.
  type('客户', '+86 138-0000-0101')
  // This choice has the value 0, which must count as chosen although it is falsy.
  await tap('待付款')
  await chooseOn('请选择', '付款日期')
  await chooseOn('结束月份')
  type('最低金额', '90')
  type('最高金额', '10')
  await tap('确定', foot)
  // 90 is above 10, so the check stops "确定": its message is shown, the drawer stays open and the
  // list keeps its old filter.
  expect([notice.title, filter.isOpen, filter.values]).toEqual(['金额有误', true, { ...all, kind: '1' }])
  type('最高金额', '100')
  await tap('确定', foot)
  // The Swedish format writes the local date as 2026-03-05, the form in which the field holds it;
  // its first seven characters are the month.
  const today = new Date().toLocaleDateString('sv')
  const chosen = {
    name: '13800000101',
    kind: 0,
    day: today,
    last: today.slice(0, 7),
    least: '90',
    most: '100',
  }
  expect([filter.isOpen, filter.values]).toEqual([false, { ...all, ...chosen }])
  expect(applied).toHaveBeenCalledOnce()

  filter.open()
  await nextTick()
  // Reads the fields in the order of the page. A field for a date has no value of its own, so its
  // text is taken, which is the placeholder while nothing is chosen.
  const entered = () => {
    const fields = page.querySelectorAll<HTMLInputElement>('input, .moment-choice')
    return [...fields].map((field) => field.value || field.textContent)
  }
  expect(marked()).toEqual(['待付款'])
  expect(entered()).toEqual(['13800000101', '2026-03-05', '开始月份', '2026年03月', '90', '100'])
  await tap('重置', foot)
  // "重置" empties the fields, even the kind that the filter began with, and reports itself. The
  // list isn't told yet, so `applied` still has its one call.
  expect([marked(), filter.typed, wasReset.mock.calls.length]).toEqual([[], all, 1])
  expect(applied).toHaveBeenCalledOnce()
  await tap('示例')
  // A choice with `atOnce` applies everything in the drawer, so the earlier reset takes effect
  // together with the brand, and the drawer stays open.
  expect([filter.isOpen, filter.values]).toEqual([true, { ...all, brand: 7 }])
  expect(applied).toHaveBeenCalledTimes(2)
})

test.each([true, false])(
  'after "确定", a drawer that stays open (%s) does so, with what was chosen',
  async (staysOpen) => {
    const filter = useFilter({ least: '', most: '' })
    const range: FilterSection<'least' | 'most'> = { title: '金额', kind: 'range', from: 'least', to: 'most' }
    const page = await open(filter, () =>
      h(FilterDrawer<{ least: string; most: string }>, {
        filter,
        sections: [range],
        proceed: '查看',
        staysOpen,
      }),
    )
    const [least, most] = page.querySelectorAll('input')
    // Without placeholders, the labels of both fields are made from the title of the section.
    expect([least?.ariaLabel, most?.ariaLabel]).toEqual(['金额 从', '金额 至'])
    if (most) most.value = '50'
    most?.dispatchEvent(new Event('input'))
    page.querySelector<HTMLElement>('footer .button--primary')?.click()
    await nextTick()
    // The typed 50 is applied in both cases and still stands in its field; `staysOpen` decides
    // only whether the drawer closes.
    expect([filter.isOpen, filter.values, most?.value]).toEqual([staysOpen, { least: '', most: '50' }, '50'])
  },
)
