/*
 * Drives the customer's side of the chat in a browser page, and plays the service's side by
 * changing the shop's state directly. A test opens the chat as a member, acts on the page by the
 * names and texts that a customer sees, and compares the result with the requests that were sent
 * or the talk that the shop has stored. Whatever watches or alters traffic is set up before the
 * action that causes it, and this order has to stay. Several tests cut, delay or lose a
 * connection, so they wait for texts and poll counts.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { recordOf } from '../shop/goods/records.ts'
import { soldOf } from '../shop/goods/stock.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, field, memberOf, openAs, told } = app

const room = '/otherpages/chat/room/room'
/**
 * A message is an article. The text may match any part of it, so one call can find several
 * messages, and callers narrow it with last(), first() or the label of a side.
 */
const message = (text: string) => app.page.getByRole('article').filter({ hasText: text })

test('a customer asks about goods and gets answers, even after a lost connection', async () => {
  const { page, shop } = app
  // The list fills up while the test runs, so it has to exist before the first message is sent.
  const said = app.sentTo('/servicer/api/chat/say')
  const sku = mainSku(goodsNamed('布洛芬缓释胶囊'))
  const { sku_id, goods } = sku
  // The service sees that the goods are on sale.
  const topic = `{"promotion_id":"${goods.goods_id}","promotion_name":"discount"}`
  memberOf('jiren').headimg = 'upload/head/孙济仁.png'
  await openAs('jiren', `/pages/goods/detail/detail?sku_id=${sku_id}`)
  await button('客服').tap()
  await message('您好，我是客服小林').getByAltText('微笑').waitFor()
  await message('您好，我是客服小林').locator('img[src*="site/logo"]').waitFor()
  // The second tap doesn't open the goods, whose button is there now.
  await button('发送商品').dblclick()
  await message('布洛芬缓释胶囊目前有货').waitFor()
  // recordOf needs to know who looks and when, in seconds, so the expected stock is worked out for
  // this member at this moment.
  const viewer = { shop: shop.state, member: memberOf('jiren'), now: Date.now() / 1000 }
  const { stock } = recordOf(sku, viewer)
  await message('￥18.90').locator('img[src*="布洛芬缓释胶囊_"]').waitFor()
  await app.reads(`布洛芬缓释胶囊 库存:${stock} 销量:${soldOf(goods)} ￥18.90 查看商品`, message('￥18.90'))
  await expect.poll(() => button('发送商品').count()).toBe(0)

  const emoji = button('点赞')
  await button('表情').tap()
  await emoji.waitFor()
  await button('表情').tap()
  await emoji.waitFor({ state: 'detached' })
  await button('表情').tap()
  // A picture that hasn't loaded, or failed to, has a naturalWidth of 0. The count is polled
  // because loading takes time.
  const missing = () =>
    page
      .locator('img[src*="/emoji/"]')
      .evaluateAll((emoji: HTMLImageElement[]) => emoji.filter(({ naturalWidth }) => !naturalWidth).length)
  await expect.poll(missing).toBe(0)
  // The emoji leave room for the messages.
  expect((await field('消息内容').boundingBox())?.y).toBeGreaterThan(400)
  await button('点赞').tap()
  await expect.poll(() => button('点赞').count()).toBe(0)
  // Choosing an emoji has closed the panel, so it is opened again to see that typing closes it,
  // too.
  await button('表情').tap()
  await button('点赞').waitFor()
  // The keyboard takes the place of the emoji.
  await field('消息内容').pressSequentially('有发票吗')
  await expect.poll(() => button('点赞').count()).toBe(0)
  // The second tap finds an empty field. It must neither send anything nor complain that there is
  // nothing to send.
  await button('发送').dblclick()
  expect(await page.getByText('发送内容不能为空').count()).toBe(0)
  for (const picture of ['emoji', 'head/孙济仁']) {
    await message('有发票吗').locator(`img[src*="${picture}"]`).waitFor()
  }
  // The customer's own messages are on the right.
  expect((await message('有发票吗').locator('.head-picture').boundingBox())?.x).toBeGreaterThan(300)
  await message('订单完成后会开具电子发票').waitFor()
  // toMatchObject compares the lengths of lists as well, so exactly two requests were sent in
  // spite of the double taps. goods_id holds the sku_id, while the id of the goods travels inside
  // relate_data. The words stand before the emoji, although the emoji was chosen first.
  expect(said).toMatchObject([
    { content_type: '1', goods_id: String(sku_id), relate_data: topic, servicer_id: '1', site_id: '0' },
    { content_type: '0', message: expect.stringMatching(/^<p>有发票吗<img /), servicer_id: '1' },
  ])

  shop.state.chats.breakLines()
  // The page has just lost its line, so this message appears only if the page connects again and
  // catches up. The next one then shows that the new line brings messages, too.
  shop.state.chats.tell(memberOf('jiren'), { text: '还有什么可以帮您？' })
  await message('还有什么可以帮您').waitFor()
  shop.state.chats.tell(memberOf('jiren'), { text: '祝您生意兴隆' })
  await message('祝您生意兴隆').waitFor()
  const [order] = shop.state.orders.of(memberOf('jiren').member_id)
  shop.state.chats.tell(memberOf('jiren'), { image: 'upload/licence/营业执照.jpg' })
  shop.state.chats.tell(memberOf('jiren'), { order_id: order?.order_id ?? 0 })
  shop.state.chats.tell(memberOf('jiren'), { sku_id: mainSku(goodsNamed('即食燕窝礼盒')).sku_id })
  // Runs before and after the reload, because a picture, an order and goods must look the same
  // whether they came over the live line or were loaded later.
  const showsWords = async () => {
    await button('查看图片').locator('img[src*="营业执照"]').waitFor()
    await message(order?.order_no ?? '')
      .getByRole('button', { name: '查看订单' })
      .waitFor()
    // The price of these goods is only for those who have asked for it.
    await app.reads(/即食燕窝礼盒 .* ￥请联系业务员报价 查看商品/, message('即食燕窝礼盒'))
  }
  await showsWords()
  // From now on, they come from the shop's records.
  await page.reload()
  await showsWords()
  await button('发送商品').waitFor()
  // The page offers the goods again, and this offer is one article more than the shop's talk has.
  // In a room that was opened without goods, the two counts are equal.
  await expect
    .poll(() => page.getByRole('article').count())
    .toBe(shop.state.chats.talkOf(memberOf('jiren')).length + 1)
  const left = app.sentTo('/servicer/api/chat/bye')
  await page.goBack()
  // Polled, since the request may go out after goBack has returned. Leaving says goodbye exactly
  // once.
  await expect.poll(() => left).toMatchObject([{ servicer_id: '1', site_id: '0' }])
})

test('a message that the shop didn’t get is marked and can be sent again', async () => {
  const { page, shop } = app
  // It has to be an order for pickup, because its card is later expected to lead to detail_pickup.
  const order = shop.state.orders
    .of(memberOf('kangning').member_id)
    .find(({ delivery }) => delivery.type === 'store')
  if (!order) throw new Error('no order')
  // The balance has paid the rest.
  order.money.pay_money = 1234
  const fault = { kind: 'refuse', message: '消息服务升级中', times: 1 } as const
  // With times: 1, the first request for the messages is refused and the retry succeeds. The fault
  // must be set before the page opens and asks for them.
  shop.state.faults.set('/servicer/api/chat/dialogs', fault)
  await openAs('kangning', `${room}?order_id=${order.order_id}`)
  await told('消息服务升级中')
  await page.getByText('获取消息失败，点击重试').tap()
  for (const [side, name] of [
    ['我', '双黄连口服液'],
    ['客服', '板蓝根颗粒'],
  ] as const) {
    // and() demands that one element has both the text and the label of the side, so a message on
    // the wrong side fails the test.
    await message(name).and(page.getByLabel(side)).getByRole('button', { name: '查看商品' }).waitFor()
  }
  await button('发送订单').waitFor()
  const again = button('发送失败 点击重发')
  // This refusal brings no message of its own, so the customer is told 系统繁忙.
  shop.state.faults.set('/servicer/api/chat/say', { kind: 'refuse', times: 1 })
  await button('发送订单').tap()
  await told('系统繁忙')
  await again.tap()
  await message(`订单 ${order.order_no} 已完成`).waitFor()
  // Sums are in cents: the 1234 from above appear as ￥12.34.
  const card = message('￥12.34')
  await app.reads(`订单 已完成 ${order.order_no} 共3件商品 ￥12.34 查看订单`, card)

  shop.state.faults.set('/servicer/api/chat/chatimg', { kind: 'refuse', times: 1 })
  await button('更多').tap()
  await button('图片').waitFor()
  await page.locator('.chat-room__area').tap({ position: { x: 5, y: 5 } })
  await expect.poll(() => button('图片').count()).toBe(0)
  await button('更多').tap()
  // The wait begins before the tap. If it began afterwards, the event could already be over, and
  // the test would time out.
  const album = page.waitForEvent('filechooser')
  await button('图片').tap()
  const upload = page.waitForRequest('**/servicer/api/chat/chatimg')
  await (await album).setFiles('public/icon-192.png')
  expect((await upload).postDataBuffer()?.toString()).toMatch(/name="path"\s+chatimg/)
  // Until the shop has the picture, it comes from the phone.
  const sentPicture = button('查看图片').last().locator('img')
  // The icon is 192 pixels wide, so this width shows that the real picture is drawn, although its
  // upload was refused.
  await expect.poll(() => sentPicture.evaluate((picture: HTMLImageElement) => picture.naturalWidth)).toBe(192)
  const said = page.waitForResponse('**/servicer/api/chat/say')
  await again.tap()
  await said
  await again.waitFor({ state: 'detached' })
  // The service may have answered by now, so the last entry of the customer's own type, 0, is
  // looked for. Its text is the path of the picture in the shop, so sending again has repeated the
  // upload, too.
  const lastSaid = shop.state.chats.talkOf(memberOf('kangning')).findLast(({ type }) => type === 0)
  expect(lastSaid).toMatchObject({ content_type: 3, consumer_say: expect.stringMatching(/^upload/) })
  await card.locator(`img[src*="${order.lines[0]?.sku.goods.name}_"]`).waitFor()
  await button('查看图片').last().tap()
  const preview = page.getByRole('dialog', { name: '图片预览' }).locator('img').first()
  expect(await preview.getAttribute('src')).toContain(lastSaid?.consumer_say)
  await button('关闭预览').tap()

  // The shop gets this message and only its answer is lost, as the service's reply shows. The page
  // has to recognise its own message in the shop's talk, and show it once and without a mark.
  await app.loseAnswer('/servicer/api/chat/say')
  await field('消息内容').fill('在吗')
  const lost = page.waitForEvent('requestfailed')
  await button('发送').tap()
  await message('正在为您核实').last().waitFor()
  await lost
  await expect.poll(() => message('在吗').count()).toBe(1)
  await expect.poll(() => again.count()).toBe(0)
  await card.getByRole('button').tap()
  await page.waitForURL(`**/copyPage/order/detail_pickup/detail_pickup?order_id=${order.order_id}`)
  // The order changes while the chat is covered, so the card can only be right if the chat asks
  // for the order again on the way back.
  order.status = 'closed'
  await page.goBack()
  await card.getByText('订单 已关闭').waitFor()
})

test('a lost message is marked even if the customer has sent the same words before, while the shop was writing', async () => {
  const { page, shop } = app
  // The shop doesn't learn whose first connection it is, so only the next one brings messages.
  shop.state.faults.set('/servicer/api/chat/bind', { kind: 'rubbish', times: 1 })
  await openAs('jiren', room)
  await message('您好，我是客服小林').waitFor()
  const say = async () => {
    await field('消息内容').fill('好的')
    await button('发送').tap()
  }
  const path = '**/servicer/api/chat/say'
  // While the request is held up, the service writes 请稍等. So the shop stores the customer's words
  // after it, whereas the page has shown them before it. With times: 1, the route doesn't touch
  // the second message.
  await page.route(
    path,
    async (route) => {
      shop.state.chats.tell(memberOf('jiren'), { text: '请稍等' })
      await message('请稍等').waitFor()
      await route.continue()
    },
    { times: 1 },
  )
  await say()
  await message('正在为您核实').waitFor()
  // The shop already has 好的 from the first time. A page that compared the words alone would take
  // this lost message for the stored one and leave it unmarked.
  await page.route(path, (route) => route.abort(), { times: 1 })
  await say()
  await button('发送失败 点击重发').waitFor()
  await expect.poll(() => message('好的').and(page.getByLabel('我')).count()).toBe(2)
})

test('a chat that was covered by a second one gets messages again', async () => {
  const { page, shop } = app
  const lines = { open: 0, pings: 0 }
  // Counts the sockets that are open at the moment. The listener has to be there before the chat
  // opens its first one.
  page.on('websocket', (socket) => {
    lines.open++
    socket.on('close', () => lines.open--)
  })
  const left: string[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/chat/bye')) left.push(request.url())
  })
  shop.state.chats.tell(memberOf('jiren'), { sku_id: mainSku(goodsNamed('布洛芬缓释胶囊')).sku_id })
  const longName = '布洛芬缓释胶囊（成人装）0.3g×20粒'
  await app.changeAnswer('/api/goodssku/detail', ({ data }) => (data.goods_sku_detail.goods_name = longName))
  await openAs('jiren', room)
  // The whole name can be read.
  const isWhole = (name: Element) => name.scrollHeight <= name.clientHeight
  // Text that is cut off has a scrollHeight above its clientHeight.
  expect(await page.getByText(longName).evaluate(isWhole)).toBe(true)
  await button('查看商品').tap()
  // Opens a second chat on top of the first, by way of the goods. The two share one line, and two
  // steps back lead to the first chat again.
  await button('客服').tap()
  await button('发送商品').waitFor()
  await expect.poll(() => lines.open).toBe(1)
  await page.goBack()
  await button('客服').waitFor()
  await page.goBack()
  await button('查看商品').waitFor()
  shop.state.chats.tell(memberOf('jiren'), { text: '欢迎回来' })
  await message('欢迎回来').waitFor()
  const hours = '营业时间：\n周一至周五 9:00-18:00'
  shop.state.chats.tell(memberOf('jiren'), { text: hours })
  // innerText has a line break only where the page draws one, so this fails if the two lines run
  // together.
  await expect.poll(() => message('营业时间').innerText()).toContain(hours)
  expect(left).toEqual([])
  await expect.poll(() => lines.open).toBe(1)
})

test('without a live connection, the customer can still send messages and read all earlier ones', async () => {
  const { page, shop } = app
  const member = memberOf('baihe')
  // The page asks for 15 messages at a time, so 32 make three pages: 18 to 32, 3 to 17, and 1 to
  // 2.
  for (let number = 1; number <= 32; number++) shop.state.chats.tell(member, { text: `第${number}条` })
  await page.routeWebSocket(/chat/, (socket) => socket.close())
  await openAs('baihe', room)
  await message('第32条').waitFor()
  expect((await button('发送').boundingBox())?.y).toBeLessThan(740)
  // The keyboard makes the screen shorter instead of covering the field.
  expect(await page.locator('meta[name=viewport]').getAttribute('content')).toContain('resizes-content')
  await button('怎么开发票').tap()
  await message('怎么开发票').waitFor()
  await button('发送').tap()
  await told('发送内容不能为空')
  await field('消息内容').fill('谢谢')
  const answer = await app.holdAnswer('/servicer/api/chat/say')
  await button('发送').tap()
  await message('谢谢').waitFor()
  await expect.poll(() => field('消息内容').innerText()).toBe('')
  // The keyboard stays open for the next message.
  expect(await field('消息内容').evaluate((editor) => editor === document.activeElement)).toBe(true)
  // What is written meanwhile waits in its field.
  await answer.asked
  expect(await page.getByRole('log').getByLabel('发送中').count()).toBe(1)
  await field('消息内容').fill('再见')
  // While 谢谢 is under way, this tap sends nothing. 再见 goes out with the next tap, after the status
  // has gone.
  await button('发送').tap()
  answer.release()
  await message('谢谢').getByRole('status').waitFor({ state: 'detached' })
  await button('发送').tap()
  await message('再见').waitFor()
  // A long message scrolls inside its field.
  await field('消息内容').fill('一行\n'.repeat(40))
  expect((await button('发送').boundingBox())?.y).toBeLessThan(740)
  expect((await field('消息内容').boundingBox())?.y).toBeGreaterThan(400)
  // Each of these was the first message of its page when the chat opened, so reaching it calls for
  // the next page. The messages sent since then shift the borders of the pages.
  for (const first of ['第18条', '第3条', '第1条']) await message(first).first().scrollIntoViewIfNeeded()
  // The service may still be writing.
  const missing = async () =>
    shop.state.chats.talkOf(member).length - (await page.getByRole('article').count())
  await expect.poll(missing).toBe(0)
  const said = await page.getByRole('log').innerText()
  // Each number from 1 to 32 appears once and in order, so joining the pages has neither dropped
  // nor doubled a message.
  expect(said.match(/(?<=第)\d+(?=条)/g)).toEqual(Array.from({ length: 32 }, (_, index) => `${index + 1}`))
})

test('the first message can be reached even if the messages at the edge of a page have the same words', async () => {
  const { page, shop } = app
  const member = memberOf('baihe')
  // All messages but the first have the same words, so the text can't tell the page which of them
  // it already has.
  for (let number = 1; number <= 40; number++)
    shop.state.chats.tell(member, { text: number > 1 ? '好' : '第一句' })
  const asked = app.sentTo('/servicer/api/chat/dialogs')
  const replies = { is_open: 0, keyword_list: [{ keyword: '有折扣吗' }] }
  await page.route('**/servicer/api/chat/keyword', (route) =>
    route.fulfill({ json: { code: 0, data: replies } }),
  )
  await openAs('baihe', room)
  // Each try scrolls to the earliest message that is there, which makes the page load more, until
  // the very first one appears.
  await expect
    .poll(async () => {
      await page.getByRole('article').first().scrollIntoViewIfNeeded()
      return message('第一句').count()
    })
    .toBe(1)
  await expect.poll(() => page.getByRole('article').count()).toBe(40)
  // The shop has switched off its quick replies.
  expect(await button('有折扣吗').count()).toBe(0)
  const fields = { servicer_id: '1', site_id: '0', limit: '15' }
  // 40 messages make pages of 15, 15 and 10. Three requests are expected and no fourth, so the
  // short page ends the loading.
  expect(asked).toMatchObject(['1', '2', '3'].map((page) => ({ ...fields, page })))
  // A new message comes into view, even if the customer is reading the first ones.
  const isInView = (text: string) =>
    message(text).evaluate((one) => {
      const { top, bottom } = one.getBoundingClientRect()
      return top > 0 && bottom < window.innerHeight
    })
  await message('第一句').scrollIntoViewIfNeeded()
  await expect.poll(() => isInView('第一句')).toBe(true)
  shop.state.chats.tell(member, { text: '还在吗' })
  await expect.poll(() => isInView('还在吗')).toBe(true)
})
