/*
 * Checks how shared parts of the app look and lie on the screen: popups, tabs, long texts,
 * pictures and buttons that stay in view. The tests mostly stretch the shop's answers or shrink
 * the window first, open a screen, wait for its content, and then measure boxes, colours or the
 * element found at a point. Measuring doesn't wait for loading or animation, so checks that depend
 * on either are polled, and those that need scrolling or swiping repeat the movement at each poll.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { isUncovered } from './support/isUncovered.ts'
import { lengthenAnswers, longName } from './support/lengthenAnswers.ts'
import { scrollToEnd } from './support/scrollToEnd.ts'

const app = useApp()
const { button, openAs } = app

test('on a small phone, a long message of the shop leaves room for the buttons below it', async () => {
  const { page } = app
  // The sentence has 14 characters, so the message has 840, far more than a small screen can show
  // at once.
  const message = '您的登录已失效，请重新登录。'.repeat(60)
  await page.route('**/api/order/lists', (route) => route.fulfill({ json: { code: 8888, message } }))
  await openAs('kangning', '/pages/order/list/list')
  await button('确定').waitFor()
  await isClear(page, '.modal')
})

test('the menu of an order lies above what follows it', async () => {
  const { page, shop } = app
  // An order with several lines has more content below the menu, which could lie over it.
  const order = shop.state.orders
    .of(app.memberOf('kangning').member_id)
    .find(({ status, lines }) => status === 'completed' && lines.length > 1)
  await openAs('kangning', `/copyPage/order/detail/detail?order_id=${order?.order_id}`)
  await button('更多').first().tap()
  const documents = page.getByRole('button', { name: /^下载产品资料|^下载检验报告/ })
  await documents.first().waitFor()
  // Each entry is checked by itself, since the lower ones are the likeliest to be covered by what
  // follows.
  for (const each of await documents.all()) await expect.poll(() => isUncovered(each)).toBe(true)
})

test('a second quick tap doesn’t reach the popup that the first one has opened', async () => {
  const { page } = app
  await openAs('kangning', `/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('荆翘清感颗粒')).sku_id}`)
  await button('加入购物车').first().waitFor()
  // A guard left from opening the screen must be gone first, so that the one seen below belongs to
  // the tap.
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  // Isn't awaited yet: the watching has to start before the tap, as the guard may be gone by the
  // time a later call reaches the page.
  const hit = page.evaluate(
    () =>
      new Promise<string | undefined>((resolve) => {
        // Looks once per frame until overlay and guard exist together, then notes what a tap near
        // the top of the screen would hit at that moment.
        const look = () =>
          document.querySelector('.van-overlay') && document.querySelector('.app__guard')
            ? resolve(document.elementFromPoint(180, 60)?.className)
            : requestAnimationFrame(look)
        look()
      }),
  )
  await button('加入购物车').first().tap()
  expect(await hit).toBe('app__guard')
})

test('on a small phone, long names and account numbers leave room for what is beside them', async () => {
  const { page, shop } = app
  const refused = shop.state.withdrawals
    .of(app.memberOf('kangning').member_id)
    .find(({ status }) => status === 'refused')
  // Fifteen letters six times over give 90 without a space, so the line has no natural place to
  // break.
  await app.changeAnswer('/memberwithdraw/detail', ({ data }) => {
    data.account_number = 'kangningyaodian'.repeat(6)
  })
  await app.changeAnswer('/fenxiao/team', ({ data }) => {
    for (const member of data.list) Object.assign(member, { fenxiao_name: longName, nickname: longName })
  })
  await openAs('kangning', `/otherpages/member/withdrawal_detail/withdrawal_detail?id=${refused?.id}`)
  await page.getByText('提现单号').waitFor()
  await isClear(page)
  await page.goto('/otherpages/fenxiao/team/team')
  await page.getByText(longName).first().waitFor()
  await isClear(page)
})

test('the explanation of a member card keeps its paragraphs', async () => {
  const { page } = app
  const remark = '药品享 9.5 折。\n全场包邮。'
  await app.changeAnswer('/membercard/lists?*', ({ data }) => {
    for (const card of data) card.remark = remark
  })
  await openAs('kangning', '/otherpages/member/card_buy/card_buy')
  await button('客户卡说明').first().tap()
  // `innerText` follows the layout: if the line break were drawn as a space, it would be missing
  // here, while `textContent` would still contain it.
  await expect.poll(() => page.getByRole('dialog', { name: '客户卡说明' }).innerText()).toContain(remark)
})

test('an arrow shows whether a list begins with the lowest or the highest price', async () => {
  await openAs('kangning', '/pages/goods/list/list')
  const price = button('价格')
  const arrows = () =>
    price.locator('path').evaluateAll((paths) => paths.map((path) => getComputedStyle(path).fill))
  await price.waitFor()
  // Taken before any tap, while neither arrow is marked, as the colour to compare with.
  const [plain] = await arrows()
  // The first tap must mark only the first arrow, giving [true, false], and the second tap only
  // the second, giving [false, true].
  for (const marked of [0, 1]) {
    await price.tap()
    await expect.poll(async () => (await arrows()).map((fill) => fill !== plain)).toEqual([!marked, !!marked])
  }
})

test('the wheels for a date have the whole width of the screen, although the filter around them is narrower', async () => {
  const { page } = app
  await openAs('kangning', '/pages/order/list/list')
  await button('筛选').tap()
  await page.getByRole('dialog', { name: '筛选' }).getByRole('button', { name: '开始日期' }).tap()
  const wheels = page.locator('.van-picker')
  await expect.poll(async () => (await wheels.boundingBox())?.width).toBe(page.viewportSize()?.width)
  // A trial makes the checks of a tap without tapping, so it fails if something covers the button.
  await button('确定').last().tap({ trial: true })
})

test('on a small phone, the errors in a form can be read, and have a colour of their own', async () => {
  const { page } = app
  await openAs('kangning', '/otherpages/member/address_edit/address_edit')
  await button('保存').tap()
  const error = page.locator('.form-row__error')
  await error.first().waitFor()
  await isClear(page)
  const colourOf = (part: Locator) => part.evaluate((each) => getComputedStyle(each).color)
  expect(await colourOf(error.first())).not.toBe(await colourOf(page.locator('label').first()))
})

test('on a small phone, the buttons on the poster of an invitation can be read and tapped', async () => {
  const { page } = app
  await openAs('kangning', '/otherpages/member/invite_friends/invite_friends')
  // The order counts: the second button is tapped after the first has opened the invitation.
  for (const name of ['立即邀请', '生成分享海报']) await button(name).first().tap()
  await button('保存图片').waitFor()
  await isClear(page, '[role=dialog]:has(img)')
})

test('the amounts of an order are aligned at their last digits', async () => {
  const { page, shop } = app
  const orders = shop.state.orders.of(app.memberOf('kangning').member_id)
  const order = orders.find(({ status }) => status === 'completed')
  await openAs('kangning', `/copyPage/order/detail/detail?order_id=${order?.order_id}`)
  const amounts = page.locator('dl', { hasText: '实付金额' }).locator('dd')
  await amounts.first().waitFor()
  // Measures the text itself through a range. The box around an amount can end at the same place
  // in each row even if the text within it is aligned to the left. Rounding evens out fractions of
  // a pixel.
  const ends = await amounts.evaluateAll((all) =>
    all.map((amount) => {
      const text = new Range()
      text.selectNodeContents(amount)
      return Math.round(text.getBoundingClientRect().right)
    }),
  )
  // A single amount would be aligned with itself, so at least two are needed for the next check to
  // mean anything.
  expect(ends.length).toBeGreaterThan(1)
  expect(new Set(ends).size).toBe(1)
})

test('on a small phone, the highest prices and the longest names have room in the cart, orders, coupons and sales', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('kangning')
  const order = shop.state.orders.of(member_id).find(({ status }) => status === 'completed')
  shop.state.carts.put(member_id, mainSku(goodsNamed('复方丹参片')), 3)
  await lengthenAnswers(page)
  await openAs('kangning', '/')
  // Each address comes with a text that shows its content has loaded; an empty screen would pass
  // the check for room. Six screens are loaded in turn, hence the longer time limit of the test.
  for (const [address, text] of Object.entries({
    '/pages/goods/cart/cart': '复方丹参片',
    '/pages/order/list/list': '￥123456',
    [`/copyPage/order/detail/detail?order_id=${order?.order_id}`]: '实付金额',
    '/otherpages/member/coupon/coupon': '去使用',
    '/otherpages/member/collection/collection': '￥123456',
    '/promotionpages/seckill/list/list': '￥123456',
  })) {
    await page.goto(address)
    await page.getByText(text).first().waitFor()
    await isClear(page)
  }
}, 90_000)

test('no part of a row scrolls over the tabs above it', async () => {
  const { page } = app
  await page.setViewportSize({ width: 375, height: 400 })
  for (const address of [
    '/otherpages/member/coupon/coupon',
    `/otherpages/goods/evaluate/evaluate?goods_id=${goodsNamed('布洛芬缓释胶囊').goods_id}`,
    '/otherpages/fenxiao/order/order',
  ]) {
    await openAs('kangning', address)
    await page.getByRole('tab').first().waitFor()
    // The sixth text with a digit shows that there are enough rows to scroll through.
    await page.locator('.paged-list').getByText(/\d/).nth(5).waitFor()
    const covering = await page.evaluate(() => {
      const tab = document.querySelector('[role=tab]')
      const areas = [...document.querySelectorAll('.screen, .paged-list')]
      const found = new Set<string>()
      // Moves both possible scrolling areas in steps of 12 pixels, from 0 to 1488, and probes the
      // tab near its upper and lower edge at each step. Small steps matter because a narrow part
      // of a row would slip past between large ones.
      for (let top = 0; top < 1500; top += 12) {
        for (const area of areas) area.scrollTop = top
        const { x = 0, y = 0, width = 0, height = 0 } = tab?.getBoundingClientRect() ?? {}
        for (const part of [0.1, 0.9]) {
          const hit = document.elementFromPoint(x + width / 2, y + height * part)
          if (!hit?.closest('[role=tablist], [role=tab]')) found.add(String(hit?.className))
        }
      }
      // A screen that can't scroll would never cover the tabs. The text returned in that case
      // isn't an empty list, so the test fails instead of passing without proof.
      return areas.some((area) => area.scrollTop) ? [...found] : 'nothing scrolls'
    })
    expect(covering, address).toEqual([])
  }
})

test('at the end of the cart, the button that leads back to the top covers neither goods nor the bottom navigation', async () => {
  const { page } = app
  await openAs('kangning', '/pages/goods/cart/cart')
  const toTop = button('回到顶部')
  // Scrolls again at each poll, because goods that load later move the end further down.
  const scrolls = async () => {
    await scrollToEnd(page)
    return toTop.isVisible()
  }
  await expect.poll(scrolls).toBe(true)
  const navigation = await page.getByRole('navigation', { name: '底部导航' }).boundingBox()
  const place = await toTop.boundingBox()
  expect((place?.y ?? 0) + (place?.height ?? 0)).toBeLessThanOrEqual(navigation?.y ?? 0)
  const goodsEnd = async () => {
    await scrollToEnd(page)
    const last = await page
      .getByRole('button', { name: /^加入购物车：/ })
      .last()
      .boundingBox()
    // Without any goods, NaN makes the comparison false, so the poll goes on instead of accepting
    // an empty list.
    return last ? last.y + last.height : NaN
  }
  await expect.poll(goodsEnd).toBeLessThanOrEqual(place?.y ?? 0)
})

test('a customer can swipe to the last of many pictures in an evaluation', async () => {
  const { page } = app
  await openAs('kangning', '/')
  await app.changeAnswer('/goodsevaluate/page', ({ data }) => {
    // `join` puts commas between the eight paths, the form in which the evaluation carries its
    // pictures.
    for (const evaluation of data.list) evaluation.images = Array(8).fill('upload/a.jpg').join()
  })
  await page.goto(`/otherpages/goods/evaluate/evaluate?goods_id=${goodsNamed('布洛芬缓释胶囊').goods_id}`)
  const last = page.getByRole('img', { name: '图片8' }).first()
  await last.waitFor()
  // The last picture must be out of reach at first; otherwise the swipe would prove nothing.
  expect(await isUncovered(last)).toBe(false)
  // Swipes 240 pixels to the left, 40 below the picture's upper edge. The position is read anew
  // each time, as the page may have shifted.
  const comesCloser = async () => {
    const { y = 0 } = (await last.boundingBox()) ?? {}
    await app.drag({ x: 300, y: y + 40 }, { x: 60, y: y + 40 })
    return isUncovered(last)
  }
  await expect.poll(comesCloser).toBe(true)
})

test('on a small phone, the button of a long filter stays in view, and a message lies above the filter', async () => {
  const { page } = app
  await page.setViewportSize({ width: 320, height: 420 })
  await openAs('kangning', '/pages/goods/list/list')
  await button('筛选').tap()
  const drawer = page.getByRole('dialog', { name: '筛选' })
  const confirm = drawer.getByRole('button', { name: '确定' })
  await expect.poll(() => isUncovered(confirm)).toBe(true)
  // A lowest price of 5 above a highest of 3 is refused, which brings up the message while the
  // drawer is open.
  for (const [name, price] of [
    ['最低价', '5'],
    ['最高价', '3'],
  ] as const)
    await drawer.getByRole('textbox', { name }).fill(price)
  await confirm.tap()
  // Every journey fails if a popup covers a message.
  await app.told('最低价不能大于最高价')
})

test('the back button of a long screen stays in view, even if the screen has a title bar of its own', async () => {
  const { page } = app
  await page.setViewportSize({ width: 375, height: 400 })
  await openAs('linxiao', '/subcontractingPages/qrcodeInvitation/qrcodeInvitation')
  // More than the bar's height.
  await expect.poll(() => scrollToEnd(page)).toBeGreaterThan(60)
  expect(await isUncovered(button('返回'))).toBe(true)
})

test('on a small phone, a long explanation leaves its button in view, and can be read to its end', async () => {
  const { page } = app
  await page.setViewportSize({ width: 320, height: 480 })
  await app.changeAnswer('/goodssku/detail', ({ data }) => {
    const desc = '每批药品附同批号检验报告书。'
    // Twelve entries are too many for a window 480 high, so the list has to scroll within the
    // sheet.
    data.goods_sku_detail.goods_service = Array.from({ length: 12 }, (_, index) => ({
      service_name: `承诺${index + 1}`,
      desc,
    }))
  })
  await openAs('kangning', `/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('荆翘清感颗粒')).sku_id}`)
  await page.getByRole('button', { name: /^服务/ }).tap()
  const sheet = page.getByRole('dialog', { name: '服务说明' })
  const confirm = sheet.getByRole('button', { name: '确定' })
  await expect.poll(() => isUncovered(confirm)).toBe(true)
  const last = sheet.getByText('承诺12')
  // Drags upwards by 140 pixels per poll until the twelfth entry can be seen. The button is
  // checked again afterwards, because it must not scroll away with the text.
  const comesCloser = async () => {
    await app.drag({ x: 160, y: 300 }, { x: 160, y: 160 })
    return isUncovered(last)
  }
  await expect.poll(comesCloser).toBe(true)
  expect(await isUncovered(confirm)).toBe(true)
})
