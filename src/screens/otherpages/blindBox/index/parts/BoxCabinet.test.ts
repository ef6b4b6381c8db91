/*
 * Opens the blind box screen on canned replies and works it through the names of its controls. Two
 * of the tests change their replies between steps, so that the next request finds the shop in a
 * new state; the table tests fix one reply per row. Within a test the order counts, because a step
 * starts from the choice or the group that the one before it left behind.
 */
import { expect, test, vi } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { openPopups } from '@tests/openPopups'
import { openScreen } from '@tests/openScreen'
import BlindBox from '../index.vue'

/** Whether each of them is sold. */
const boxes = (...sold: number[]) => sold.map((status, index) => ({ id: index + 1, status }))

test('a sold box looks different, and only one of the others can be chosen', async () => {
  const answers = {
    'goods/info': { blindbox_images: 'own.png', price: '19.90', blindbox_inventory: 2 },
    'goods/boxPage': { count: 3, page_count: 2, list: boxes(0, 1, 0) },
  }
  const address = '/otherpages/blindBox/index/index?blindbox_id=1'
  const { page, control, tap, comeBack } = openScreen(BlindBox, address, answers)
  await control('第1个盲盒')
  expect(page.querySelector('img')?.src).toMatch(/\/own\.png$/)
  const pictureOf = async (name: string) => (await control(name)).innerHTML
  expect(await pictureOf('第1个盲盒')).toBe(await pictureOf('第3个盲盒'))
  expect(await pictureOf('第2个盲盒，已售')).not.toBe(await pictureOf('第1个盲盒'))
  const chosen = () => [...page.querySelectorAll('[aria-pressed=true]')].map(({ ariaLabel }) => ariaLabel)
  // The rows run on one screen and build on each other: the tap on sold box 2 leaves box 3 chosen,
  // and the second tap on box 3 takes the choice back.
  for (const [name, pressed] of [
    ['第1个盲盒', ['第1个盲盒']],
    ['第3个盲盒', ['第3个盲盒']],
    ['第2个盲盒，已售', ['第3个盲盒']],
    ['第3个盲盒', []],
    ['第1个盲盒', ['第1个盲盒']],
  ] as const) {
    await tap(name)
    expect(chosen()).toEqual(pressed)
  }
  // Meanwhile, someone else buys a different box, and then the chosen one.
  answers['goods/boxPage'].list = boxes(0, 1, 1)
  comeBack()
  // The new name appears once the reloaded list is drawn. Without this wait, the next check could
  // pass on the old list.
  await control('第3个盲盒，已售')
  expect(chosen()).toEqual(['第1个盲盒'])
  answers['goods/boxPage'].list = boxes(1, 1, 1)
  comeBack()
  await control('第1个盲盒，已售')
  expect(chosen()).toEqual([])
})

test.each([
  ['its price and that for new customers', '9.90', '￥19.90 新人价：￥9.90 活动规则'],
  ['only its price if new customers pay the same', '0.00', '￥19.90 活动规则'],
])('a blind box shows %s', async (_, new_price, shown) => {
  const { shows } = openScreen(BlindBox, '/otherpages/blindBox/index/index?blindbox_id=1', {
    'goods/info': { price: '19.90', new_price, blindbox_inventory: 2 },
  })
  await shows(shown)
})

test.each([
  ['and the shop’s rules', '每人限购三盒', ['1. 活动时间', '2. 活动说明']],
  ['without an empty part for missing rules', '', ['1. 活动时间']],
])('a customer can read when boxes are sold, %s', async (_, remark, titles) => {
  const { tap } = openScreen(BlindBox, '/otherpages/blindBox/index/index?blindbox_id=1', {
    'goods/info': { price: '19.90', blindbox_inventory: 2, remark },
  })
  await tap('活动规则')
  const rules = await vi.waitUntil(() => openPopups()[0], { timeout: 10_000 })
  // An array in toMatchObject has to match in length too, so an additional empty part would fail
  // the second row.
  expect(rules.props).toMatchObject({ parts: titles.map((title) => ({ title })) })
  rules.close()
})

test('when the shop refuses another group of boxes, the customer keeps the present one and can try again', async () => {
  const refusal = { code: -1, message: '活动太火爆' }
  const answers: Record<string, object> = { 1: refusal, 2: refusal }
  const address = '/otherpages/blindBox/index/index?blindbox_id=1'
  const { shows, control, tap, text } = openScreen(BlindBox, address, {
    'goods/info': { price: '19.90', blindbox_inventory: 2 },
    'goods/boxPage': ({ page = '' }) => answers[page] ?? refusal,
  })
  await shows('活动太火爆')
  answers[1] = { count: 4, page_count: 2, list: boxes(0, 0) }
  await tap('重试')
  await control('第2个盲盒')
  // Cleared first, so that the poll below can't be satisfied by a message from an earlier step.
  notice.title = ''
  await tap('换一组')
  await expect.poll(() => notice.title).toBe('活动太火爆')
  await control('第2个盲盒')
  expect(text()).not.toContain('活动太火爆')
  // The refused change put the wanted group back to the shown one, so this tap asks for page (0 +
  // 1) % 2 + 1 = 2 again.
  answers[2] = { count: 4, page_count: 2, list: boxes(0, 0, 1) }
  await tap('换一组')
  await control('第3个盲盒，已售')
})
