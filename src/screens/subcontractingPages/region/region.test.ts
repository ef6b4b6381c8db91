/*
 * Tests the tree of sales regions, in which a tap on a region asks getRegionList for the regions
 * one level below it. All levels come from this one path, so the tests change its answer between
 * taps. They cover the way down to the last level after a refusal, answers that arrive in the
 * wrong order, and what is in view while an answer is awaited. Where timing counts, the answer is
 * a promise that the test resolves by hand.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { openScreen } from '@tests/openScreen'
import Regions from './region.vue'

/**
 * The number of salesmen repeats the level, so the facts of a region differ from level to level:
 * those of level 2 read 业务员：2.
 */
const region = (region_id: number, level: number, name: string) => ({
  region_id,
  level,
  name,
  total_money: '1080.50',
  salesman_count: level,
  member_count: 13,
})

/** What the screen says of a region at this level. */
const facts = (level: number) => `总销售额：￥1080.50业务员：${level}客户数：13`

test('regions of the last level can’t be opened, and one that was refused opens with the next tap', async () => {
  const answers: Record<string, object> = { getRegionList: [region(1, 1, '华东大区')] }
  const { page, shows, tap, text } = openScreen(Regions, '/subcontractingPages/region/region', answers)
  await shows(`华东大区 ${facts(1)}`)
  answers.getRegionList = { code: -1, message: '正在统计' }
  await tap(`华东大区 ${facts(1)}`)
  await expect.poll(() => notice.title).toBe('正在统计')
  // The refused region is still closed, so the next tap has to ask again and not close it.
  const first = page.querySelector('button')
  expect(first?.ariaExpanded).toBe('false')

  answers.getRegionList = [region(11, 2, '浙江省区')]
  await tap(`华东大区 ${facts(1)}`)
  await shows(`浙江省区 ${facts(2)}`)
  answers.getRegionList = [region(111, 3, '杭州城西')]
  await tap(`浙江省区 ${facts(2)}`)
  await shows(`杭州城西 ${facts(3)}`)
  // Each of the two regions that can be opened has a button with an arrow.
  expect(page.querySelectorAll('button, .line-icon')).toHaveLength(4)
  // A tap on a region of the last level closes the one that it belongs to.
  page.querySelector<HTMLElement>('.region-item--3')?.click()
  // Only the level below 浙江省区 goes. 浙江省区 itself stays, because 华东大区 is still open.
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
  // A promise runs its callback at once, so `answer` is ready before the tap. Until it is called,
  // the request for 华东大区 stays open.
  answers.getRegionList = new Promise<object>((resolve) => (answer = resolve))
  east?.click()
  // Lets the first request take the promise as its answer before the answer is replaced for the
  // second.
  await wait(0)
  answers.getRegionList = [region(21, 2, '云南省区')]
  west?.click()
  await shows('云南省区')
  answer([region(11, 2, '浙江省区')])
  // The text is absent already, so polling for its absence would prove nothing. The late answer
  // gets 50 ms in which it could still show up.
  await wait(50)
  expect(text()).toContain('云南省区')
  expect(text()).not.toContain('浙江省区')
})

test('a region that was just opened never shows the regions of the one opened before', async () => {
  const answers: Record<string, object> = {
    getRegionList: [region(1, 1, '华东大区'), region(2, 1, '西南大区')],
  }
  const screen = openScreen(Regions, '/subcontractingPages/region/region', answers)
  // The names come in page order, so the lists below also prove under which region the others
  // appear.
  const names = () => [...screen.page.querySelectorAll('strong')].map(({ textContent }) => textContent)
  await screen.shows('西南大区')
  answers.getRegionList = [region(11, 2, '浙江省区')]
  await screen.tap(`华东大区${facts(1)}`)
  await expect.poll(names).toEqual(['华东大区', '浙江省区', '西南大区'])
  let answer: (data: object) => void = () => undefined
  answers.getRegionList = new Promise<object>((resolve) => (answer = resolve))
  await screen.tap(`西南大区${facts(1)}`)
  // The answer for 西南大区 is still open here: the regions below 华东大区 have to be gone before it
  // arrives.
  expect(names()).toEqual(['华东大区', '西南大区'])
  answer([region(21, 2, '云南省区')])
  await expect.poll(names).toEqual(['华东大区', '西南大区', '云南省区'])
  // The first request asks for the top level with empty fields. Each later one names the tapped
  // region and the level below it.
  expect(screen.sentTo('getRegionList')).toMatchObject([
    { level: '', region_id: '' },
    { level: '2', region_id: '1' },
    { level: '2', region_id: '2' },
  ])
  /** How the arrow beside each region that can be opened is drawn. */
  const arrows = () =>
    [...screen.page.querySelectorAll('.region-item path')].map((path) => path.getAttribute('d'))
  // 华东大区 is closed and 西南大区 open at this point. The arrow of 云南省区 comes third and is left out.
  const [closed, open] = arrows()
  expect(open).not.toBe(closed)
  // A second tap closes it.
  await screen.tap(`西南大区${facts(1)}`)
  expect(names()).toEqual(['华东大区', '西南大区'])
  expect(arrows()).toEqual([closed, closed])

  // Pulling the screen down closes all regions, as those below them may have changed.
  await screen.tap(`西南大区${facts(1)}`)
  await expect.poll(names).toEqual(['华东大区', '西南大区', '云南省区'])
  // Pulling down asks the same path again, which would otherwise still answer with 云南省区.
  answers.getRegionList = [region(1, 1, '华东大区'), region(2, 1, '西南大区')]
  for (const handler of topScreen.value.events.pullDownRefresh) handler()
  await expect.poll(names).toEqual(['华东大区', '西南大区'])
})
