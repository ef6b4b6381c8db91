import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import FilterDrawer from './filter-drawer.vue'
import type { FilterSection } from './filters'
import { useFilter } from './useFilter'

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
    ask: async (above) => ({ ...answer, data: ['1', '2'].map((id) => ({ name: id, value: above + id })) }),
  },
]

test('what was chosen in a filter can be taken back, and a region goes with the one around it', async () => {
  const filter = useFilter(everything)
  const page = document.body.appendChild(document.createElement('div'))
  const app = createApp({ render: () => h(FilterDrawer<typeof everything>, { filter, sections }) })
  app.mount(page)
  onTestFinished(() => {
    app.unmount()
    page.remove()
  })
  filter.open()
  await nextTick()

  const free = page.querySelector<HTMLElement>('[aria-label=是否包邮] button')
  for (const chosen of [1, 0, 1]) {
    free?.click()
    await nextTick()
    expect([filter.typed.is_free_shipping, free?.ariaPressed]).toEqual([chosen, String(chosen === 1)])
  }

  const choose = async (label: string, value: string) => {
    const select = () => page.querySelector<HTMLSelectElement>(`select[aria-label=${label}]`)
    await expect.poll(() => [...(select()?.options ?? [])].map((option) => option.value)).toContain(value)
    const field = select() ?? expect.fail('no field')
    field.value = value
    field.dispatchEvent(new Event('change'))
    await nextTick()
    const { province_id, city_id, district_id } = filter.typed
    return [province_id, city_id, district_id]
  }
  expect(await choose('省份', '1')).toEqual(['1', '', ''])
  expect(await choose('城市', '12')).toEqual(['1', '12', ''])
  expect(await choose('区县', '121')).toEqual(['1', '12', '121'])
  expect(await choose('城市', '11')).toEqual(['1', '11', ''])
  expect(await choose('区县', '112')).toEqual(['1', '11', '112'])
  expect(await choose('省份', '2')).toEqual(['2', '', ''])
  expect(await choose('省份', '')).toEqual(['', '', ''])
})
