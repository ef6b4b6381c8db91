/*
 * Drives the cart screen in a browser and compares what it shows with what the shop's state holds.
 * A test puts goods straight into a member's cart and then opens the screen as that member, so
 * that the first load has them. Several tests hold back, refuse or lose the shop's answers to
 * check that the page changes quantities at once, goes back to the shop's figures on failure, and
 * orders nothing that the customer hasn't seen. Routes, faults and held answers must therefore be
 * in place before the tap that causes the request. Totals are exact, so they depend on the
 * catalogue's prices.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { packages, pricesOf } from '../shop/catalogue/offers/bundlings.ts'
import { typesOf } from '../shop/catalogue/offers/couponTypes.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { useApp } from './support/app.ts'
import { isUncovered } from './support/isUncovered.ts'

const app = useApp()
/**
 * Used both as the address to open and as the pathname that the page must still have when no order
 * was made.
 */
const cart = '/pages/goods/cart/cart'
/**
 * Costs 5.60, is sold singly, and 36 boxes are in stock. The sums and limits below rest on these
 * figures.
 */
const paracetamol = '对乙酰氨基酚片'
/**
 * Sold in tens: one tap on plus goes from 10 to 20, and less than 10 can't be bought.
 */
const tablets = '马来酸氯苯那敏片'

/** Puts goods into a customer's cart. */
function fill(username: string, goods: Record<string, number>) {
  // The goods go into the state directly, past the page and its checks, so a test can also have
  // quantities that the page wouldn't accept. The member's id is returned for looking into the
  // cart afterwards.
  const { member_id } = app.memberOf(username)
  for (const [name, num] of Object.entries(goods)) {
    app.shop.state.carts.put(member_id, mainSku(goodsNamed(name)), num)
  }
  return member_id
}

/**
 * Finds rows by any text within them, so a name that also occurs in another row would match both.
 */
const row = (name: string) => app.page.getByRole('article').filter({ hasText: name })
const quantity = (name: string, num: number) =>
  row(name)
    .getByRole('button', { name: `${num}，修改数量` })
    .waitFor()
/** Swipes a row to the left until its delete button shows. */
async function uncoverDelete(name: string) {
  // In the middle of the screen, the row is clear of what sticks to the top and bottom.
  await app.field(name).evaluate((tick) => tick.scrollIntoView({ block: 'center' }))
  // One swipe may come too early or be ignored, so the whole gesture is repeated until the button
  // is really uncovered. The row is measured anew each time because it can move meanwhile.
  await expect
    .poll(async () => {
      const box = (await app.field(name).boundingBox()) ?? expect.fail('no row')
      const y = box.y + box.height / 2
      await app.drag({ x: 250, y }, { x: 100, y })
      return isUncovered(app.button(`删除${name}`))
    })
    .toBe(true)
}
/**
 * The same amount can stand in a row and in the total. The last one on the page is waited for.
 */
const money = (amount: string) => app.page.getByText(`￥${amount}`, { exact: true }).last().waitFor()

test('a long quantity isn’t cut off, even with large text', async () => {
  fill('jiren', { '75%酒精消毒液': 12_000 })
  await app.openAs('jiren', cart)
  // Imitates a browser that enlarges text by itself. The rule is marked important so that the
  // page's own can't override it.
  await app.page.addStyleTag({ content: 'body { -webkit-text-size-adjust: 130% !important }' })
  const hidden = await app
    .button('12000，修改数量')
    .evaluate((number) => number.scrollHeight - number.clientHeight)
  // Content that is higher than its box would be cut off; no difference means that the whole
  // number shows.
  expect(hidden).toBe(0)
})

test('a customer sees which goods are at the lowest price, and what wholesale prices ask for', async () => {
  const other = '复方丹参片'
  const antibiotic = '阿莫西林胶囊'
  fill('jiren', { [tablets]: 10, [other]: 1, [antibiotic]: 5 })
  await app.openAs('jiren', cart)
  const colourOf = (text: string) =>
    app.page
      .getByText(text)
      .first()
      .evaluate((part) => getComputedStyle(part).color)
  // The hint's own colour is the reference, so the test holds whichever green the design uses.
  const green = await colourOf('绿色商品为最低价，不参与优惠券和满减活动')
  expect(await colourOf(tablets)).toBe(green)
  // These take part in coupons, though not in a full reduction.
  expect(await colourOf(other)).not.toBe(green)
  // Five boxes are fewer than the ten of the offer, so the row shows its range of prices together
  // with the hint about what is missing.
  await app.reads(
    /^阶梯 阿莫西林胶囊 国家码 集采 ￥7.02 ~ ￥7.49￥7.80 .* 5 提示：当前限购活动起购数量为10盒,小于10盒将不享受折扣$/,
    row(antibiotic),
  )
})

test('each tap changes the quantity at once, and the old quantity returns if the shop refuses', async () => {
  const member_id = fill('jiren', { [paracetamol]: 2 })
  await app.openAs('jiren', cart)
  await money('11.20')
  const sent: (string | null)[] = []

  // A placeholder until the promise below sets the real function. That happens at once, as a
  // promise runs its executor while it is being created.
  let release = () => undefined as void
  const held = new Promise<void>((resolve) => (release = resolve))
  await app.page.route('**/api/cart/edit', async (route) => {
    sent.push(new URLSearchParams(route.request().postData() ?? '').get('num'))
    await held
    await route.continue()
  })
  // The first request is still held, so each new number can't come from the shop.
  for (let num = 3; num <= 6; num++) {
    await row(paracetamol).getByRole('button', { name: '增加' }).tap()
    await quantity(paracetamol, num)
  }
  // The total is the shop's to calculate, so it stays at 2 × 5.60 until the quantity is saved.
  // After the release it becomes 6 × 5.60 = 33.60.
  await money('11.20')
  release()
  await money('33.60')
  await quantity(paracetamol, 6)
  // While 3 was being saved, the customer went on to 4, 5 and 6. Just the latest is sent
  // afterwards, not the steps between.
  expect(sent).toEqual(['3', '6'])
  expect(app.shop.state.carts.linesOf(member_id)).toMatchObject([{ num: 6 }])

  // Others buy some of the goods meanwhile. After the refusal, the cart shows what is left.
  const sku = mainSku(goodsNamed(paracetamol))
  app.shop.state.stock.sell(sku, 9, app.memberOf('kangning').member_id)
  // Without a limit on its times, this fault also meets later attempts to save.
  app.shop.state.faults.set('/api/cart/edit', { kind: 'refuse', message: '暂时不能购买' })
  await row(paracetamol).getByRole('button', { name: '减少' }).tap()
  await app.told('暂时不能购买')
  await quantity(paracetamol, 6)
  await app.reads(`库存：${app.shop.state.stock.of(sku)}`, row(paracetamol))
})

test('goods that the customer has unticked stay unticked when a change of their quantity fails', async () => {
  fill('jiren', { [paracetamol]: 20, [tablets]: 10 })
  await app.openAs('jiren', cart)
  await app.button('结算(30)').waitFor()
  // Unticked before the change fails, so that the reload after the failure could bring the tick
  // back. The 10 left to order are the tablets alone.
  await app.field(paracetamol).uncheck()
  app.shop.state.faults.set('/api/cart/edit', { kind: 'refuse', message: '暂时不能购买' })
  await row(paracetamol).getByRole('button', { name: '减少' }).tap()
  await app.told('暂时不能购买')
  await app.button('结算(10)').tap()
  await app.page.getByText('共10件').waitFor()
})

test('if the shop refuses a new quantity, the customer sees the old one before ordering it', async () => {
  fill('jiren', { [paracetamol]: 2 })
  await app.openAs('jiren', cart)
  let refuse = () => undefined as void
  const held = new Promise<void>((resolve) => (refuse = resolve))
  await app.page.route('**/api/cart/edit', async (route) => {
    await held
    await route.fulfill({ json: { code: -1, message: '暂时不能购买' } })
  })
  await row(paracetamol).getByRole('button', { name: '增加' }).tap()
  // The order is asked for while the quantity of 3 is still being saved, so it has to wait for the
  // shop's answer.
  await app.button('结算(3)').tap()
  refuse()
  await app.told('暂时不能购买')
  // The refusal cancels the order and puts 2 back on the button, so the customer can decide again.
  await app.button('结算(2)').waitFor()
  // The checkout would open a moment later.
  await app.page.waitForTimeout(500)
  expect(new URL(app.page.url()).pathname).toBe(cart)
})

test('if nobody knows whether the shop has a new quantity, the customer sees the real one before ordering', async () => {
  fill('jiren', { [paracetamol]: 2 })
  await app.openAs('jiren', cart)
  await app.button('结算(2)').waitFor()
  // Once the change has been sent, every cart request of the page fails, so it can't find out what
  // the shop has.
  let isLost = false
  await app.page.route('**/api/cart/**', async (route) => {
    if (route.request().url().includes('/edit')) {
      // Passes the change on to the shop, which saves 3. Its answer is then thrown away below, so
      // the page sees a network error.
      await route.fetch()
      isLost = true
    }
    await (isLost ? route.abort() : route.continue())
  })
  await row(paracetamol).getByRole('button', { name: '增加' }).tap()
  await app.told('网络异常')
  await quantity(paracetamol, 2)
  // The first message has to be gone, or the check after the next tap would find the old one.
  await expect.poll(() => app.page.getByText('网络异常').count()).toBe(0)
  await app.button('结算(2)').tap()
  await app.told('网络异常')
  await app.page.unroute('**/api/cart/**')
  // Tells the page that the network is back, which makes it load the cart again and show the 3
  // that the shop had saved all along.
  await app.page.evaluate(() => dispatchEvent(new Event('online')))
  await app.button('结算(3)').tap()
  await app.page.getByText('共3件').waitFor()
})

test('goods that are sold in packs can only be bought in whole packs, and never beyond the stock', async () => {
  const limited = '阿奇霉素肠溶片'
  fill('jiren', { [tablets]: 10, [paracetamol]: 1, [limited]: 20 })
  await app.openAs('jiren', cart)
  await row(tablets).getByRole('button', { name: '减少' }).tap()
  await app.told('最少购买10件')
  await row(limited).getByRole('button', { name: '增加' }).tap()
  await app.told('该商品每次最多购买20盒')

  // Types a quantity into the dialog and closes it with the given button, so the same steps can
  // also be cancelled.
  const type = async (name: string, typed: string, end = '确定') => {
    await row(name).getByRole('button', { name: '修改数量' }).tap()
    // The present quantity is selected, so typing replaces it.
    await app.field('数量').and(app.page.locator(':focus')).waitFor()
    await app.page.keyboard.type(typed)
    await app.button(end).tap()
  }
  // “025” is read as 25, which isn't a multiple of ten and goes down to 20.
  await type(tablets, '025')
  await app.told('必须为当前商品起售数量的倍数才能购买')
  await quantity(tablets, 20)
  // The comma doesn't end the number. As 1000 it is beyond the stock and becomes 36, whereas 1
  // would have been accepted.
  await type(paracetamol, '1,000')
  await app.told('库存不足')
  await quantity(paracetamol, 36)
  // A broken number isn't rounded; the quantity from before stays.
  await type(paracetamol, '1.5')
  await app.told('购买数量须为整数')
  await quantity(paracetamol, 36)
  await type(paracetamol, '5', '取消')
  await quantity(paracetamol, 36)
  // An empty field changes nothing, either.
  await row(paracetamol).getByRole('button', { name: '修改数量' }).tap()
  await app.field('数量').fill('')
  await app.button('确定').tap()
  await app.field('数量').waitFor({ state: 'detached' })
  await row(paracetamol).getByRole('button', { name: '增加' }).tap()
  await app.told('库存不足')
})

test('goods that the customer may not buy yet show why, without a hint about the quantity', async () => {
  fill('baihe', { [tablets]: 10, 大山楂丸: 1 })
  await app.openAs('baihe', cart)
  await row(tablets).getByText('￥资质审核中').waitFor()
  await app.reads('大山楂丸 9g×10丸 ￥资质审核中 已失效', row('大山楂丸'))
  // Goods whose price is withheld aren't ticked on their own, and ticking everything leaves them
  // out as well. One row can still be ticked by hand, but the order is then refused with the
  // reason.
  expect(await app.field('全选').isChecked()).toBe(false)
  await expect.poll(() => row(tablets).getByText('提示').count()).toBe(0)
  await app.page.getByText('全选').tap()
  await app.button('结算(0)').waitFor()
  await app.field(tablets).check()
  await app.button('结算(10)').tap()
  await app.told(`${tablets}：资质审核中`)
  // They can be deleted.
  await app.button('编辑').tap()
  // Editing has ticks of its own. The row that was just ticked for ordering starts unticked here,
  // and in this mode “全选” does include it.
  await expect.poll(() => app.field(tablets).isChecked()).toBe(false)
  await app.page.getByText('全选').tap()
  await expect.poll(() => app.field(tablets).isChecked()).toBe(true)
})

test('only the ticked rows are ordered, while the total is that of the whole cart', async () => {
  const member_id = fill('jiren', { [paracetamol]: 2, [tablets]: 10 })
  const [pack] = packages
  if (!pack) throw new Error('no packages')
  app.shop.state.carts.putPackage(member_id, pack, 2)
  for (const coupon of typesOf('7')) app.shop.state.coupons.give(coupon, member_id)
  await app.openAs('jiren', cart)
  await app.page.getByText('共3件商品').waitFor()
  expect(await app.button('去逛逛').count()).toBe(0)
  const total = async () => (await app.page.getByText('合计').textContent())?.trim()
  // 2 × 5.60 for the paracetamol, 2 × 30.60 for the package and 34.00 for the tablets make 106.40.
  await expect.poll(total).toBe('购物车合计￥106.40')
  // Builds the line of facts from the shop's data, because stock and expiry aren't fixed words.
  const factsOf = (name: string) => {
    const sku = mainSku(goodsNamed(name))
    const { attr_validity, attr_factory } = attributesOf(sku)
    const stock = app.shop.state.stock.of(sku)
    return `规格：${sku.values.join(' ')} 单位：${sku.goods.unit} 库存：${stock} 效期：${attr_validity} 厂家：${attr_factory}`
  }
  await app.reads(
    `组合装-家庭常备药箱 ￥30.60 2 布洛芬混悬液 60ml x 1 ${factsOf('布洛芬混悬液')} ￥13.43`,
    app.page.locator('.bundle-card'),
  )
  await app.reads(`￥5.60 惠后约￥0.60 建议零售价：￥8.90 ${factsOf(paracetamol)} 2`, row(paracetamol))
  // The 11.20 of paracetamol and the missing 88.80 make 100. Neither the tablets nor the package
  // count towards the reduction.
  await app.page.getByText('秋冬常备药满减：再买88.80元减10元').waitFor()
  await app.page.getByText('有优惠券可用，结算时最多减5.00元').waitFor()
  // The bar and the search box stay in view, however long the recommendations are.
  await app.page.getByAltText('猜你喜欢').waitFor()
  await app.seesPictures()
  // The button counts pieces, not rows: 2 + 10 + 2 packages. It must be on the screen before
  // anything has been scrolled.
  expect((await app.button('结算(14)').boundingBox())?.y).toBeLessThan(740)
  // The page scrolls inside this element, so scrolling the window would move nothing.
  await app.page.locator('.screen').evaluate((screen) => screen.scrollBy(0, 1500))
  await expect.poll(() => isUncovered(app.field('商品搜索'))).toBe(true)
  await expect.poll(() => isUncovered(app.button('结算(14)'))).toBe(true)

  await app.field('商品搜索').fill(tablets)
  await app.field('商品搜索').press('Enter')
  // The paracetamol's 11.20 drops out of the total, while the package stays among the results with
  // its 61.20.
  await expect.poll(total).toBe('搜索结果合计￥95.20')
  await app.field('商品搜索').fill('')
  await app.field('商品搜索').press('Enter')
  await app.field('全选').uncheck()
  await expect.poll(() => app.button('结算(0)').isDisabled()).toBe(true)
  await app.field(tablets).check()
  await app.field(pack.name).check()
  expect(await app.field('全选').isChecked()).toBe(false)
  // Unticking the paracetamol doesn't lower the total, though the button below counts just the 12
  // ticked pieces.
  await expect.poll(total).toBe('购物车合计￥106.40')
  await app.button('结算(12)').tap()
  await app.page.waitForURL('**/copyPage/order/payment/payment')
  const seed = await app.page.evaluate(() => localStorage.getItem('orderCreateData'))
  const line = app.shop.state.carts.lineOf(member_id, mainSku(goodsNamed(tablets)))
  const [set] = app.shop.state.carts.setsOf(member_id)
  // The checkout gets the ids of the ticked rows, goods before packages. The paracetamol's id must
  // not be among them.
  expect(JSON.parse(seed ?? '')).toEqual({ cart_ids: `${line?.cart_id},${set?.cart_id}` })
})

test('a customer deletes ticked rows, and all goods that can’t be bought any more at once', async () => {
  const member_id = fill('jiren', {
    [paracetamol]: 2,
    [tablets]: 10,
    大山楂丸: 1,
    七叶洋地黄双苷滴眼液: 1,
    川贝枇杷膏: 23,
  })
  const [pack] = packages
  if (!pack) throw new Error('no packages')
  app.shop.state.carts.putPackage(member_id, pack, 1)
  await app.openAs('jiren', cart)
  const confirm = () => app.page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  // Line breaks and repeated spaces become single spaces, so the text can be compared without
  // regard to the layout.
  const read = async (name: string) => (await row(name).first().innerText()).replace(/\s+/g, ' ')
  await expect
    .poll(() => read('川贝枇杷膏'))
    .toContain('特价 川贝枇杷膏 热销 国家码 ￥24.60 x 3 建议零售价：￥39.90 规格：150ml 单位：瓶')
  // Twenty of the 23 bottles have the special price and the other three the normal one, so the row
  // lists two prices with their quantities.
  await expect.poll(() => read('川贝枇杷膏')).toContain('原价：￥24.60 x 3 特价：￥22.14 x 20')
  await expect.poll(() => read('大山楂丸')).toBe('大山楂丸 9g×10丸 ￥7.60 已失效')
  await app.seesPictures()

  // Cancelled first, then opened again: the count of two in the second dialog shows that
  // cancelling removed nothing.
  await app.button('清空').tap()
  await app.page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  await app.button('清空').tap()
  await app.page.getByText('失效商品2件').waitFor()
  await confirm()
  await app.page.getByText('失效商品').waitFor({ state: 'detached' })

  await app.button('编辑').tap()
  // Nothing is ticked yet in this mode, so the page must ask for a choice instead of deleting.
  await app.button('删除').tap()
  await app.told('请选择要删除的商品')
  await app.field(paracetamol).check()
  await app.button('删除').tap()
  await app.page.getByText('确定要删除这些商品吗？').waitFor()
  await confirm()
  await row(paracetamol).waitFor({ state: 'detached' })
  await app.button('完成').tap()
  for (const name of [tablets, pack.name]) {
    await uncoverDelete(name)
    await app.button(`删除${name}`).tap()
    await confirm()
    await app.field(name).waitFor({ state: 'detached' })
  }
  await expect.poll(() => app.shop.state.carts.setsOf(member_id)).toEqual([])
  // Just the syrup is left, with its quantity untouched by the deletions around it.
  await expect.poll(() => app.shop.state.carts.linesOf(member_id)).toMatchObject([{ num: 23 }])
})

test('a package that is deleted while its quantity is being saved stays deleted, and isn’t ordered', async () => {
  const member_id = fill('jiren', { [paracetamol]: 2 })
  const [pack] = packages
  if (!pack) throw new Error('no packages')
  app.shop.state.carts.putPackage(member_id, pack, 1)
  await app.openAs('jiren', cart)
  // The answer to the package's first change is held back, so the package can be deleted while
  // that change is still under way.
  const saving = await app.holdAnswer('/Cart/editBundling')
  const plus = app.button('增加').first()
  await plus.tap()
  await saving.asked
  // This second change has to wait behind the first. After the deletion it must not be sent in a
  // way that brings the package back.
  await plus.tap()
  await app.button('编辑').tap()
  await app.field(pack.name).check()
  await app.button('删除').tap()
  await app.page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await app.field(pack.name).waitFor({ state: 'detached' })
  await app.button('完成').tap()
  await app.button('结算(2)').tap()
  // Released after the order was asked for, so the late answer meets a cart without the package.
  // The checkout and the shop's state must both be without it.
  saving.release()
  await app.page.waitForURL('**/copyPage/order/payment/payment')
  await app.page.getByText('共2件').waitFor()
  await expect.poll(() => app.shop.state.carts.setsOf(member_id)).toEqual([])
})

test('the cart shows the quantity that a goods card is still saving, and the customer can change it there', async () => {
  const { page } = app
  const goods = '复方氨酚烷胺胶囊'
  const member_id = fill('jiren', { [goods]: 1 })
  await app.openAs('jiren', '/pages/goods/category/category')
  const card = page.locator('.quick-card').filter({ hasText: goods }).first()
  const shows = (num: number) => card.getByText(String(num), { exact: true }).waitFor()
  // No answer comes back for the card's change until the end, so the numbers on the card and in
  // the cart are the page's own.
  const saving = await app.holdAnswer('/api/cart/edit')
  for (const num of [2, 3, 4]) {
    await card.getByRole('button', { name: /^增加/ }).tap()
    await shows(num)
  }
  // Moves by the tab instead of loading the address, which keeps the page and its unsaved quantity
  // alive.
  await page.getByRole('navigation').getByText('购物车').tap()
  await quantity(goods, 4)
  await row(goods).getByRole('button', { name: '减少' }).tap()
  await app.button('结算(3)').tap()
  // The first answer is lost for good while an order is waiting. The customer's last choice, 3,
  // still has to be saved before the checkout opens.
  saving.lose()
  await page.waitForURL('**/copyPage/order/payment/payment')
  await page.getByText('共3件').waitFor()
  expect(app.shop.state.carts.linesOf(member_id)).toMatchObject([{ num: 3 }])
})

test('goods that are only sold together leave the cart and its count together, even after lost answers', async () => {
  fill('jiren', { 三七粉: 4, [paracetamol]: 1 })
  await app.openAs('jiren', cart)
  // Only the first of the pair was put into the cart; this row comes along with it.
  await row('蒲公英').waitFor()
  const counts = (num: number) =>
    app.page.getByRole('button', { name: new RegExp(`^${num}\\s*购物车$`) }).waitFor()
  // The tab counts rows here, not pieces: the two that belong together and the paracetamol,
  // although there are four of the first alone.
  await counts(3)
  // One unusable answer each, set after the cart was loaded so that they meet the requests that
  // follow the deletion.
  for (const path of ['/api/cart/count', '/api/cart/lists']) {
    app.shop.state.faults.set(path, { kind: 'rubbish', times: 1 })
  }
  await app.button('编辑').tap()
  await app.field('三七粉').check()
  await app.button('删除').tap()
  await app.page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await row('蒲公英').waitFor({ state: 'detached' })
  await counts(1)
})

test('unticked goods stay unticked after editing and visits elsewhere, until more of them is put into the cart', async () => {
  const member_id = fill('jiren', { [paracetamol]: 2, [tablets]: 10 })
  await app.openAs('jiren', cart)
  await app.field(tablets).uncheck()
  // A changed quantity on this page doesn't tick the row again.
  await row(tablets).getByRole('button', { name: '增加' }).tap()
  await quantity(tablets, 20)
  await app.button('编辑').tap()
  // A tick set while editing belongs to the deletion. After “完成” the order is back to the 2 pieces
  // from before, and the next editing starts without it.
  await app.field(tablets).check()
  await app.button('完成').tap()
  await app.button('结算(2)').waitFor()

  await app.button('编辑').tap()
  expect(await app.field(tablets).isChecked()).toBe(false)
  await app.button(tablets).tap()
  await app.page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed(tablets)).sku_id}`)
  await app.page.goBack()
  await app.button('编辑').waitFor()
  await app.button('结算(2)').waitFor()
  await expect.poll(() => app.field(tablets).isChecked()).toBe(false)

  // Words that were typed, but not searched for, leave the cart as it is.
  await app.field('商品搜索').fill(tablets)
  await app.page.getByText('购物车合计').waitFor()
  await row(tablets).locator('.cart-item__picture').tap()
  await app.page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed(tablets)).sku_id}`)
  // This sets the quantity to 30 instead of adding to the 20 that were there. More than before
  // counts as a new choice, so the row is ticked again and 2 + 30 = 32 can be ordered.
  app.shop.state.carts.put(member_id, mainSku(goodsNamed(tablets)), 30)
  await app.page.goBack()
  await app.button('结算(32)').waitFor()
})

test('recommended goods come into an emptied cart, ready to be ordered', async () => {
  fill('jiren', { [paracetamol]: 2 })
  await app.openAs('jiren', cart)
  await app.button('编辑').tap()
  await app.field('全选').check()
  await app.button('删除').tap()
  await app.page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await app.page.getByText('购物车还是空的').waitFor()
  await app.button('去逛逛').tap()
  await app.page.waitForURL('**/pages/index/index/index')
  await app.page.goBack()
  for (const [name, total] of [
    ['复方丹参片', 1],
    ['川贝枇杷膏', 2],
  ] as const) {
    // The goods' name is part of the button's name on the card. The dialog's button is matched
    // exactly and inside the dialog, so the two can't be mixed up.
    await app.button(`加入购物车：${name}`).tap()
    await app.page.getByRole('dialog').getByRole('button', { name: '加入购物车', exact: true }).tap()
    await app.button(`结算(${total})`).waitFor()
  }
  await app.button('回到顶部').tap()
  await row('川贝枇杷膏').getByRole('button', { name: '1，修改数量' }).waitFor()
})

test('if too few goods or packages are left, the customer can take those that there are', async () => {
  const { member_id } = app.memberOf('jiren')
  const scarce = packages.find(({ stock }) => stock === 8)
  if (!scarce) throw new Error('no scarce package')
  // Twelve of a package of which eight are left can't come from the page, so they are put into the
  // state directly.
  app.shop.state.carts.putPackage(member_id, scarce, 12)
  await app.openAs('jiren', cart)
  // One tap goes from 12 straight to 8, because 11 couldn't be bought either.
  await app.button('减少').tap()
  await app.button('结算(8)').waitFor()
  // The package's price is in hundredths, so it is divided by 100 and written with two decimals
  // like the page's amounts.
  await money(((8 * pricesOf(scarce).reduced) / 100).toFixed(2))
  await app.button('增加').tap()
  await app.told('库存不足')

  fill('jiren', { [paracetamol]: 37 })
  await app.page.reload()
  await app.reads('对乙酰氨基酚片 0.5g×12片 0.5g×12片 ￥5.60 仅剩36盒，不足37盒 改为36盒', row(paracetamol))
  await row(paracetamol).getByRole('heading').getByRole('button').tap()
  await app.page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed(paracetamol)).sku_id}`)
  await app.page.goBack()
  await app.button('改为36盒').tap()
  // The 36 boxes that were accepted and the 8 packages from before.
  await app.button('结算(44)').waitFor()
})

test('the cart belongs to the member who is logged in', async () => {
  fill('jiren', { [paracetamol]: 2 })
  fill('kangning', { [tablets]: 10 })
  const { page, button, shop } = app
  // Gifts that are due would cover the tabs.
  shop.state.gifts.festival.clear()
  // Without a birthday, no gift for it is due.
  app.memberOf('jiren').birthday = 0
  const openCart = async () => {
    await page.waitForURL('**/pages/member/index/index')
    await page.getByRole('button', { name: '购物车' }).tap()
  }
  await page.goto(cart)
  await button('去登录').tap()
  await button('立即登录').tap()
  await app.logIn('jiren')
  await openCart()
  await row(paracetamol).waitFor()

  // The shop takes the customer for logged out, once. The login that follows is another member's,
  // so nothing of the first cart may stay on the screen.
  shop.state.faults.set('/api/cart/edit', { kind: 'refuse', code: 8888, message: '登录已失效', times: 1 })
  await row(paracetamol).getByRole('button', { name: '增加' }).tap()
  await button('确定').tap()
  await app.logIn('kangning')
  await page.waitForURL(`**${cart}`)
  await quantity(tablets, 10)
  await expect.poll(() => row(paracetamol).count()).toBe(0)
})

test('a cart that couldn’t be loaded, or was searched in vain, isn’t taken for empty', async () => {
  fill('jiren', { [paracetamol]: 2, 维生素C片: 1 })
  app.shop.state.faults.set('/api/cart/goodslists', { kind: 'rubbish', times: 1 })
  app.shop.state.faults.set('/api/cart/calculate', { kind: 'refuse', times: 1 })
  // The wait is set up before the page opens, because the refused sum is requested during loading.
  const refusal = app.page.waitForResponse('**/calculate')
  await app.openAs('jiren', cart)
  await app.button('重试').tap()
  await row(paracetamol).waitFor()
  // Nor is a sum that the shop couldn’t calculate taken for zero.
  await (await refusal).finished()
  // An absence gives no signal to wait for, so the page gets a moment to show a wrong sum before
  // the check.
  await app.page.waitForTimeout(200)
  expect(await app.page.getByText('购物车合计').count()).toBe(0)

  const path = '**/api/cart/goodslists'
  // The refusal is in the body's code, while the HTTP status is still 200.
  await app.page.route(path, (route) => route.fulfill({ json: { code: 429, message: 'Too Many Requests' } }))
  const busy = app.page.waitForResponse(path)
  // Makes the page refresh as it does when the customer comes back to it. The goods that are
  // already shown must survive the failed refresh.
  await app.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await (await busy).finished()
  await app.page.waitForTimeout(200)
  await expect.poll(() => row(paracetamol).isVisible()).toBe(true)
  await app.page.unroute(path)

  await app.field('商品搜索').fill(tablets)
  await app.field('商品搜索').press('Enter')
  await app.page.getByText('购物车中没有找到相关商品').waitFor()
  // The recommendations know the whole cart, not the empty search result: the one piece of vitamin
  // C is still counted.
  await app.page.getByRole('button', { name: /（已有1.）：维生素C片/ }).waitFor()
  // Here the button clears the search and not the cart, as the rows and the full total of 17.00
  // return.
  await app.button('清空').tap()
  await row(paracetamol).waitFor()
  await money('17.00')
})

test('a salesman looks at a customer’s cart', async () => {
  const syrup = '川贝枇杷膏'
  const member_id = fill('jiren', { [tablets]: 10, [syrup]: 23, 复方丹参片: 5, [paracetamol]: 37 })
  const [pack] = packages
  if (!pack) throw new Error('no packages')
  app.shop.state.carts.putPackage(member_id, pack, 2)
  // The salesman is the one who is logged in; the address says whose cart it is.
  await app.openAs('linxiao', `/subcontractingPages/businessList/cart?member_id=${member_id}`)
  await app.reads(
    '组合装-家庭常备药箱 ￥30.60 2 布洛芬混悬液 60ml x 1 厂家：岚川制药',
    app.page.locator('.bundle-card'),
  )
  expect(await app.button('2，修改数量').isDisabled()).toBe(true)
  await row(tablets).getByText('数量：10').waitFor()
  await row(tablets).getByText('提示：符合购买规则！').waitFor()
  const { attr_validity } = attributesOf(mainSku(goodsNamed(syrup)))
  await app.reads(
    `${syrup} 国家码 折扣 ￥22.14 厂家：松屿堂 库存：128 规格：150ml 效期：${attr_validity} 数量：23 ` +
      '提示：您已超过限购数量20瓶恢复原价 提示：特价￥22.14 x20，原价￥24.60x3',
    row(syrup),
  )
  // Five boxes are just enough for the offer, so the row names the goods that can be added for
  // 4.90.
  await row('复方丹参片').getByText('每满5盒 可加 4.90 换购 “菊花决明子茶” x 1').waitFor()
  // Only the customer can change the cart.
  await app.reads(/￥5.60 仅剩36盒，不足37盒$/, row(paracetamol))
  expect(await app.button('清空').count()).toBe(0)

  await app.field('商品搜索').fill(syrup)
  await app.field('商品搜索').press('Enter')
  await row(tablets).waitFor({ state: 'detached' })
  await row(syrup).waitFor()
})
