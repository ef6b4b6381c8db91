import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import Regions from './region.vue'

const region = (region_id: number, level: number, name: string) => ({
  region_id,
  level,
  name,
  total_money: '1080.50',
  salesman_count: level,
  member_count: 13,
})

test('regions of the last level can’t be opened, and one that was refused opens with the next tap', async () => {
  const answers: Record<string, object> = { getRegionList: [region(1, 1, '华东大区')] }
  const { page, shows, tap, text } = openScreen(Regions, '/subcontractingPages/region/region', answers)
  const facts = (level: number) => `总销售额：￥1080.50业务员：${level}客户数：13`
  await shows(`华东大区 ${facts(1)}`)
  answers.getRegionList = { code: -1, message: '正在统计' }
  await tap(`华东大区 ${facts(1)}`)
  await expect.poll(() => notice.title).toBe('正在统计')
  const first = page.querySelector('button')
  expect(first?.ariaExpanded).toBe('false')

  answers.getRegionList = [region(11, 2, '浙江省区')]
  await tap(`华东大区 ${facts(1)}`)
  await shows(`浙江省区 ${facts(2)}`)
  answers.getRegionList = [region(111, 3, '杭州城西')]
  await tap(`浙江省区 ${facts(2)}`)
  await shows(`杭州城西 ${facts(3)}`)
  // One for each region that has others below it.
  expect(page.querySelectorAll('button, .line-icon')).toHaveLength(4)
  // A tap on the last level closes it.
  page.querySelector<HTMLElement>('.region-item--3')?.click()
  await expect.poll(text).not.toContain('杭州城西')
  expect(text()).toContain('浙江省区')
})

test('a region that answers late doesn’t show below the one that was opened after it', async () => {
  const answers: Record<string, object> = {
    getRegionList: [region(1, 1, '华东大区'), region(2, 1, '西南大区')],
  }
  const { page, shows, text } = openScreen(Regions, '/subcontractingPages/region/region', answers)
  await shows('西南大区')
  const [east, west] = page.querySelectorAll('button')
  let answer: (data: object) => void = () => undefined
  answers.getRegionList = new Promise<object>((resolve) => (answer = resolve))
  east?.click()
  await wait(0)
  answers.getRegionList = [region(21, 2, '云南省区')]
  west?.click()
  await shows('云南省区')
  answer([region(11, 2, '浙江省区')])
  await wait(50)
  expect(text()).toContain('云南省区')
  expect(text()).not.toContain('浙江省区')
})
