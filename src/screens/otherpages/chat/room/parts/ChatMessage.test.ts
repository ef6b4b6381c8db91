/*
 * Draws single chat messages on a screen with canned replies and checks the card, the link or the
 * picture that comes with them. An order or goods id in the message makes the card load its
 * details from the shop, so the tests wait for the text before they look at pictures or tap.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { formatAddress, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import { noMember } from '@/features/member/contract'
import { noOrder } from '@/features/orders/contract'
import ChatMessage from './ChatMessage.vue'
import { newMessage } from './messages'

const order = {
  order_no: 'DD7',
  order_status_name: '待收货',
  goods_num: 5,
  pay_money: '89.00',
  order_goods: [{ sku_image: 'upload/a.png' }, { sku_image: 'upload/b.png' }],
}
/**
 * The price has one decimal here and two in goodsText, so the card has to format it.
 */
const goods = {
  goods_name: '枸杞子',
  sku_image: 'upload/a.png',
  stock: 40,
  sale_num: 7,
  price: '19.9',
  sale_control: { view_price: 1 },
}
const site = { contacts: '', site_tel: '', qualifications_url: '' }
const orderText = '订单 待收货 DD7 共5件商品 ￥89.00'
const goodsText = '枸杞子 库存:40 销量:7 ￥19.90'

// The order_id of a row also serves as order_type in the reply: 1 leads to the usual order screen,
// 2 to the pickup one.
test.each([
  [{ order_id: 1, sku_id: 0 }, orderText, '查看订单', '/copyPage/order/detail/detail?order_id=1'],
  [
    { order_id: 2, sku_id: 0 },
    orderText,
    '查看订单',
    '/copyPage/order/detail_pickup/detail_pickup?order_id=2',
  ],
  [{ order_id: 0, sku_id: 31 }, goodsText, '查看商品', '/pages/goods/detail/detail?sku_id=31'],
])('what the service shows with %o leads to it', async (about, shown, name, address) => {
  const message = newMessage({ isItMe: false, contentType: '', ...about })
  const { page, shows, tap } = openScreen(
    () => h(ChatMessage, { message, busy: false }),
    '/otherpages/chat/room/room',
    {
      'order/detail': { ...order, ...about, order_type: about.order_id },
      'goodssku/detail': { goods_sku_detail: goods },
    },
  )
  // The button's name follows the card's text directly, so one string checks both and their order.
  await shows(shown + name)
  expect(page.querySelector('.chat-card img')?.getAttribute('src')).toContain('upload/a')
  await tap(name)
  await expect.poll(() => formatAddress(topScreen.value)).toBe(address)
})

test('the card of an order shows its present state', async () => {
  // The message carries 待付款 while the shop replies 待收货. The card has to show the reply, not the
  // copy inside the message.
  const orderDetail = { ...noOrder, order_status_name: '待付款' }
  const message = newMessage({ isItMe: true, contentType: 'sendOrder', order_id: '1', orderDetail })
  const { shows } = openScreen(() => h(ChatMessage, { message, busy: false }), '/otherpages/chat/room/room', {
    'order/detail': { ...order, order_id: 1 },
  })
  await shows(`${orderText}发送订单`)
})

// A customer without a headimg gets no uploaded picture, and a message from the shop shows the
// logo even though the customer has one.
test.each([
  [true, 'upload/me.png', 'me'],
  [true, '', undefined],
  [false, 'upload/me.png', 'logo'],
])('beside a message is the picture of its sender (%#)', (isItMe, headimg, picture) => {
  const message = newMessage({ isItMe, contentType: 'string', content: '您好' })
  const [shopInfo, userInfo] = [
    { ...site, logo: 'upload/logo.png' },
    { ...noMember, headimg },
  ]
  const { page } = openScreen(
    () => h(ChatMessage, { message, shopInfo, userInfo, busy: false }),
    '/otherpages/chat/room/room',
    {},
  )
  // Takes the file name from an address under upload, such as me from upload/me.png. Other images
  // give undefined and are filtered out below.
  const pictures = [...page.querySelectorAll('img')].map(({ src }) => /upload\/(\w+)/.exec(src)?.[1])
  expect(pictures.filter(Boolean)).toEqual(picture ? [picture] : [])
})
