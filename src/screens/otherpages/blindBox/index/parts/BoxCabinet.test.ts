import { expect, test } from 'vitest'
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
  // Meanwhile, someone else buys the chosen box.
  answers['goods/boxPage'].list = boxes(1, 1, 0)
  comeBack()
  await control('第1个盲盒，已售')
  expect(chosen()).toEqual([])
})
