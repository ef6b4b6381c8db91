import { expect, test } from 'vitest'
import { goodsNamed } from '../shop/catalogue/catalogue.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, field, memberOf, openAs, told } = app

const room = '/otherpages/chat/room/room'
const message = (text: string) => app.page.getByRole('article').filter({ hasText: text })

test('a customer asks about goods and gets answers, also after a lost connection', async () => {
  const { page, shop } = app
  await openAs('jiren', `/pages/goods/detail/detail?sku_id=${goodsNamed('布洛芬缓释胶囊').skus[0]?.sku_id}`)
  await button('客服').tap()
  await message('您好，我是客服小林').getByAltText('微笑').waitFor()
  await button('发送商品').tap()
  await message('布洛芬缓释胶囊目前有货').waitFor()
  await message('￥18.90').getByRole('button', { name: '查看商品' }).waitFor()
  expect(await button('发送商品').count()).toBe(0)

  await button('表情').tap()
  await button('点赞').tap()
  await field('消息内容').pressSequentially('有发票吗')
  await button('发送').tap()
  await message('有发票吗').locator('img[src*=emoji]').waitFor()
  await message('订单完成后会开具电子发票').waitFor()

  shop.state.chats.breakLines()
  shop.state.chats.tell(memberOf('jiren'), { text: '还有什么可以帮您？' })
  await message('还有什么可以帮您').waitFor()
  shop.state.chats.tell(memberOf('jiren'), { text: '祝您生意兴隆' })
  await message('祝您生意兴隆').waitFor()
  expect(await page.getByRole('article').count()).toBe(shop.state.chats.talkOf(memberOf('jiren')).length)
})

test('what the shop didn’t get is marked and can be sent again', async () => {
  const { shop } = app
  const [order] = shop.state.orders.of(memberOf('kangning').member_id)
  await openAs('kangning', `${room}?order_id=${order?.order_id}`)
  await button('发送订单').waitFor()
  shop.state.faults.set('/servicer/api/chat/say', { kind: 'refuse', times: 2 })
  await button('发送订单').tap()
  await told('系统繁忙')
  await field('消息内容').fill('在吗')
  await button('发送').tap()
  const again = message('在吗').getByRole('button')
  await again.waitFor()
  await button('发送订单').tap()
  await message(`订单 ${order?.order_no} 已完成`).waitFor()
  await again.tap()
  await message('正在为您核实').last().waitFor()
  expect(await again.count()).toBe(0)
})

test('without a line the talk is still there, page by page', async () => {
  const { page, shop } = app
  const member = memberOf('baihe')
  for (let number = 1; number <= 32; number++) shop.state.chats.tell(member, { text: `第${number}条` })
  await page.routeWebSocket(/chat/, (socket) => socket.close())
  await openAs('baihe', room)
  await message('第32条').waitFor()
  await button('发送').tap()
  await told('发送内容不能为空')
  await field('消息内容').fill('谢谢')
  await button('发送').tap()
  await message('谢谢').waitFor()
  for (const first of ['第18条', '第3条', '第1条']) await message(first).first().scrollIntoViewIfNeeded()
  expect(await page.getByRole('article').count()).toBe(33)
})
