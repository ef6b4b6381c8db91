/*
 * Plays what happens around an order once it is placed: refunds, evaluations, payment vouchers and
 * the redeeming of pick-up codes. A test finds an order by the name of its goods, acts through the
 * page, and compares the result with the shop's state in memory. Because the tests hold the shop's
 * own objects, they can also change an order behind the app's back, and requests to /_shop/refund
 * move a refund on from the shop's side. Faults, lost answers and rewritten answers must be set up
 * before the step that meets them. Many steps use the back key, as the pages left in the history
 * are part of what is checked.
 */
import { expect, test } from 'vitest'
import type { Locator } from 'playwright-core'
import { descriptionOf } from '../shop/goods/description.ts'
import { codeOf } from '../shop/orders/deliveryRecord.ts'
import type { OrderLine } from '../shop/orders/order.ts'
import { applyFor } from '../shop/orders/refund/life.ts'
import { casesIn } from '../shop/orders/refund/refund.ts'
import { keepPicture } from '../shop/uploads/uploads.ts'
import { shanghaiTime, useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()

/** The newest order of a customer with this goods item, and its line. */
function lineOf(goods: string) {
  // The objects found here belong to the shop and aren't copies, so assigning to an order or line
  // changes what the app loads next.
  const orders = app.shop.state.orders.of(app.memberOf('kangning').member_id)
  const hasGoods = ({ sku }: OrderLine) => sku.goods.name === goods
  const order = orders.findLast(({ lines }) => lines.some(hasGoods))
  const line = order?.lines.find(hasGoods)
  return order && line ? { order, line } : expect.fail(`no order of ${goods}`)
}

/**
 * Waits until the picture is visible. The underscore after the name keeps out goods whose names
 * merely begin the same way.
 */
const pictureOf = (goods: string, part: Locator = app.page.locator('body')) =>
  part.locator(`img[src*="${goods}_"]`).first().waitFor()

const smallPicture = Buffer.from('R0lGODlhAQABAAAAACwAAAAAAQABAAA=', 'base64')

/** A screenshot of a long list. */
async function longPicture() {
  const address = await app.page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 500, height: 10_000 })
    const context = canvas.getContext('2d')
    // A row of random digits every 10 pixels makes 1,000 rows, which compress badly, so the file
    // stays large.
    for (let y = 0; y < canvas.height; y += 10) context?.fillText(`${Math.random()}`.repeat(9), 0, y)
    return canvas.toDataURL()
  })
  // A data URL has its Base64 content after the first comma.
  return Buffer.from(address.split(',')[1] ?? '', 'base64')
}

/** Chooses a picture in the phone's album, which covers the app meanwhile. */
async function choosePicture(name: string, buffer = smallPicture) {
  // The wait has to begin before the tap, or the event could pass unnoticed. It is awaited further
  // down, once the chooser is open.
  const chooser = app.page.waitForEvent('filechooser')
  await app.button(name).first().tap()
  await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // The buffer's identity decides the type: the default picture goes out as a GIF, any other as a
  // PNG, which is what toDataURL produces.
  const mimeType = buffer === smallPicture ? 'image/gif' : 'image/png'
  await (await chooser).setFiles({ name: 'a', mimeType, buffer })
}

test('a customer sends goods back, and their price is refunded to the balance', async () => {
  const { page, shop } = app
  const { order, line } = lineOf('双黄连口服液')
  // Stock and balance are noted before the refund, since the end of the test compares the
  // differences.
  const stock = shop.state.stock.of(line.sku)
  const balance = shop.state.wallets.balanceOf(order.buyer)
  await app.openAs('kangning', `/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await app.button('申请退款').first().tap()
  await app.reads('退款无需退货 没收到货，或与卖家协商同意无需退货只退款 退货退款 已收到货，需退还收到的货物')
  await page.getByRole('button', { name: '退货退款' }).tap()
  await app.reads(/^申请退款 双黄连口服液/)
  // Two boxes at ￥16.40 make ￥32.80, and the whole sum is offered for refund.
  await app.reads('单价： ￥16.40 实付： ￥32.80 退款原因： 请选择 退款金额： ￥32.80')
  await pictureOf('双黄连口服液')
  await isClear(page)
  await app.field('退款说明').fill('瓶身有裂纹')
  await app.button('提交').tap()
  await app.told('请选择退款原因')
  await app.field('退款原因：').tap()
  await isClear(page, '.bottom-sheet')
  await page.getByRole('radio', { name: '质量问题' }).tap()
  await app.button('确定').tap()
  await app.button('退款原因： 质量问题').waitFor()
  const refusal = { kind: 'refuse', message: '该商品正在退款中，请勿重复申请', times: 1 } as const
  // The refusal is used up by the first tap. The second sends the same form again without any new
  // input, so the form must have kept its content.
  shop.state.faults.set('/api/orderrefund/refund', refusal)
  await app.button('提交').tap()
  await app.told(refusal.message)
  await app.button('提交').tap()
  await app.told('申请成功')
  await page.waitForURL('**/otherpages/order/activist/activist')
  const card = page.getByRole('article').filter({ hasText: '双黄连口服液' })
  await app.reads(`订单号：${order.order_no} 退款中`, card)
  await pictureOf('双黄连口服液', card)
  await app.reads('等待卖家处理 ￥16.40 ×2 共2件商品 退款：￥32.80 查看详情 撤销申请', card)

  // Without parameters, this moves the waiting refund one step on: here the shop agrees to the
  // return, which brings up the address to send the goods to.
  await page.request.get('/_shop/refund')
  await card.getByRole('button', { name: '查看详情' }).tap()
  await app.reads(
    '退货地址 收货人： 售后仓 陈师傅 联系方式： 400-000-0000 退货地址： 示例省示例市物流园路18号退货仓',
  )
  await app.reads('退款方式： 退款退货 退款原因： 质量问题 退款金额： ￥32.80')
  await pictureOf('双黄连口服液')
  await app.reads('退款说明： 瓶身有裂纹 撤销申请 填写物流')
  await isClear(page)
  await app.button('填写物流').tap()
  await app.button('提交').tap()
  await page.getByText('请输入物流公司').waitFor()
  await page.getByText('请输入物流单号').waitFor()
  await app.field('物流公司').fill('示例快递')
  // The customer looks at the details again, and finds the form as it was.
  await page.goBack()
  await app.button('填写物流').tap()
  // The company isn't typed again. It must come from the kept form, as the record below shows 示例快递
  // together with this number.
  await app.field('物流单号').fill('SL001')
  await app.field('物流说明').fill('已放驿站')
  await app.button('提交').tap()
  await app.reads(
    '等待卖家收货 如果商家确认收货将会退款给你 如果商家拒绝收货，该次退款将会关闭，你可以重新发起退款',
  )
  await app.button('协商记录').tap()
  // The dates vary, so the pattern fixes their form and the order of the entries: the shop's
  // consent before the customer's parcel.
  await app.reads(
    /卖家 [-\d]+ [:\d]+ 卖家同意退货 .* 买家 [-\d]+ [:\d]+ 买家已寄回商品 示例快递 SL001，已放驿站/,
  )
  await isClear(page)
  await app.button('联系客服').tap()
  await page.waitForURL(`**/otherpages/chat/room/room?order_id=${order.order_id}`)
  await page.goBack()
  await app.button('返回详情').tap()
  await app.button('协商记录').tap()

  // The second step is the arrival of the goods, which releases the money and puts the boxes back
  // into stock.
  await page.request.get('/_shop/refund')
  expect(shop.state.wallets.balanceOf(order.buyer)).toBe(balance + line.paid)
  expect(shop.state.stock.of(line.sku)).toBe(stock + line.num)
  await page.goBack()
  await page.getByText('退款信息', { exact: true }).waitFor()
  // One step back from the details reaches the list, so the form for the waybill may not have
  // stayed in the history.
  await page.goBack()
  await app.reads('退款成功', card)
  // The application form is still in the history, but it must show that it was sent and not offer
  // to send it again.
  await page.goBack()
  await app.button('已提交').waitFor()
  await page.goBack()
  await app.button('查看退款').waitFor()
})

test('a refund is withdrawn and asked for again', async () => {
  const { page } = app
  // The refund is for one of two boxes.
  const [refund] = lineOf('蓝芩口服液').line.refunds ?? []
  // Amounts are in hundredths of a yuan, so 2075 appears as ￥20.75. The change has to come before
  // the app loads the list.
  Object.assign(refund ?? {}, { num: 1, amount: 2075 })
  // The shop has paid less than was asked for.
  const [paid] = lineOf('六味地黄丸').line.refunds ?? []
  Object.assign(paid ?? {}, { asked: 6000, amount: 5550 })
  await app.openAs('kangning', '/otherpages/order/activist/activist')
  const card = page.getByRole('article').filter({ hasText: '蓝芩口服液' })
  // The end anchor matters: withdrawal is the last thing this card offers. The finished refund
  // below ends with 查看详情, so it can't be withdrawn.
  await app.reads(
    /单位：盒 效期：[-\d]+ 经营范围：中成药 等待卖家处理 ￥21.80 ×1 共1件商品 退款：￥20.75 查看详情 撤销申请$/,
    card,
  )
  await isClear(page)
  await app.reads(
    /^订单号：\w+ 退款成功 .* 退款：￥55.50 查看详情$/,
    page.getByRole('article').filter({ hasText: '六味地黄丸' }),
  )
  await card.getByRole('button').first().tap()
  await app.reads(
    '退款详情 等待卖家处理 如果商家拒绝，你可重新发起申请 如果商家同意，将通过申请并退款给你 协商记录 退款信息 蓝芩口服液',
  )
  await app.reads(/松屿堂 库存：\d+ 规格：10ml×6支 单位：盒 数量：1 效期：[-\d]+ 经营范围：中成药/)
  await page.getByRole('button', { name: /^蓝芩口服液/ }).tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${lineOf('蓝芩口服液').line.sku.sku_id}`)
  await page.goBack()
  await page.waitForURL('**/refund_detail/refund_detail?*')
  await page.goBack()
  // The first answer must leave the refund alone, otherwise the second round would find no button
  // to tap.
  for (const answer of ['暂不撤销', '确定撤销']) {
    await card.getByRole('button', { name: '撤销申请' }).tap()
    await page.getByText('您确定要撤销退款申请吗？').waitFor()
    await app.button(answer).tap()
  }
  await app.told('撤销成功')
  // A withdrawn refund counts as failed, and that state is what offers a new application.
  await app.reads('退款失败', card)
  await card.getByRole('button', { name: '重新申请' }).tap()
  await page.getByText('退款无需退货').waitFor()

  // A salesman who withdraws a customer's refund gets back to the orders of the customers.
  const customerOrders = '/tosubcontract/customerorder/list/list'
  // lineOf searches the orders of kangning, so the salesman works on a customer's order here and
  // not on his own.
  const served = lineOf('益生菌冻干粉')
  await app.openAs('linxiao', `${customerOrders}?order_id=${served.order.order_id}`)
  await page.getByRole('article').getByRole('button').first().tap()
  await app.button('查看售后').tap()
  await app.button('撤销申请').tap()
  await app.button('确定撤销').tap()
  await page.waitForURL(`**${customerOrders}**`)
  // The salesman's own refunds don't include a new one for the customer.
  await page.goto(`${customerOrders}?order_id=${served.order.order_id}`)
  await page.getByRole('article').getByRole('button').first().tap()
  // The index of the line picks its button, which relies on the page showing one such button per
  // line in the order of order.lines.
  await app.button('申请售后').nth(served.order.lines.indexOf(served.line)).tap()
  await page.getByRole('button', { name: '退款无需退货' }).tap()
  await app.field('退款原因：').tap()
  await page.getByRole('radio', { name: '质量问题' }).tap()
  await app.button('确定').tap()
  await app.button('提交').tap()
  // After applying, the salesman lands on the details of this one refund, whereas the customer in
  // the first test landed on the list.
  await page.waitForURL(`**/refund_detail/refund_detail?order_goods_id=${served.line.order_goods_id}`)
  await app.reads('退款方式： 仅退款 退款原因： 质量问题')

  // Goods that weren't sent can't be sent back.
  const { order } = lineOf('逍遥丸')
  await page.goto(`/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await app.button('申请退款').first().tap()
  await page.getByText('退款无需退货').waitFor()
  // count() doesn't wait. The other choice has to be visible first, or 0 could just mean that the
  // page is still loading.
  expect(await page.getByText('退货退款').count()).toBe(0)
})

test('a customer evaluates an order with stars, words and pictures, and adds to it later', async () => {
  const { page, shop } = app
  const { order, line } = lineOf('乳清蛋白粉')
  // The path has characters outside ASCII and must reach the shop unchanged in member_headimg.
  order.buyer.headimg = 'upload/headimg/药师.png'
  await app.openAs('kangning', `/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await app.reads('发票抬头类型： 企业 发票抬头： 康宁大药房 发票内容： 商品明细（增值税普通发票）')
  await app.reads('发票接收邮件： kangning@example.com 联系客服 发票样图')
  await app.button('申请售后').waitFor()
  await app.button('评价').tap()
  // One star reads as 差评, two or three as 中评 and four as 好评. The last tap leaves three stars,
  // which is the score stored below.
  await page.getByRole('radio').first().tap()
  await page.getByText('差评').waitFor()
  await page.getByRole('radio').nth(1).tap()
  await page.getByText('中评').waitFor()
  await page.getByRole('radio').nth(3).tap()
  await app.reads(/^我要评价 .*描述相符 好评/)
  await page.getByRole('radio').nth(2).tap()
  await page.getByText('中评').waitFor()
  await pictureOf('乳清蛋白粉')
  await choosePicture('添加图片')
  await page.getByText('1/6').waitFor()
  await isClear(page)
  // A chosen picture would be lost, so the app asks before it lets the customer leave.
  await page.goBack()
  await app.button('留在此页').tap()
  await page.getByRole('textbox').first().fill('包装完好')
  await page.getByText('4/200', { exact: true }).waitFor()
  expect(await page.getByRole('textbox').first().getAttribute('maxlength')).toBe('200')
  // The button stays in view below the long form.
  expect((await app.button('提交').boundingBox())?.y).toBeLessThan(page.viewportSize()?.height ?? 0)
  expect(await app.field('匿名').isChecked()).toBe(true)
  await app.field('匿名').uncheck()
  // Nothing is filled in again after this, so stars, words, picture and the anonymity choice must
  // all be restored for the checks below to hold.
  await app.endBrowser()
  const sent = app.sentTo('/api/goodsevaluate/add')
  await app.button('提交').tap()
  await page.waitForURL('**/pages/order/list/list')
  const [review] = shop.state.reviews.of(line.sku.goods)
  expect(review).toMatchObject({ scores: 3, content: '包装完好', is_anonymous: 0 })
  expect(sent[0]).toMatchObject({
    order_no: order.order_no,
    member_name: '康宁大药房',
    member_headimg: 'upload/headimg/药师.png',
  })
  // The goods travel as JSON within one form field. The second entry wasn't touched, so it has the
  // preset five stars and explain_type 1, while three stars give 2.
  expect(JSON.parse(sent[0]?.goods_evaluate ?? '')).toMatchObject([
    {
      explain_type: 2,
      order_goods_id: line.order_goods_id,
      goods_id: line.sku.goods.goods_id,
      sku_id: line.sku.sku_id,
      sku_name: descriptionOf(line.sku).sku_name,
      sku_image: descriptionOf(line.sku).sku_image,
      sku_price: '98.00',
    },
    { explain_type: 1, scores: 5 },
  ])
  expect(shop.state.uploads.has(review?.images ?? '')).toBe(true)

  await page.getByRole('tab', { name: '已完成' }).tap()
  const card = page.getByRole('article').filter({ hasText: order.order_no })
  await card.getByRole('button', { name: '追评' }).tap()
  await page.getByPlaceholder('请在此处输入您的追评').first().fill('顾客反馈不错')
  // The stars were given once and for all.
  expect(await page.getByRole('radio').count()).toBe(0)
  const incomplete = app.sentTo('/api/goodsevaluate/again')
  await app.button('提交').tap()
  await app.told('商品的评价不能为空哦')
  // Each of the two goods needs words. The app notices the gap itself, so no request goes out.
  expect(incomplete).toEqual([])
  await page.getByPlaceholder('请在此处输入您的追评').last().fill('还没有开封')
  await choosePicture('添加图片')
  await page.getByText('1/6').waitFor()
  // Both the reply to the evaluation and the next look at the order are unreadable, so the app
  // can't find out whether the words arrived and has to say so.
  for (const path of ['/api/goodsevaluate/again', '/api/order/detail'])
    shop.state.faults.set(path, { kind: 'rubbish', times: 1 })
  const added = app.sentTo('/api/goodsevaluate/again')
  await app.button('提交').tap()
  await app.told('网络异常，暂时无法确认是否已成功')
  const { goods_id } = line.sku.goods
  expect(JSON.parse(added[0]?.goods_evaluate ?? '')).toContainEqual(
    expect.objectContaining({ goods_id, sku_id: line.sku.sku_id, again_content: '顾客反馈不错' }),
  )
  // The form must still hold the words and the picture after the unclear outcome, as nothing is
  // entered again before this tap.
  await app.button('提交').tap()
  await app.told('评价成功')
  expect(review?.again_content).toBe('顾客反馈不错')
  expect(shop.state.uploads.has(review?.again_images ?? '')).toBe(true)
  await page.waitForURL('**/pages/order/list/list')
  await card.getByRole('button', { name: '再次购买' }).waitFor()
  // Words can be added once, so the button has to go. Polling is needed because the list may still
  // show the old state.
  await expect.poll(() => card.getByRole('button', { name: '追评' }).count()).toBe(0)
  // The way back doesn't lead to the forms.
  await page.goBack()
  await page.waitForURL('**/copyPage/order/detail/detail?*')
})

test('of several photos, one that the browser can’t open is left out, and a WebP arrives as a JPEG', async () => {
  const { page, shop } = app
  const { order } = lineOf('乳清蛋白粉')
  await app.openAs('kangning', `/otherpages/order/evaluate/evaluate?order_id=${order.order_id}`)
  const chooser = page.waitForEvent('filechooser')
  await app.button('添加图片').first().tap()
  // This is just the beginning of a HEIC file with no picture after it, so the browser can't read
  // it.
  const heic = Buffer.from('\0\0\0\x18ftypheic')
  const webp = Buffer.from('UklGRhoAAABXRUJQVlA4TA0AAAAvAAAAEAcQERGIiP4HAA==', 'base64')
  const album = await chooser
  // Both files come from one choice, so the unreadable one must not keep the other from being
  // uploaded.
  await album.setFiles([
    { name: 'a.heic', mimeType: 'image/heic', buffer: heic },
    { name: 'b.webp', mimeType: 'image/webp', buffer: webp },
  ])
  await page.getByText('有1张照片无法读取').waitFor()
  await app.button('确定').tap()
  await page.getByText('1/6').waitFor()
  // A Map keeps the order of insertion, so the last value is the newest upload.
  expect([...shop.state.uploads.values()].at(-1)?.type).toBe('image/jpeg')
})

test('what comes too late is refused with a reason: an evaluation, a waybill number or a withdrawal', async () => {
  const { page } = app
  const { order } = lineOf('乳清蛋白粉')
  await app.openAs('kangning', `/otherpages/order/evaluate/evaluate?order_id=${order.order_id}`)
  await page.getByRole('textbox').first().fill('包装完好')
  // The order is closed in the shop while the form is already open, so the app learns of it from
  // the answer to the evaluation.
  order.status = 'closed'
  // The second round shows that the form stays usable and that the same reason comes again.
  for (let time = 0; time < 2; time++) {
    await app.button('提交').tap()
    await app.told('订单当前状态不能评价')
  }

  const { line } = lineOf('益生菌冻干粉')
  const refund = `order_goods_id=${line.order_goods_id}`
  await page.goto('/otherpages/order/activist/activist')
  await app.button('填写物流').tap()
  await app.field('物流公司').waitFor()
  await page.goBack()
  // The back key leads to the refunds again.
  await page.waitForURL('**/otherpages/order/activist/activist')
  await app.button('填写物流').tap()
  await app.field('物流公司').fill('示例快递')
  await app.field('物流单号').fill('SL001')
  // The parameter names the refund to move on. By the time the form is sent, the refund no longer
  // waits for a waybill number, and the app goes on to its details.
  await page.request.get(`/_shop/refund?${refund}`)
  await app.button('提交').tap()
  await app.told('当前状态不能填写物流')
  await page.getByText('退款信息', { exact: true }).waitFor()

  const applied = lineOf('蓝芩口服液').line
  await page.goto('/otherpages/order/activist/activist')
  const card = page.getByRole('article').filter({ hasText: '蓝芩口服液' })
  // The card must be loaded before the shop refuses the refund, as a card loaded later would show
  // the refusal and no button.
  await card.getByRole('button', { name: '撤销申请' }).waitFor()
  await page.request.get(`/_shop/refund?order_goods_id=${applied.order_goods_id}&to=refused`)
  await card.getByRole('button', { name: '撤销申请' }).tap()
  await app.button('确定撤销').tap()
  await app.told('退款已处理，不能撤销')
  await card.getByText('卖家已拒绝').waitFor()
})

test('after the login, the list has all refunds of a customer, even several for one order', async () => {
  const { page, shop } = app
  const orders = shop.state.orders.of(app.memberOf('kangning').member_id)
  const application = { num: 1, returnsGoods: false, reason: '质量问题', remark: '' }
  // Applications are made directly in the shop's state, one for each line of up to eight completed
  // orders, which is much quicker than through the pages.
  for (const order of orders.filter(({ status }) => status === 'completed').slice(-8))
    for (const [index, line] of order.lines.entries()) {
      // The log's first step is the application. Its time moves by 0, 10, 20 and so on with the
      // line's index, so sorting by time pulls the refunds of one order apart.
      const [step] = applyFor(order, line, application).log
      // So the refunds of an order are on different pages.
      if (step) step.time += index * 10
    }
  // The list is opened without a login on purpose: it has to load the refunds afterwards by
  // itself.
  await page.goto('/otherpages/order/activist/activist')
  await app.logIn('kangning')
  const cards = page.getByRole('article')
  // Scrolling to the last card makes the list load its next page, so polling this walks through
  // the pages until the count stops growing.
  const scrolled = async () => {
    await cards.last().scrollIntoViewIfNeeded()
    return cards.count()
  }
  // The exact number catches a refund that appears twice as well as one that is missing.
  await expect.poll(scrolled).toBe(casesIn(orders).length)
})

test('a customer uploads vouchers for a payment made outside the app', async () => {
  const { page, shop } = app
  const { order } = lineOf('急支糖浆')
  await app.openAs('kangning', `/pages/order/list/list?order_id=${order.order_id}`)
  await app.button('上传凭证').tap()
  await app.button('暂无提交').tap()
  await app.told('请上传凭证')
  // Nothing would be lost yet, so there is no question.
  await page.goBack()
  await app.button('暂无提交').waitFor({ state: 'hidden' })
  await app.button('上传凭证').tap()
  // The upload is refused, not the submission. The app shows its own 上传失败 in place of the shop's
  // message, and the sheet stays open for another picture.
  shop.state.faults.set('/api/upload/headimg', { kind: 'refuse', message: '系统繁忙', times: 1 })
  await choosePicture('添加支付凭证')
  await app.told('上传失败')
  await choosePicture('添加支付凭证', await longPicture())
  const picture = page.getByRole('img', { name: '支付凭证1' })
  const width = () => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)
  // The picture was 500 pixels wide when chosen, so 458 shows that the app has made it smaller.
  // Until it is loaded, naturalWidth is 0.
  await expect.poll(width).toBe(458)
  await isClear(page, '.bottom-sheet')
  await page.goBack()
  await app.button('留在此页').tap()
  // After this refusal the picture must still be there, as the second tap sends it without a new
  // choice.
  shop.state.faults.set('/api/order/uploadvoucher', { kind: 'refuse', message: '图片审核未通过', times: 1 })
  await app.button('提交').tap()
  await app.told('图片审核未通过')
  await app.button('提交').tap()
  await app.told('上传成功')
  expect(order.vouchers).toHaveLength(1)
  await app.button('上传凭证').tap()
  await page.getByRole('img', { name: '支付凭证1' }).waitFor()
  await app.button('删除支付凭证1').tap()
  // The deletion hasn't been sent yet, so the app asks before the customer leaves.
  await page.goBack()
  await app.button('留在此页').tap()
  // With the old voucher deleted on the page, the numbering begins at 1 again, so the new ones are
  // 1 and 2.
  for (const name of ['支付凭证1', '支付凭证2']) {
    await choosePicture('添加支付凭证')
    await page.getByRole('img', { name }).waitFor()
  }
  await page.goBack()
  await app.button('留在此页').tap()

  // Meanwhile, a picture is added from a different phone.
  const other = keepPicture(shop.state.uploads, 'image/png', new Uint8Array([1]))
  // The deletion is still unsent, so the shop has the first voucher at this point. It now gets a
  // second one that the open sheet doesn't know.
  const [first = '', ...others] = order.vouchers ?? []
  order.vouchers = [first, ...others, other]
  await app.button('提交').tap()
  await app.told('已有的其他凭证均已保留')
  const added = expect.not.stringContaining(first)
  // The change is merged: the deleted voucher goes, the one from the other phone stays, and the
  // two new ones follow it.
  expect(order.vouchers).toEqual([other, added, added])
})

test('a chosen voucher stays when the salesman’s customer changes, and doesn’t come back once it was replaced', async () => {
  const { page, context, shop } = app
  const { order } = lineOf('急支糖浆')
  // This makes the order one that the salesman looks after. It has to be set before he opens it.
  order.salesman = app.memberOf('linxiao')
  await app.openAs('linxiao', `/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await choosePicture('添加支付凭证')
  await page.getByRole('img', { name: '支付凭证1' }).waitFor()
  await page.goBack()
  await app.button('留在此页').tap()
  // A second page in the same context shares the login and the storage with the first, so a change
  // of customer there also concerns the order that is open here.
  const other = await context.newPage()
  await other.goto('/tosubcontract/valet/team/team')
  await other.getByRole('button', { name: '切换到济仁诊所', exact: true }).tap()
  await app.told('客户已切换为“济仁诊所”')
  await app.button('提交').tap()
  await app.told('上传成功')

  const [wrong] = order.vouchers ?? []
  const right = keepPicture(shop.state.uploads, 'image/png', new Uint8Array([1]))
  // The shop now has a different voucher than the one just uploaded, while the open page still
  // remembers its own.
  order.vouchers = [right]
  await choosePicture('添加支付凭证')
  await page.getByRole('img', { name: '支付凭证2' }).waitFor()
  await app.button('提交').tap()
  // The new picture is added to what the shop has now. Sending the page's old list would bring
  // back the replaced voucher.
  await expect.poll(() => order.vouchers).toEqual([right, expect.not.stringContaining(wrong ?? '')])
})

test('only a verifier redeems a code, and only once', async () => {
  const { page } = app
  const { order, line } = lineOf('藿香正气口服液')
  // Three at ￥9.90 would be ￥29.70, but ￥28.45 was paid, so the page must show the paid sum and
  // not multiply.
  Object.assign(line, { num: 3, paid: 2845 })
  const code = codeOf(order)
  const service = lineOf('首营资料代办').order
  service.status = 'completed'
  // A fixed completion time lets the record of this order be compared to the second further down.
  service.events.push({ status: 'completed', time: shanghaiTime('2026-03-05T23:30') })
  await app.openAs('linxiao', '/otherpages/verification/index/index')
  await app.button('确认').tap()
  await app.told('请输入核销码')
  // The space at the end makes the code a different one: the input is taken as it stands and isn't
  // found.
  await app.field('核销码').fill(`${code} `)
  await app.button('确认').tap()
  await app.told('核销码不存在')
  await app.field('核销码').fill(code)
  await app.button('确认').tap()
  await app.reads(
    new RegExp(
      `藿香正气口服液 10ml×5支 ￥9.90 ×3 共3件商品 合计:￥28.45 订单编号： ${order.order_no} 复制 ` +
        '下单时间： .* 客户： 康宁大药房 提货门店： .* 核销明细 核销类型： 自提订单 确认使用',
    ),
  )
  await pictureOf('藿香正气口服液')
  await isClear(page)
  // The reply to the redemption gets lost, yet the app must find out that it worked and report
  // success. Cancelling in the first round sends nothing, so the loss waits for the second.
  await app.loseAnswer('/api/verify/verify')
  for (const answer of ['取消', '确定']) {
    await app.button('确认使用').tap()
    await page.getByText('您确定要核销该订单吗？').waitFor()
    await app.button(answer).tap()
  }
  await app.told('核销成功')
  await page.getByText('已核销').waitFor()
  await expect.poll(() => app.button('确认使用').count()).toBe(0)
  expect(order.status).toBe('completed')
  await page.goBack()
  // The used code must be gone when the verifier comes back, so that the field is ready for the
  // next one.
  await expect.poll(() => app.field('核销码').inputValue()).toBe('')
  // Some codes can be used several times. The first use is on the second page.
  await page.route('**/api/verify/lists', async (route) => {
    const fields = new URLSearchParams(route.request().postData() ?? '')
    // Requests for the other kind of record go on untouched, so that tab shows what the shop
    // really answers.
    if (fields.get('verify_type') !== 'pickup') return route.fallback()
    const isFirst = fields.get('page') === '1'
    // The shop is asked for page one each time. The answer then claims two pages, and the second
    // consists of the first record with an earlier time.
    fields.set('page', '1')
    const response = await route.fetch({ postData: fields.toString() })
    const json = await response.json()
    json.data.page_count = 2
    if (!isFirst) json.data.list = [{ ...json.data.list[0], verify_time: shanghaiTime('2026-03-05T23:30') }]
    await route.fulfill({ response, json })
  })
  await app.button('核销记录').tap()
  await app.reads(/^核销记录 自提订单 虚拟商品/)
  const records = page.getByRole('button', { name: /^核销码/ })
  // The class [^] also matches line breaks, which innerText puts between the parts of a record.
  await expect
    .poll(() => records.first().innerText())
    .toMatch(new RegExp(`${code}\\s+核销员：林晓[^]*￥9.90\\s+×3`))
  await records.last().scrollIntoViewIfNeeded()
  // Excluding the colon keeps the match within one record: no other labelled value may stand
  // between the verifier and the time.
  await app.reads(new RegExp(`核销码：${code} 核销员：林晓 [^：]*核销时间：2026-03-05 23:30:00`))
  await isClear(page)
  await page.getByRole('tab', { name: '虚拟商品' }).tap()
  await page.getByText(`核销码：${codeOf(service)}`).tap()
  await app.reads('核销类型： 虚拟商品 核销状态： 已核销 核销人员： 沈佳 核销时间： 2026-03-05 23:30:00')

  // A customer who opens the address of a code directly is refused as well, and is sent to the
  // member page.
  await app.openAs('kangning', `/otherpages/verification/detail/detail?code=${code}`)
  await app.told('非核销员无此权限')
  await page.waitForURL('**/pages/member/index/index')
})

test('a verifier scans a code with the camera, and can also type it', async () => {
  const { page } = app
  const code = codeOf(lineOf('藿香正气口服液').order)
  // The function runs in the browser and can't see the test's variables, so the code is handed
  // over as an argument.
  await page.addInitScript((rawValue) => {
    class BarcodeDetector {
      static getSupportedFormats = () => Promise.resolve(['qr_code'])
      /**
       * Nothing is found until the test sets codeInView, which leaves time to open and close the
       * camera without a hit.
       */
      detect = () => Promise.resolve(localStorage.getItem('codeInView') ? [{ rawValue }] : [])
    }
    const camera = document.createElement('canvas')
    const picture = camera.getContext('2d')
    const getUserMedia = () => {
      // A film without new pictures doesn't begin.
      setInterval(() => picture?.fillRect(0, 0, 1, 1), 50)
      const film = camera.captureStream()
      // Copies the state of the film into a data attribute of the page. It turns false once the
      // tracks have been stopped, which shows that closing the scanner releases the camera.
      setInterval(() => (document.documentElement.dataset.films = String(film.active)), 50)
      return Promise.resolve(film)
    }
    Object.assign(window, { BarcodeDetector })
    Object.assign(navigator.mediaDevices, { getUserMedia })
  }, code)
  await app.openAs('linxiao', '/otherpages/verification/index/index')
  await app.button('点击扫码').tap()
  await page.locator('[data-films=true]').waitFor()
  await app.button('关闭').tap()
  await page.locator('[data-films=false]').waitFor()
  await page.evaluate(() => localStorage.setItem('codeInView', 'yes'))
  await app.button('点击扫码').tap()
  await app.reads('核销明细 订单明细 藿香正气口服液')
  // This code can be used several times.
  await app.changeAnswer('/api/verify/verifyInfo', ({ data }) => (data.is_verify = 0))
  const redeem = async () => {
    await app.button('确认使用').tap()
    await app.button('确定').tap()
  }
  const busy = { kind: 'refuse', message: '系统繁忙', times: 1 } as const
  // The refusal hits the details that are loaded again after redeeming, so the success is reported
  // and the reason for the missing details appears beside it.
  app.shop.state.faults.set('/api/verify/verifyinfo', busy)
  await redeem()
  await app.told('核销成功')
  // Only the shop knows whether it can be used again.
  await page.getByRole('alert').getByText(busy.message).waitFor()
  // While the state of the code is unknown, the app may not offer another use. 重试 loads the
  // details and brings the button back.
  expect(await app.button('确认使用').count()).toBe(0)
  await app.button('重试').tap()
  // Nobody knows whether this has used the code again.
  await app.loseAnswer('/api/verify/verify')
  // For a code with several uses, a look at its state can't settle whether the lost request
  // counted, so the app points to the records instead of claiming success.
  await redeem()
  await app.told('请先在核销记录中确认是否已核销')
  await page.goBack()
  // The phone's owner has forbidden the camera meanwhile.
  await page.evaluate(() => {
    // This replaces the function in the running page. A reload would run the init script again and
    // bring the camera back.
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  })
  await app.button('点击扫码').tap()
  await app.told('无法使用摄像头，请手动输入核销码')
  await app.button('手动输入').tap()
  // The keyboard opens at once.
  await expect
    .poll(() => app.field('核销码').evaluate((field) => field === document.activeElement))
    .toBe(true)
  const isChosen = (name: string) => app.button(name).getAttribute('aria-pressed')
  // Exactly one of the two modes is marked as chosen at a time.
  expect([await isChosen('扫码核销'), await isChosen('手动输入')]).toEqual(['false', 'true'])
  await isClear(page)
  await app.button('扫码核销').tap()
  await app.button('点击扫码').waitFor()
})

test('a verifier types codes if the browser’s scanner has no service behind it', async () => {
  await app.page.addInitScript(() => {
    // The detector exists but fails when asked for its formats, so its presence alone isn't enough
    // for the app to offer scanning.
    const getSupportedFormats = () => Promise.reject(new Error())
    Object.assign(window, { BarcodeDetector: { getSupportedFormats } })
  })
  await app.openAs('linxiao', '/otherpages/verification/index/index')
  await app.button('确认').waitFor()
})

test('if there can be no refund, the user reads the shop’s reason, and gets back to the list of orders', async () => {
  const { page, shop } = app
  const message = '拼团中的订单暂不能退款，未成团将自动退款'
  shop.state.faults.set('/api/orderrefund/refunddata', { kind: 'refuse', message })
  // The list has a path and a query of its own here. After the refusal the app must return to this
  // address and not to the usual list of orders.
  const zone = '/tosubcontract/membersalControl/menberprderlist/list?id=5'
  await app.openAs('kangning', `${zone}&status=waitrate`)
  await page.getByRole('article').getByRole('button').first().tap()
  await app.button('申请售后').first().tap()
  await app.told(message)
  await page.waitForURL(`**${zone}**`)
})
