import { expect, test, vi } from 'vitest'
import { openScreen } from '@tests/openScreen'
import ChatRoom from './ChatRoom.vue'

/** A connection on which nothing arrives. */
class Line extends EventTarget {
  /**
   * Equal to readyState, so code that compares the two takes the connection for open.
   */
  static OPEN = 1
  readyState = 1
  close = () => undefined
}

test('each message that the shop didn’t get can be sent again, after those said since', async () => {
  vi.stubGlobal('WebSocket', Line)
  const answers = {
    '/chat/keyword': {
      is_open: 1,
      keyword_list: ['有货吗', '怎么退货', '谢谢'].map((keyword) => ({ keyword })),
    },
    '/chat/say': { code: -1, message: '消息服务升级中' },
  }
  const { page, tap, sentTo } = openScreen(ChatRoom, '/otherpages/chat/room/room', answers)
  const scrollTo = vi.fn()
  Object.assign(page.querySelector('.scroll-area') ?? {}, { scrollTo })
  // A message still on its way gets an ellipsis, so the polls below don't match until its spinner
  // is gone.
  const said = () =>
    [...page.querySelectorAll('article')].map(
      (each) => each.textContent.replace(/\s/g, '') + (each.querySelector('.spinner') ? '…' : ''),
    )
  const failed = '发送失败点击重发'
  await tap('有货吗')
  await expect.poll(said).toEqual([`有货吗${failed}`])
  await tap('怎么退货')
  await expect.poll(said).toEqual([`有货吗${failed}`, `怎么退货${failed}`])
  // From here on the shop accepts messages; the two that failed stay where they are until they are
  // tapped.
  answers['/chat/say'] = { code: 0, message: '' }
  await tap('谢谢')
  await expect.poll(said).toEqual([`有货吗${failed}`, `怎么退货${failed}`, '谢谢'])
  // Both failed messages carry this label. The first one is hit, and it moves to the end once it
  // is sent again.
  await tap(failed)
  await expect.poll(said).toEqual([`怎么退货${failed}`, '谢谢', '有货吗'])
  await tap(failed)
  await expect.poll(said).toEqual(['谢谢', '有货吗', '怎么退货'])
  // Each time, the newest message came into view.
  expect(scrollTo).toHaveBeenCalledTimes(5)
  expect(sentTo('/chat/say').map(({ message }) => message)).toEqual([
    '有货吗',
    '怎么退货',
    '谢谢',
    '有货吗',
    '怎么退货',
  ])
})

test.each([
  ['from a promotion', '&type=seckill&type_id=4', { promotion_id: '4', promotion_name: 'seckill' }],
  ['at their usual price', '', {}],
])('goods %s and an order that the customer asks about are sent one by one', async (_, query, promotion) => {
  vi.stubGlobal('WebSocket', Line)
  const goods = { sku_id: 31, goods_name: '枸杞子' }
  const topic = `sku_id=31&order_id=7${query}`
  const { page, tap, control, sentTo } = openScreen(ChatRoom, `/otherpages/chat/room/room?${topic}`, {
    'goodssku/detail': { goods_sku_detail: goods },
    'order/detail': { order_id: 7, order_status_name: '待付款' },
    '/chat/say': {},
  })
  // Waits until the goods are offered as well, so that both offers are there when the order is
  // sent first.
  await control('发送商品')
  await tap('发送订单')
  await control('查看订单')
  // The first message has to be through before the second is sent.
  await expect.poll(() => page.querySelector('article .spinner')).toBeNull()
  await tap('发送商品')
  await control('查看商品')
  // The ids come from the address and therefore stay strings. relate_data is compared as text, so
  // the order of its keys counts; at the usual price it is {}.
  expect(sentTo('/chat/say')).toMatchObject([
    { content_type: '2', order_id: '7' },
    {
      content_type: '1',
      goods_id: '31',
      relate_data: JSON.stringify(promotion),
    },
  ])
})
