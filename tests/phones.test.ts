/*
 * Checks in a browser what matters when the shop is used on a phone: fingers that drag, bars and
 * keyboards that cover the page, the ways back, and browsers inside other apps. The tests share
 * one `app` and open a screen either directly or signed in with `openAs`. What the page should
 * find when it loads, such as a layout in the shop's state or a faked browser feature, has to be
 * set before it is opened. Gestures are often repeated inside a poll, so that one which comes too
 * early or doesn't reach far enough is followed by another.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { canEvaluate } from '../shop/orders/evaluation.ts'
import { useApp } from './support/app.ts'
import { isUncovered } from './support/isUncovered.ts'

const app = useApp()
const { button, field } = app

/**
 * Serves both as the address to open and as the ending that the URL must have later. The id comes
 * from the catalogue.
 */
const goods = `/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('复方丹参片')).sku_id}`

/**
 * Pixels at the foot of the window that the browser's bars are taken to cover.
 */
const barHeight = 60

test('the app has its own typeface, and its foot is above the browser’s bars, even if `dvh` is unknown', async () => {
  const { page } = app
  // Runs in the page before its own scripts, so the app never sees the real values. The function
  // is sent to the browser as text and can't reach the test's variables, which is why the height
  // is passed as an argument.
  await page.addInitScript((bar) => {
    CSS.supports = () => false
    Object.defineProperty(window, 'innerHeight', { get: () => document.documentElement.clientHeight - bar })
  }, barHeight)
  await page.goto('/pages/goods/category/category')
  // The lower edge of the navigation. Without a box the result is null, and the poll tries again.
  const foot = async () => {
    const place = await page.getByRole('navigation').last().boundingBox()
    return place && Math.round(place.y + place.height)
  }
  // The window is 740 high, so the foot has to end at 680.
  await expect.poll(foot).toBe(740 - barHeight)
  expect(await page.evaluate(() => getComputedStyle(document.body).fontFamily)).toContain('system-ui')
  // The faked `innerHeight` is worked out at each read, so it follows the new size, and the foot
  // must move to 540.
  await page.setViewportSize({ width: 375, height: 600 })
  await expect.poll(foot).toBe(600 - barHeight)
})

test('a page that is only partly in view, as with the keyboard open, can be moved down and up again', async () => {
  const { page } = app
  await page.goto('/otherpages/notice/list/list')
  await page.getByRole('button', { name: /^新增同城配送区域/ }).waitFor()
  // Playwright has no call for zooming the page itself, so this goes through Chromium's own
  // protocol.
  const phone = await page.context().newCDPSession(page)
  // At 1.6, a window 740 high shows only about 462 pixels of the page at a time, and the rest has
  // to be reached by moving the visible part.
  await phone.send('Emulation.setPageScaleFactor', { pageScaleFactor: 1.6 })
  // How far the visible part lies below the top of the page's own viewport.
  const top = () => page.evaluate(() => window.visualViewport?.offsetTop)
  await app.drag({ x: 180, y: 300 }, { x: 180, y: 50 })
  await expect.poll(top).toBeGreaterThan(100)
  // In two steps: the second one must not pull the list down to refresh it.
  await app.drag({ x: 180, y: 300 }, { x: 180, y: 400 })
  await app.drag({ x: 180, y: 300 }, { x: 180, y: 550 })
  await expect.poll(top).toBe(0)
})

test('a finger that starts on the news scrolls the page', async () => {
  const { page, shop } = app
  // Five titles above the news put it where a finger can reach it, and thirty below make the page
  // long enough to scroll.
  const titles = Array.from({ length: 30 }, (_, place) => ({ controller: 'Title', title: `第${place}栏` }))
  const notices = ['新版上线', '节日安排'].map((title) => ({ title, link: {} }))
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: {},
    value: [...titles.slice(0, 5), { controller: 'Notice', list: notices }, ...titles],
  })
  await page.goto('/')
  // Gives 0 as long as the news isn't drawn, so the first poll waits for it.
  const placeOfNews = async () => (await page.getByRole('region', { name: '公告' }).boundingBox())?.y ?? 0
  await expect.poll(placeOfNews).toBeGreaterThan(0)
  const before = await placeOfNews()
  // The finger goes down 10 pixels inside the news and moves up by 100. Half of that is enough to
  // pass, as a drag needn't move the page by its full length.
  await app.drag({ x: 180, y: before + 10 }, { x: 180, y: before - 90 })
  await expect.poll(placeOfNews).toBeLessThan(before - 50)
})

test('flat adverts in a carousel, and pictures that the shop’s staff have sized for a PC, keep their shape', async () => {
  const { page, shop } = app
  const picture = (size: string, title: string) => ({ title, imageUrl: `upload/advert/${size}/${title}.jpg` })
  const [usual, flat, inText] = [
    picture('710x300', '感冒'),
    picture('710x150', '血压'),
    picture('600x400', '说明'),
  ]
  // The fixed size has the same 3:2 shape as the picture, so it only goes wrong on a narrow
  // screen. If the width shrank to 360 and the height stayed at 600, the ratio below would be
  // 360/600 × 400/600 = 0.4.
  const html = `<p><img src="${inText.imageUrl}" alt="${inText.title}" style="width: 900px; height: 600px"></p>`
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: {},
    value: [
      { controller: 'ImageAds', selectedTemplate: 'carousel-posters', list: [usual, flat] },
      { controller: 'RichText', html },
    ],
  })
  await page.goto('/')
  // A flat advert that was forced into the shape of the usual one would give 710/300 × 150/710 =
  // 0.5. A picture that hasn't loaded has no natural width and counts as 0, so the poll goes on.
  for (const { title } of [usual, flat, inText]) {
    /** 1 if the picture is neither cut off nor stretched. */
    const shape = () =>
      page
        .locator(`img[alt="${title}"]`)
        .evaluate((img: HTMLImageElement) =>
          img.naturalWidth ? (img.width / img.height) * (img.naturalHeight / img.naturalWidth) : 0,
        )
    // One decimal place allows a deviation of less than 0.05, which leaves room for rounded
    // pixels.
    await expect.poll(shape, { message: title }).toBeCloseTo(1, 1)
  }
})

test('pulling the home screen down loads it again', async () => {
  const { page, shop } = app
  // Replaces the stored layout. A page that is already open shows the old title until it loads
  // again.
  const show = (title: string) =>
    shop.state.layouts.set('DIYVIEW_INDEX', { global: {}, value: [{ controller: 'Title', title }] })
  show('旧版')
  await page.goto('/')
  await page.getByRole('heading', { name: '旧版' }).waitFor()
  show('新版')
  // `isVisible` answers at once without waiting, so each poll pulls once more and then looks.
  const isNew = async () => {
    await app.pullDown()
    return page.getByRole('heading', { name: '新版' }).isVisible()
  }
  await expect.poll(isNew).toBe(true)
  await page.getByText('加载中').waitFor({ state: 'detached' })
})

test('a list that is pulled down has its newest rows, and can be pulled again', async () => {
  const { page } = app
  const asked = app.sentTo('/api/notice/page')
  await page.goto('/otherpages/notice/list/list')
  await page.getByText('没有更多了').waitFor()
  // The second round proves that the first pull has left the list ready for another.
  for (let pull = 1; pull <= 2; pull++) {
    const before = asked.length
    // The pull is part of the poll, so it is repeated until a request goes out.
    const loads = async () => {
      await app.pullDown()
      return asked.length
    }
    await expect.poll(loads).toBeGreaterThan(before)
    // The next pull must not start while this one is still loading.
    await page.getByText('加载中').first().waitFor({ state: 'hidden' })
  }
})

test('a phone without a back key can leave the cart for the goods from which it was opened', async () => {
  const { page, openAs } = app
  await openAs('kangning', goods)
  await button('购物车').tap()
  await page.waitForURL('**/pages/goods/cart/cart')
  await button('返回').tap()
  await page.waitForURL(`**${goods}`)
  // There is nothing below a tab that was opened first.
  await page.goto('/pages/goods/cart/cart')
  // `count` doesn't wait, and on a page that is still empty it would be 0 in any case. The heading
  // shows that the screen has been drawn.
  await page.getByRole('heading', { name: '购物车', level: 1 }).waitFor()
  expect(await button('返回').count()).toBe(0)
})

test('from what belongs to a customer, the way back leads to the customer centre, even if a link has opened it', async () => {
  const { page, openAs } = app
  for (const address of [
    'otherpages/member/level/level',
    'otherpages/member/balance/balance',
    'otherpages/member/point/point',
    'otherpages/member/card/card',
    'otherpages/member/card_buy/card_buy',
    'otherpages/fenxiao/index/index',
    'promotionpages/bargain/my_bargain/my_bargain',
  ]) {
    // Every address is opened directly, as by a link, so no customer centre has been visited
    // before it that the button could return to. These repeated loads are why the test has a
    // longer time limit.
    await openAs('kangning', `/${address}`)
    await button('返回').tap()
    await page.waitForURL('**/pages/member/index/index')
  }
}, 120_000)

test('a sheet closes by its ×, the back key and a tap beside it, and opens again', async () => {
  const { page, openAs } = app
  await openAs('kangning', goods)
  const sheet = page.getByRole('dialog')
  // The topmost overlay is tapped near its upper left corner, which the sheet leaves free.
  const beside = () =>
    page
      .locator('.van-overlay')
      .last()
      .tap({ position: { x: 20, y: 40 } })
  const escape = () => page.keyboard.press('Escape')
  // One sheet is opened and closed in four ways. It must be gone before the next round, or it
  // would cover the button that opens it.
  for (const close of [() => button('关闭').tap(), () => page.goBack(), beside, escape]) {
    await button('加入购物车').first().tap()
    await sheet.waitFor()
    await close()
    await sheet.waitFor({ state: 'detached' })
  }
  // Users of a keyboard or a screen reader go on from there.
  await expect.poll(() => page.locator('button:focus').allInnerTexts()).toEqual(['加入购物车'])
  // The way back must have closed the sheet only, without leaving the goods.
  expect(page.url()).toContain(goods)

  await page.goto('/pages/goods/list/list')
  for (const close of [() => page.goBack(), beside]) {
    await button('筛选').tap()
    await page.getByLabel('最低价').waitFor()
    await close()
    // `hidden` also accepts a drawer that stays in the document unseen, unlike `detached` above.
    await page.getByLabel('最低价').waitFor({ state: 'hidden' })
  }
})

test('what can’t be used yet looks like that, and the sum of an order and a filter that is in use stand out', async () => {
  const { page, shop, openAs } = app
  // Joins the three styles into one string, so that two looks can be compared with `toBe`.
  const look = (part: Locator) =>
    part.evaluate((each) => {
      const { color, opacity, fontWeight } = getComputedStyle(each)
      return [color, opacity, fontWeight].join()
    })
  await page.goto('/otherpages/login/login/login')
  const login = page.locator('form .button--primary')
  await login.waitFor()
  // The button is disabled until the agreement is ticked, which gives the look of something
  // unusable.
  expect(await login.isDisabled()).toBe(true)
  const unusable = await look(login)
  await page.getByLabel('我已阅读并接受').check()
  await expect.poll(() => look(login)).not.toBe(unusable)

  await openAs('kangning', goods)
  await button('加入购物车').first().tap()
  const [less, more] = [button('减少'), button('增加')]
  await less.waitFor()
  // The quantity starts at its lowest, so it can't be reduced. One tap on the other button makes
  // both usable, and they must then look alike.
  expect(await less.isDisabled()).toBe(true)
  expect(await look(less)).not.toBe(await look(more))
  await more.tap()
  await expect.poll(async () => (await look(less)) === (await look(more))).toBe(true)

  const order = shop.state.orders.of(app.memberOf('kangning').member_id).find(canEvaluate)
  await page.goto(`/copyPage/order/detail/detail?order_id=${order?.order_id}`)
  const amounts = page.locator('dl', { hasText: '实付金额' }).locator('dd')
  await amounts.first().waitFor()
  const weights = await amounts.evaluateAll((all) =>
    all.map((each) => Number(getComputedStyle(each).fontWeight)),
  )
  // The last amount is the sum of the order and has to be bolder than the first.
  expect(weights.at(-1)).toBeGreaterThan(weights[0] ?? 0)

  await openAs('linxiao', '/subcontractingPages/order/order')
  // The look of the button while the list is whole, kept for comparison once a filter is in use.
  const whole = await look(button('筛选'))
  await button('筛选').tap()
  await page.getByRole('textbox', { name: '客户名称/电话' }).fill('康宁')
  await button('确定').tap()
  await expect.poll(() => look(button('筛选'))).not.toBe(whole)
})

test('on a small phone, a finger reaches the end of a long sheet', async () => {
  const { page, openAs } = app
  await page.setViewportSize({ width: 375, height: 400 })
  await openAs('kangning', goods)
  await page.getByRole('button', { name: /^领券/ }).tap()
  const last = page.getByRole('dialog', { name: '优惠券' }).getByRole('button', { name: /领取/ }).last()
  await last.waitFor()
  // The button must be out of reach at first, or the drags would prove nothing.
  expect(await isUncovered(last)).toBe(false)
  // Each poll drags by another 150 pixels, until the end of the sheet has come into view.
  const comesCloser = async () => {
    await app.drag({ x: 180, y: 280 }, { x: 180, y: 130 })
    return isUncovered(last)
  }
  await expect.poll(comesCloser).toBe(true)
})

test('on a small phone, a finger reaches the last part of a filter above its buttons, and what is chosen stands out', async () => {
  const { page } = app
  await page.setViewportSize({ width: 375, height: 400 })
  await page.goto('/pages/goods/list/list')
  const coloursOf = (part: Locator) =>
    part.evaluate((each) => [getComputedStyle(each).color, getComputedStyle(each).backgroundColor])
  // Taken before anything is chosen, to be compared at the end with the button of a narrowed list.
  const plain = await coloursOf(button('筛选'))
  await button('筛选').tap()
  const drawer = page.getByRole('dialog', { name: '筛选' })
  const choice = drawer.locator('[aria-pressed]').first()
  await choice.waitFor()
  const before = await coloursOf(choice)
  await choice.tap()
  await expect.poll(() => coloursOf(choice)).not.toEqual(before)
  // The last control in the last section is the one most likely to stay behind the buttons at the
  // foot.
  const last = drawer.locator('section').last().locator('button, input, select').last()
  expect(await isUncovered(last)).toBe(false)
  const comesCloser = async () => {
    await app.drag({ x: 200, y: 280 }, { x: 200, y: 100 })
    return isUncovered(last)
  }
  await expect.poll(comesCloser).toBe(true)
  // The confirm button has to remain visible while the end of the filter is in view, not scroll
  // away with it.
  expect(await isUncovered(button('确定'))).toBe(true)
  await button('确定').tap()
  // The list isn't whole any more.
  await expect.poll(() => coloursOf(button('筛选'))).not.toEqual(plain)
})

test('of more photos than an evaluation can have, the first ones are taken, and the customer is told', async () => {
  const { page, shop, openAs } = app
  const order = shop.state.orders.of(app.memberOf('kangning').member_id).find(canEvaluate)
  await openAs('kangning', `/otherpages/order/evaluate/evaluate?order_id=${order?.order_id}`)
  const buffer = Buffer.from('R0lGODlhAQABAAAAACwAAAAAAQABAAA=', 'base64')
  // After 4 photos there is room for 2, so of the next 3 one is left out and the warning appears.
  // The count of 6 pictures at the end shows that the other two were kept.
  for (const [count, all, warning] of [
    [4, '4/6', undefined],
    [3, '6/6', '最多上传6张图片'],
  ] as const) {
    // The wait begins before the tap and is awaited only afterwards, or the event could pass
    // unnoticed.
    const chooser = page.waitForEvent('filechooser')
    await button('添加图片').first().tap()
    const photo = { name: 'a.gif', mimeType: 'image/gif', buffer }
    await (await chooser).setFiles(Array.from({ length: count }, () => photo))
    if (warning) await app.told(warning)
    else await page.getByText(all).waitFor()
  }
  await expect.poll(() => page.getByRole('img', { name: /^评价图片/ }).count()).toBe(6)
})

test('a row of goods that is wider than the screen has arrows, which show the rest of it', async () => {
  const { page } = app
  await page.goto('/')
  const [back, on] = [button('向左滚动').first(), button('向右滚动').first()]
  await on.waitFor()
  // At the left end there is nothing to go back to. The arrow to the right was awaited first, so
  // the row has been drawn and a count of 0 means something.
  expect(await back.count()).toBe(0)
  await on.tap()
  await back.waitFor()
})

test('a wheel that is still turning counts with the value at which it stops', async () => {
  const { page, openAs } = app
  // The picker starts at the fixed time, from which the expected result follows.
  await page.clock.install({ time: '2026-03-05T09:30' })
  await openAs('linxiao', '/highseasPage/writeInfo/writeInfo')
  const time = page.getByRole('button', { name: '拜访时间' })
  await time.tap()
  // Waits until the wheels are in place.
  await button('下一步').tap({ trial: true })
  // Pulls the middle wheel, that of the months, downwards. The next tap follows at once, while the
  // wheel may still be turning.
  await app.drag({ x: 180, y: 560 }, { x: 180, y: 660 })
  await button('下一步').tap()
  await button('确定').tap()
  // The month has gone from March to January, and the day and the time are as they were.
  await expect.poll(() => time.innerText()).toBe('2026-01-05 09:30:00')
})

test('on a screen that draws its own title bar, the title can be read above the rows that scroll below it', async () => {
  const { page, openAs } = app
  await openAs('linxiao', '/subcontractingPages/businessList/businessList?level=3')
  const rows = page.getByText('注册时间')
  await rows.first().waitFor()
  // Turns a fully transparent colour into an empty string, so that an empty result means no ground
  // and anything else means a colour.
  const ground = () =>
    page
      .locator('.title-bar')
      .evaluate((bar) => getComputedStyle(bar).backgroundColor.replace(/^rgba.* 0\)$/, ''))
  // At the top there are no rows behind the title, so the bar needs no ground yet.
  expect(await ground()).toBe('')
  await rows.last().scrollIntoViewIfNeeded()
  await expect.poll(ground).not.toBe('')
  expect(await isUncovered(button('返回'))).toBe(true)
})

test('on a small phone, what searches a list or chooses a part of it stays in view', async () => {
  const { page, openAs } = app
  await page.setViewportSize({ width: 375, height: 400 })
  // The search field or the first tab, whichever comes first on the screen.
  const head = page.locator('.screen').locator('input[type=search], [role=tab]').first()
  // Moves every area that can scroll to its end and returns the longest way. Without such an area
  // `Math.max` gives -Infinity, which fails the check, so the poll tries again once the list is
  // there.
  const scrolled = () =>
    page.locator('.screen, .paged-list').evaluateAll((areas) => {
      const free = areas.filter((area) => getComputedStyle(area).overflowY === 'auto')
      for (const area of free) area.scrollTop = area.scrollHeight
      return Math.max(...free.map((area) => area.scrollTop))
    })
  for (const [username, address] of [
    ['kangning', '/otherpages/member/coupon/coupon'],
    ['kangning', '/otherpages/store_notes/note_list/note_list'],
    ['kangning', '/tosubcontract/varieties/list/list'],
    ['kangning', '/tosubcontract/huangou/list/list'],
    ['kangning', '/tosubcontract/newdiscount/list/list'],
    ['kangning', '/tosubcontract/membersalControl/menberprderlist/list?id=5'],
    ['linxiao', '/tosubcontract/customerorder/list/list'],
  ] as const) {
    await openAs(username, address)
    await head.waitFor()
    // Only after a real scroll does it mean anything that the head is still in view.
    await expect.poll(scrolled, { message: address }).toBeGreaterThan(80)
    await expect.poll(() => isUncovered(head), { message: address }).toBe(true)
  }
}, 120_000)

/** Types as an iPhone's Chinese keyboard does when no characters are chosen. */
async function typeLetters(page: Page, syllables: string[]) {
  const keyboard = await page.context().newCDPSession(page)
  // This narrow space is what the keyboard puts between the syllables. It isn't the ordinary blank
  // that a user types.
  const text = syllables.join('\u2006')
  // First the letters stand in the field as an unfinished composition with the caret at its end;
  // the insertion below then completes it.
  await keyboard.send('Input.imeSetComposition', {
    text,
    selectionStart: text.length,
    selectionEnd: text.length,
  })
  await keyboard.send('Input.insertText', { text })
}

test('letters typed with a Chinese keyboard arrive as the user sees them, and typed blanks stay', async () => {
  const { page, openAs } = app
  await page.goto('/otherpages/login/login/login')
  await button('使用账号登录').tap()
  await field('账号').tap()
  await field('账号').fill('01')
  // Puts the caret between the 0 and the 1, so the letters arrive in the middle of the text. If
  // cleaning them up sent the caret to the end, the exclamation mark would come after the 1.
  await field('账号').press('ArrowLeft')
  await typeLetters(page, ['kang', 'ning', 'tang'])
  // The caret stays behind them.
  await page.keyboard.type('!')
  expect(await field('账号').inputValue()).toBe('0kangningtang!1')

  await openAs('linxiao', '/subcontractingPages/order/order')
  await button('筛选').tap()
  await page.getByRole('textbox', { name: '客户名称/电话' }).tap()
  // Two kinds of space are in play: the narrow one between the syllables must vanish, and the
  // blank before the 2 must stay.
  await typeLetters(page, ['kang', 'ning 2'])
  // Matches only if the letters are sent without the narrow space; otherwise no request fits and
  // the wait runs out.
  const asked = page.waitForRequest((request) => Boolean(request.postData()?.includes('kangning')))
  await button('确定').tap()
  // Parsing the body decodes the blank, however it was encoded for sending.
  expect(new URLSearchParams((await asked).postData() ?? '').get('customername')).toBe('kangning 2')
})

test('a dictated search finds its goods, although the keyboard ends the text with a full stop', async () => {
  const { page, openAs } = app
  await openAs('kangning', '/otherpages/goods/search/search')
  // The keyboard is open, so that the customer can type or speak at once.
  await page.locator('input[type=search]:focus').waitFor()
  await page.getByRole('searchbox').fill('板蓝根颗粒。')
  await button('搜索').tap()
  await page.locator('.goods-card', { hasText: '板蓝根颗粒' }).first().waitFor()
})

test('once a search is sent, the keyboard leaves the results in view', async () => {
  const { page, openAs } = app
  await openAs('kangning', '/pages/order/list/list')
  await page.getByRole('searchbox').fill('丹参')
  await page.getByRole('searchbox').press('Enter')
  // On a phone the keyboard is open while a field has the focus, so no focused input means that it
  // is closed.
  await expect.poll(() => page.locator('input:focus').count()).toBe(0)
})

test('without a form to send, the enter key closes the keyboard', async () => {
  const { page, openAs } = app
  await openAs('jiren', '/tosubcontract/combinedPackage/combinedPackage')
  const quantity = field('数量').first()
  await quantity.fill('3')
  await quantity.press('Enter')
  await expect.poll(() => page.locator('input:focus').count()).toBe(0)
  // Closing the keyboard must not undo the number that was typed.
  expect(await quantity.inputValue()).toBe('3')
})

test('while the agreement isn’t ticked, the enter key closes the keyboard, which may cover the login button', async () => {
  await app.page.goto('/otherpages/login/login/login')
  // A browser doesn't submit a form by the enter key while its submit button is disabled, so the
  // field has to give up the focus in another way.
  await field('手机号').press('Enter')
  await expect.poll(() => app.page.locator('input:focus').count()).toBe(0)
})

const invoices = '/otherpages/member/invoiceList/invoiceList'
const invitation = '/otherpages/member/invite_friends/invite_friends'

/** Adds the name of the app that the browser is in. */
const nameBrowser = (name: string) =>
  app.page.addInitScript((name) => {
    // The old value is read once, before the new property hides it. The tests call this before
    // they open a page, because the script only affects documents that load afterwards.
    Object.defineProperty(navigator, 'userAgent', { value: `${navigator.userAgent} ${name}` })
  }, name)

// Each row has the mark in the browser's name, what can't be saved, the screen, and the taps that
// lead to the saving. "wv" is how Android marks a web view inside an app.
test.each([
  ['MicroMessenger/8.0', 'a document', invoices, ['下载发票PDF']],
  ['AliApp(AP/10.5)', 'a picture', invitation, ['立即邀请', '生成分享海报', '保存图片']],
  ['(Linux; Android 14; wv)', 'a document', invoices, ['下载发票PDF']],
])('the browser in %s can’t save %s, and leads to the phone’s own', async (name, _, address, taps) => {
  const { page, openAs } = app
  await nameBrowser(name)
  await openAs('kangning', address)
  for (const name of taps) await button(name).first().tap()
  await page.getByRole('dialog', { name: '点击右上角跳转到浏览器打开' }).waitFor()
})

test('on an iPhone the chat stays above the keyboard, which covers other screens, and fields aren’t zoomed in on', async () => {
  const { page, openAs } = app
  await nameBrowser('iPhone')
  await openAs('kangning', '/otherpages/chat/room/room')
  // The app rewrites this tag from screen to screen, so it is read again at each poll.
  const viewport = () => page.locator('meta[name=viewport]').getAttribute('content')
  // `resizes-content` makes the page shrink when the keyboard opens, so the foot of the chat stays
  // above it. With `resizes-visual`, expected after the way back, the keyboard lies over the page.
  // The maximum scale of 1 is what keeps fields from being zoomed in on.
  await expect.poll(viewport).toMatch(/maximum-scale=1,.*=resizes-content$/)
  await button('返回').tap()
  await expect.poll(viewport).toMatch(/maximum-scale=1,.*=resizes-visual$/)
})

test('an iPhone saves a poster through its share sheet, which leads to the album', async () => {
  const { page, openAs } = app
  await nameBrowser('iPhone')
  await page.addInitScript(() => {
    // Stands in for the share sheet and writes the type of the file into the page, where the test
    // can read it. Without any files the type would be "undefined", and the last wait would fail.
    const share = ({ files: [file] = [] }: ShareData) =>
      Promise.resolve(void document.body.append(`shared ${file?.type}`))
    Object.assign(navigator, { canShare: () => true, share })
  })
  await openAs('kangning', invitation)
  for (const name of ['立即邀请', '生成分享海报', '保存图片']) await button(name).first().tap()
  await page.getByText('shared image/').waitFor()
})

test('a photo of a visit comes from the camera, without the album', async () => {
  const { page, context, openAs } = app
  // The permission and the place are set before the screen opens, so it finds them there and no
  // prompt gets in the way.
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.27, longitude: 120.14 })
  await openAs('linxiao', '/highseasPage/writeInfo/writeInfo')
  const chooser = page.waitForEvent('filechooser')
  await button('拍摄照片').tap()
  // With this attribute a phone opens the camera that faces away from the user, instead of
  // offering stored pictures.
  expect(await (await chooser).element().getAttribute('capture')).toBe('environment')
})

// The extra entry in the accepted types is for Chrome on Android alone; in the messaging app the
// plain image type must remain. An empty name leaves the browser as it is.
test.each([
  ['Chrome on Android', '', 'image/*,android/allowCamera'],
  ['the messaging app', 'MicroMessenger/8.0', 'image/*'],
])('%s offers the camera beside the album', async (_, name, accepted) => {
  const { page, openAs } = app
  await nameBrowser(name)
  await openAs('kangning', '/otherpages/member/modify_face/modify_face')
  const chooser = page.waitForEvent('filechooser')
  await button('点击上传').tap()
  expect(await (await chooser).element().getAttribute('accept')).toBe(accepted)
})

test('on an iPhone, the messaging app loads the open screen, so that the phone’s browser opens the same one', async () => {
  const { page, openAs } = app
  const centre = '/pages/member/index/index'
  await nameBrowser('iPhone MicroMessenger/8.0')
  await openAs('kangning', centre)
  await button('发票列表').tap()
  await button('下载发票PDF').first().tap()
  // Moving between screens in the app loads no document, so the wait starts just before the tap
  // that has to cause a real load.
  const loaded = page.waitForRequest((request) => request.isNavigationRequest())
  await button('确定').tap()
  expect(new URL((await loaded).url()).pathname).toBe(invoices)
  // The reloaded screen must be ready before the way back is tried.
  await button('下载发票PDF').first().waitFor()
  // The load must leave the history intact, so one step back still reaches the customer centre.
  await page.goBack()
  await button('发票列表').waitFor()
  expect(new URL(page.url()).pathname).toBe(centre)
})
