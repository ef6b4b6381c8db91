import { expect, test } from 'vitest'
import type { Route } from 'playwright-core'
import { codeOf } from '../shop/orders/deliveryRecord.ts'
import type { OrderLine } from '../shop/orders/order.ts'
import { keepPicture } from '../shop/uploads/uploads.ts'
import { useApp } from './support/app.ts'

const app = useApp()

/** The newest order of a customer with this goods item, and its line. */
function lineOf(goods: string) {
  const orders = app.shop.state.orders.of(app.memberOf('kangning').member_id)
  const hasGoods = ({ sku }: OrderLine) => sku.goods.name === goods
  const order = orders.findLast(({ lines }) => lines.some(hasGoods))
  const line = order?.lines.find(hasGoods)
  return order && line ? { order, line } : expect.fail(`no order of ${goods}`)
}

const smallPicture = Buffer.from('R0lGODlhAQABAAAAACwAAAAAAQABAAA=', 'base64')

/** A screenshot of a long list. */
async function longPicture() {
  const address = await app.page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 500, height: 10_000 })
    const context = canvas.getContext('2d')
    for (let y = 0; y < canvas.height; y += 10) context?.fillText(`${Math.random()}`.repeat(9), 0, y)
    return canvas.toDataURL()
  })
  return Buffer.from(address.split(',')[1] ?? '', 'base64')
}

/** Chooses a picture in the phone's album, which covers the app meanwhile. */
async function choosePicture(name: string, buffer = smallPicture) {
  const chooser = app.page.waitForEvent('filechooser')
  await app.button(name).first().tap()
  await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  const mimeType = buffer === smallPicture ? 'image/gif' : 'image/png'
  await (await chooser).setFiles({ name: 'a', mimeType, buffer })
}

test('a customer sends goods back, and their price is refunded to the balance', async () => {
  const { page, shop } = app
  const { order, line } = lineOf('双黄连口服液')
  const stock = shop.state.stock.of(line.sku)
  const balance = shop.state.wallets.balanceOf(order.buyer)
  await app.openAs('kangning', `/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await app.button('申请退款').first().tap()
  await page.getByRole('button', { name: '退货退款' }).tap()
  await app.button('提交').tap()
  await app.told('请选择退款原因')
  await app.field('退款原因：').tap()
  await page.getByRole('radio', { name: '质量问题' }).tap()
  await app.button('确定').tap()
  await app.button('退款原因： 质量问题').waitFor()
  await app.button('提交').tap()
  await page.waitForURL('**/otherpages/order/activist/activist')
  const card = page.getByRole('article').filter({ hasText: '双黄连口服液' })
  await card.getByText('退款中').waitFor()

  await page.request.get('/_shop/refund')
  await card.getByRole('button', { name: '查看详情' }).tap()
  await page.getByText('退货地址', { exact: true }).waitFor()
  await app.button('填写物流').tap()
  await app.field('物流公司').fill('示例快递')
  await app.field('物流单号').fill('SL001')
  await app.button('提交').tap()
  await page.getByText('如果商家确认收货将会退款给你').waitFor()
  await app.button('协商记录').tap()
  await page.getByText('示例快递 SL001').waitFor()

  await page.request.get('/_shop/refund')
  expect(shop.state.wallets.balanceOf(order.buyer)).toBe(balance + line.paid)
  expect(shop.state.stock.of(line.sku)).toBe(stock + line.num)
  await page.goBack()
  await page.getByText('退款信息', { exact: true }).waitFor()
  await page.goBack()
  await card.getByText('退款成功').first().waitFor()
  await page.goBack()
  await app.button('已提交').waitFor()
})

test('a refund is withdrawn and asked for again', async () => {
  const { page } = app
  await app.openAs('kangning', '/otherpages/order/activist/activist')
  const card = page.getByRole('article').filter({ hasText: '蓝芩口服液' })
  await card.getByRole('button', { name: '撤销申请' }).tap()
  await app.button('确定撤销').tap()
  await app.told('撤销成功')
  await card.getByRole('button', { name: '重新申请' }).tap()
  await page.getByText('退款无需退货').waitFor()
})

test('a customer evaluates an order with stars, words and pictures, and adds to it later', async () => {
  const { page, shop } = app
  const { order, line } = lineOf('乳清蛋白粉')
  await app.openAs('kangning', `/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await app.button('评价').tap()
  await page.getByRole('radio').nth(2).tap()
  await page.getByText('中评').waitFor()
  await page.getByRole('textbox').first().fill('包装完好')
  await page.goBack()
  await app.button('留在此页').tap()
  await choosePicture('添加图片')
  await page.getByText('1/6').waitFor()
  await app.endBrowser()
  await app.button('提交').tap()
  await page.waitForURL('**/pages/order/list/list')
  const [review] = shop.state.reviews.of(line.sku.goods)
  expect(review).toMatchObject({ scores: 3, content: '包装完好', is_anonymous: 1 })
  expect(shop.state.uploads.has(review?.images ?? '')).toBe(true)

  await page.goto(`/otherpages/order/evaluate/evaluate?order_id=${order.order_id}`)
  await page.getByPlaceholder('请在此处输入您的追评').first().fill('顾客反馈不错')
  await app.button('提交').tap()
  await app.told('商品的评价不能为空哦')
  await page.getByPlaceholder('请在此处输入您的追评').last().fill('还没有开封')
  for (const path of ['/api/goodsevaluate/again', '/api/order/detail'])
    shop.state.faults.set(path, { kind: 'rubbish', times: 1 })
  await app.button('提交').tap()
  await app.told('网络异常，暂时无法确认是否已成功')
  await app.button('提交').tap()
  await app.told('评价成功')
  expect(review?.again_content).toBe('顾客反馈不错')
})

test('of several photos, one that the browser can’t open is left out, and a WebP arrives as a JPEG', async () => {
  const { page, shop } = app
  const { order } = lineOf('乳清蛋白粉')
  await app.openAs('kangning', `/otherpages/order/evaluate/evaluate?order_id=${order.order_id}`)
  const chooser = page.waitForEvent('filechooser')
  await app.button('添加图片').first().tap()
  const heic = Buffer.from('\0\0\0\x18ftypheic')
  const webp = Buffer.from('UklGRhoAAABXRUJQVlA4TA0AAAAvAAAAEAcQERGIiP4HAA==', 'base64')
  const album = await chooser
  await album.setFiles([
    { name: 'a.heic', mimeType: 'image/heic', buffer: heic },
    { name: 'b.webp', mimeType: 'image/webp', buffer: webp },
  ])
  await page.getByText('有1张照片无法读取').waitFor()
  await app.button('确定').tap()
  await page.getByText('1/6').waitFor()
  expect([...shop.state.uploads.values()].at(-1)?.type).toBe('image/jpeg')
})

test('an evaluation or a waybill number that comes too late is refused with a reason', async () => {
  const { page } = app
  const { order } = lineOf('乳清蛋白粉')
  await app.openAs('kangning', `/otherpages/order/evaluate/evaluate?order_id=${order.order_id}`)
  await page.getByRole('textbox').first().fill('包装完好')
  order.status = 'closed'
  for (let time = 0; time < 2; time++) {
    await app.button('提交').tap()
    await app.told('订单当前状态不能评价')
  }

  const { line } = lineOf('益生菌冻干粉')
  const refund = `order_goods_id=${line.order_goods_id}`
  await page.goto(`/otherpages/order/refund_detail/refund_detail?${refund}`)
  await app.button('填写物流').tap()
  await app.field('物流公司').fill('示例快递')
  await app.field('物流单号').fill('SL001')
  await page.request.get(`/_shop/refund?${refund}`)
  await app.button('提交').tap()
  await app.told('当前状态不能填写物流')
})

test('a customer uploads vouchers for a payment made outside the app', async () => {
  const { page, shop } = app
  const { order } = lineOf('急支糖浆')
  await app.openAs('kangning', `/pages/order/list/list?order_id=${order.order_id}`)
  await app.button('上传凭证').tap()
  await app.button('暂无提交').tap()
  await app.told('请上传凭证')
  await choosePicture('添加支付凭证', await longPicture())
  const picture = page.getByRole('img', { name: '支付凭证1' })
  const width = () => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)
  await expect.poll(width).toBe(458)
  await page.goBack()
  await app.button('留在此页').tap()
  await app.button('提交').tap()
  await app.told('上传成功')
  expect(order.vouchers).toHaveLength(1)
  await app.button('上传凭证').tap()
  await page.getByRole('img', { name: '支付凭证1' }).waitFor()
  await app.button('删除支付凭证1').tap()
  // The deletion hasn't been sent yet, so the app asks before the customer leaves.
  await page.goBack()
  await app.button('留在此页').tap()
  await choosePicture('添加支付凭证')

  // Meanwhile, a picture is added from a different phone.
  const other = keepPicture(shop.state.uploads, 'image/png', new Uint8Array([1]))
  const [first = '', ...others] = order.vouchers ?? []
  order.vouchers = [first, ...others, other]
  await app.button('提交').tap()
  await app.told('已有的其他凭证均已保留')
  expect(order.vouchers).toEqual([other, expect.not.stringContaining(first)])
})

test('a chosen voucher stays when the salesman’s customer changes, and doesn’t come back once it was replaced', async () => {
  const { page, context, shop } = app
  const { order } = lineOf('急支糖浆')
  order.salesman = app.memberOf('linxiao')
  await app.openAs('linxiao', `/copyPage/order/detail/detail?order_id=${order.order_id}`)
  await choosePicture('添加支付凭证')
  await page.getByRole('img', { name: '支付凭证1' }).waitFor()
  const other = await context.newPage()
  await other.goto('/tosubcontract/valet/team/team')
  await other.getByRole('button', { name: '切换到济仁诊所', exact: true }).tap()
  await app.told('客户已切换为“济仁诊所”')
  await app.button('提交').tap()
  await app.told('上传成功')

  const [wrong] = order.vouchers ?? []
  const right = keepPicture(shop.state.uploads, 'image/png', new Uint8Array([1]))
  order.vouchers = [right]
  await choosePicture('添加支付凭证')
  await page.getByRole('img', { name: '支付凭证2' }).waitFor()
  await app.button('提交').tap()
  await expect.poll(() => order.vouchers).toEqual([right, expect.not.stringContaining(wrong ?? '')])
})

test('only a verifier redeems a code, and only once', async () => {
  const { page } = app
  const { order } = lineOf('藿香正气口服液')
  const code = codeOf(order)
  await app.openAs('linxiao', '/otherpages/verification/index/index')
  await app.field('核销码').fill(`${code} `)
  await app.button('确认').tap()
  await app.told('核销码不存在')
  await app.field('核销码').fill(code)
  await app.button('确认').tap()
  // The answer gets lost.
  const loseAnswer = async (route: Route) => {
    await route.fetch()
    await route.abort()
  }
  await page.route('**/api/verify/verify', loseAnswer, { times: 1 })
  await app.button('确认使用').tap()
  await app.button('确定').tap()
  await app.told('核销成功')
  await page.getByText('已核销').waitFor()
  await expect.poll(() => app.button('确认使用').count()).toBe(0)
  expect(order.status).toBe('completed')
  await page.goBack()
  await expect.poll(() => app.field('核销码').inputValue()).toBe('')
  await app.button('核销记录').tap()
  await page.getByText(`核销码：${code}`).waitFor()

  await app.openAs('kangning', `/otherpages/verification/detail/detail?code=${code}`)
  await app.told('非核销员无此权限')
  await page.waitForURL('**/pages/member/index/index')
})

test.each([
  ['scans codes', ['qr_code'], '点击扫码'],
  ['types them if the browser’s scanner has no service behind it', undefined, '确认'],
])('a verifier %s', async (_, formats, name) => {
  await app.page.addInitScript((formats) => {
    const getSupportedFormats = () => (formats ? Promise.resolve(formats) : Promise.reject(new Error()))
    Object.assign(window, { BarcodeDetector: { getSupportedFormats } })
  }, formats)
  await app.openAs('linxiao', '/otherpages/verification/index/index')
  await app.button(name).waitFor()
})

test('a customer who can’t have a refund reads the shop’s reason', async () => {
  const { page, shop } = app
  const message = '拼团中的订单暂不能退款，未成团将自动退款'
  shop.state.faults.set('/api/orderrefund/refunddata', { kind: 'refuse', message })
  const { order_goods_id } = lineOf('双黄连口服液').line
  await app.openAs('kangning', `/otherpages/order/refund/refund?order_goods_id=${order_goods_id}`)
  await app.told(message)
  await page.waitForURL('**/pages/order/list/list')
})
