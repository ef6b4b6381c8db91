/*
 * Covers the screen for one item that is paid with points: goods that are sold out, coupons that
 * become too expensive, points that are still loading, visitors without a login and items that are
 * gone. The answers for the item and for the customer's points are separate, so each test can
 * change or leave out one of them.
 */
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { topScreen } from '@/platform/screens'
import { endLogin } from '@/services/session'
import { acceptLogin } from '@tests/acceptLogin'
import { openScreen } from '@tests/openScreen'
import PointDetail from './detail.vue'

const size = (spec_value_name: string) => ({ spec_name: '规格', spec_value_name })
/**
 * The first field describes the size on screen, the second lists all sizes there are to choose
 * from. Both carry sku_id, by which 400g is 1 and 900g is 2.
 */
const sizes = {
  sku_spec_format: [{ ...size('400g'), sku_id: 1 }],
  goods_spec_format: [
    {
      spec_name: '规格',
      value: [
        { ...size('400g'), sku_id: 1 },
        { ...size('900g'), sku_id: 2 },
      ],
    },
  ],
}

// The second case leaves out the list of choices and keeps the current size. In each case just one
// of the last two columns is filled: either a dialog opens or a notice tells why not.
test.each([
  ['can choose a different size', sizes, '选择规格和数量', ''],
  ['reads that there are no others', { sku_spec_format: sizes.sku_spec_format }, '', '库存不足'],
])('a customer whose goods for points are sold out %s', async (_, fields, dialog, told) => {
  notice.title = ''
  const { tap, shows } = openScreen(PointDetail, '/promotionpages/point/detail/detail?id=3', {
    'pointexchange/api/goods/detail': {
      id: 3,
      type: 1,
      sku_id: 1,
      goods_name: '乳清蛋白粉',
      stock: 0,
      ...fields,
    },
    'memberaccount/info': { point: 500 },
  })
  await shows('库存:0')
  await tap('选择规格/400g')
  const opened = () => document.querySelector('[role=dialog]')?.ariaLabel ?? ''
  // Comparing the pair proves both that the right one appears and that the other stays empty.
  await expect.poll(() => [opened(), notice.title]).toEqual([dialog, told])
})

// The item costs 80 points. With 100 the exchange is offered, with 20 it is not.
test('a customer who comes back after an exchange can only repeat it with enough points', async () => {
  const answers = {
    'pointexchange/api/goods/detail': { id: 5, type: 2, name: '满减券', stock: 2, point: 80 },
    'memberaccount/info': { point: 100 },
  }
  const address = '/promotionpages/point/detail/detail?id=5'
  const { control, shows, comeBack } = openScreen(PointDetail, address, answers)
  await control('兑换')
  expect(topScreen.value.title).toBe('满减券')
  // One piece stays in stock, so the refusal after the return can only be due to the points. Both
  // answers are changed before comeBack asks for them again.
  answers['pointexchange/api/goods/detail'].stock = 1
  answers['memberaccount/info'].point = 20
  comeBack()
  await shows('库存:1')
  await control('积分不足')
})

// No answer for memberaccount/info is given here, so the points stay unknown. Unknown must not be
// treated as 0, which would be less than the 80 needed.
test('while the points of a customer load, an exchange isn’t refused', async () => {
  const { control } = openScreen(PointDetail, '/promotionpages/point/detail/detail?id=5', {
    'pointexchange/api/goods/detail': { id: 5, type: 2, name: '满减券', stock: 2, point: 80 },
  })
  expect((await control('兑换')).matches(':disabled')).toBe(false)
})

test('a visitor gets back to the same item for points after the login', async () => {
  const address = '/promotionpages/point/detail/detail?id=5'
  const { shows, tap, comeBack } = openScreen(PointDetail, address, {
    'pointexchange/api/goods/detail': { id: 5, type: 2, name: '满减券', stock: 2, point: 80 },
  })
  // The item is opened first and the login ended afterwards, so coming back has to turn the
  // exchange button into the one that asks for a login.
  endLogin()
  comeBack()
  await shows('满减券')
  await tap('登录之后方可兑换')
  expect(await acceptLogin()).toBe(address)
})

test('a customer whose item for points is gone is told, and gets to the others', async () => {
  // The request itself succeeds, with code 0, and only the data is null: that is how an item that
  // is gone looks here.
  openScreen(PointDetail, '/promotionpages/point/detail/detail?id=9', {
    'pointexchange/api/goods/detail': { code: 0, data: null },
  })
  await expect.poll(() => notice.title).toBe('兑换商品已下架')
  await expect.poll(() => topScreen.value.path).toBe('/promotionpages/point/list/list')
})
