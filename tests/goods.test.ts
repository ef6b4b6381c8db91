/*
 * Drives a shop's goods screens in a real browser through Playwright and checks both what a
 * customer reads and what the shop's state holds afterwards. The tests share one app fixture: they
 * open an address as a named member, tap and type as on a phone, then compare the screen's text,
 * the address or the cart lines. Expected values come partly from the catalogue modules, so
 * addresses, dates and SKU ids follow the data. Faults, held answers and altered answers are set
 * up just before the request they concern. Waiting is done by polling, because content arrives
 * after the screen opens.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { couponTypes, endOf } from '../shop/catalogue/offers/couponTypes.ts'
import { specialOf } from '../shop/catalogue/offers/specials.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { read, shanghaiTime, timeText, useApp } from './support/app.ts'
import { isUncovered } from './support/isUncovered.ts'
import { addShareSheet } from './support/shareSheet.ts'

/**
 * The helpers are taken from the fixture once, while page, context and shop are read inside each
 * test. Reading those at the top of the module would happen before any test has started.
 */
const app = useApp()
const { button, told, openAs, logIn, memberOf } = app

/**
 * Leads to the first SKU of the goods. The same text opens the screen and is compared with
 * addresses reached later, so it holds no host.
 */
const addressOf = (name: string) => `/pages/goods/detail/detail?sku_id=${goodsNamed(name).skus[0]?.sku_id}`
/**
 * A function rather than a constant, so that app.page is read at the moment of use and not while
 * the module loads. The same holds for the selector below.
 */
const price = () => app.page.locator('.goods-name .goods-price__main')
const selector = () => app.page.getByRole('dialog', { name: '选择规格和数量' })
/** Whether all of a picture shows, even if it is long. */
const isWhole = (picture: Locator) =>
  picture.evaluate((image) => getComputedStyle(image).objectFit === 'contain')

test('a customer chooses a specification, puts it into the cart and shares it', async () => {
  const { page, context, shop } = app
  // Without these permissions, reading the clipboard back further down would be refused by the
  // browser.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  // Recording starts before the screen opens, so that no early request is missed. The lists are
  // looked at again once another specification has been chosen.
  const offers = [app.sentTo('/bundling/lists'), app.sentTo('/membercard/recommendcard')]
  await openAs('kangning', addressOf('阿莫西林胶囊'))
  await page.getByRole('heading', { name: '阿莫西林胶囊', exact: true, level: 1 }).waitFor()
  await page.getByRole('heading', { name: '阿莫西林胶囊/盒' }).waitFor()
  await expect.poll(() => price().innerText()).toBe('￥7.02 ~ ￥7.49')

  await button('加入购物车').tap()
  // The pressed state is part of the query, so waiting for size(name, true) waits until the choice
  // has taken effect.
  const size = (name: string, pressed: boolean) => selector().getByRole('button', { name, pressed })
  await size('0.25g×24粒', true).waitFor()
  const colourOf = (name: string) =>
    selector()
      .getByRole('button', { name })
      .evaluate((value) => getComputedStyle(value).color)
  // 0.5g×20粒 is neither chosen nor sold out here, which makes its colour the plain one that the
  // other two must differ from.
  expect(await colourOf('0.25g×24粒')).not.toBe(await colourOf('0.5g×20粒'))
  // Sold out.
  expect(await colourOf('0.25g×36粒')).not.toBe(await colourOf('0.5g×20粒'))
  // A sold-out specification can still be chosen. What changes is the button that would order it,
  // which is then disabled and gives the reason.
  await size('0.25g×36粒', false).tap()
  await expect.poll(() => selector().getByRole('button', { name: '库存不足' }).isDisabled()).toBe(true)
  await size('0.5g×20粒', false).tap()
  await size('0.5g×20粒', true).waitFor()
  await selector().getByText('已选规格：0.5g×20粒').waitFor()
  await selector().getByRole('button', { name: '查看大图' }).tap()
  const large = page.getByRole('dialog', { name: '图片预览' }).locator('img')
  expect(await isWhole(selector().locator('.sku-picture img'))).toBe(true)
  // The address of the picture holds Chinese characters in encoded form, hence the decoding. A
  // missing src becomes an empty text, which lets the poll try again instead of throwing.
  await expect.poll(async () => decodeURI((await large.getAttribute('src')) ?? '')).toContain('0.5g×20粒')
  await button('关闭预览').tap()
  await expect.poll(() => read(selector())).toMatch(/^￥10.71 ~ ￥11.42￥11.90 .*库存：36 规格：0.5g×20粒/)
  // Raises the amount from 1 to 2, the number that the cart line must hold below.
  await selector().getByRole('button', { name: '增加' }).tap()
  await selector().getByRole('button', { name: '加入购物车' }).tap()
  await told('加入购物车成功')

  // The cart is read from the shop's state and not from the screen. This may happen only after the
  // success message, since the shop has answered by then.
  const [line] = shop.state.carts.linesOf(memberOf('kangning').member_id)
  expect(line).toMatchObject({ num: 2, sku: { values: ['0.5g×20粒'] } })
  await page.getByRole('button', { name: '选择 规格/0.5g×20粒' }).waitFor()
  // Turned into text because toMatchObject doesn't treat a number and its text as equal, and the
  // recorded requests hold text.
  const sku_id = String(line?.sku.sku_id)
  // Just the last request of each kind counts, as earlier ones may have asked about the
  // specification that was open first.
  await expect.poll(() => offers.map((asked) => asked.at(-1))).toMatchObject([{ sku_id }, { sku_id }])
  const picture = page.getByRole('button', { name: '查看第1张图片' }).locator('img')
  await expect.poll(async () => decodeURI((await picture.getAttribute('src')) ?? '')).toContain('0.5g×20粒')
  expect(await isWhole(picture)).toBe(true)
  // The picture from the goods' card would shine through.
  await expect.poll(() => page.locator('.goods-media__card').count()).toBe(0)
  // This specification has wholesale prices of its own.
  await expect.poll(() => price().innerText()).toBe('￥10.71 ~ ￥11.42')
  // The range in the price is made of these steps: ￥11.42 applies from 10 boxes and ￥10.71 from
  // 50, so the screen shows the lowest and the highest.
  await expect
    .poll(() => read(page.locator('.screen')))
    .toMatch(/阶梯价 ￥11.42 10盒起批 ￥10.71 50盒起批.*推广佣金 ￥0.60/)
  // A shared link leads to it, and names the customer.
  await button('分享').tap()
  await told('链接已复制')
  const link = await page.evaluate(() => navigator.clipboard.readText())
  expect(link).toContain(`/pages/goods/detail/detail?sku_id=${sku_id}&source_member=101`)
  // Until now the button copied a link. Once the page has a share sheet, the same button must hand
  // the goods to it instead.
  await addShareSheet(page)
  await button('分享').tap()
  await app.reads('分享了“阿莫西林胶囊 0.5g×20粒”')
  // The badge counts lines of the cart and not pieces: two boxes of one specification give 1.
  await button('1 购物车').tap()
  await page.waitForURL('**/pages/goods/cart/cart')
  // The cart shows this specification, and leads back to it.
  const row = page.locator('.cart-item')
  await app.reads(/^阶梯 阿莫西林胶囊 国家码 集采 ￥10.71 ~ ￥11.42￥11.90 .* 规格：0.5g×20粒 .* 2 提示/, row)
  const rowPicture = row.locator('.cart-item__picture img')
  await expect
    .poll(async () => decodeURI((await rowPicture.getAttribute('src')) ?? ''))
    .toContain('0.5g×20粒')
  expect(await isWhole(rowPicture)).toBe(true)
  await button('阿莫西林胶囊').tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${sku_id}`)
  await page.goBack()
  // A reload drops what the page held in memory. Going back afterwards must therefore rebuild the
  // goods screen from its address.
  await page.reload()
  await page.getByRole('heading', { name: '购物车' }).waitFor()
  await page.goBack()
  await page.getByRole('heading', { name: '阿莫西林胶囊/盒' }).waitFor()
  await button('1 购物车').waitFor()
})

const syrup = goodsNamed('川贝枇杷膏').goods_id
/**
 * Dates of validity and production are looked up instead of written out, so the expected texts
 * agree with the catalogue. The table below is built while the module loads, so these helpers must
 * stand before it.
 */
const factsOf = (name: string) => attributesOf(mainSku(goodsNamed(name)))
const validityOf = (name: string) => factsOf(name).attr_validity

// Each row gives the goods, pieces of text that the screen must contain, buttons with the end of
// the address they lead to, and the text of the selector. Some numbers depend on each other. For
// 川贝枇杷膏, ￥22.14 is nine tenths of ￥24.60, and the commission of ￥1.11 is 5% of ￥22.14. With a
// limit of 20 and 19 still to buy, one has been used up already. For 西洋参片, the 10% coupon turns
// ￥45.60 into ￥41.04.
test.each<[name: string, facts: string[], links: Record<string, string>, selector: string]>([
  [
    '川贝枇杷膏',
    [
      '限购20,售卖20个商品后恢复原价 距结束仅剩',
      '￥22.14￥24.60 建议零售价：￥39.90 川贝枇杷膏/瓶 清肺润燥，化痰止咳。用于咳嗽痰多、咽干声哑。',
      '医保编码：X99Y2010201 复制 医保甲类 快递 买家承担',
      `急支糖浆 ￥13.70 库存：6 规格：100ml 效期：${validityOf('急支糖浆')} 厂家：溪堤中药`,
      '杏岭药业 限时特价 推广佣金 ￥1.11',
      '领券 满300减30 满1000减120 无门槛减5',
      '促销 满减 秋冬常备药满减',
      '服务 正品保障 随货附检验报告 破损包赔',
      '批准文号： 国药准字Z99990201 规格： 150ml 生产企业： 松屿堂 贮藏： 密封，置阴凉干燥处',
      '组合套餐 秋冬感冒组合 复方感冒灵颗粒 14g×10袋 溪堤中药',
      '￥11.09 套餐2盒',
    ],
    {
      急支糖浆: addressOf('急支糖浆'),
      复方感冒灵颗粒: addressOf('复方感冒灵颗粒'),
      客服: `/otherpages/chat/room/room?sku_id=${syrup}0&type=discount&type_id=${syrup}`,
    },
    '购买数量 (限购20瓶) 提示：您还可购买19，超出部分恢复原价',
  ],
  [
    '复方丹参片',
    [
      '开通铂金采购卡，预计可省1.31元',
      '换购：以下商品 任选1种 菊花决明子茶',
      `菊花决明子茶 规格：5g×30袋 效期：${validityOf('菊花决明子茶')} 厂家：云汀本草 单次购买本商品5盒+4.90元换购1盒`,
      '单次购买本商品10盒+9.90元换购1瓶桂圆枸杞膏 200g,限购2盒',
      '慢病用药交流群',
    ],
    { 开通: '/otherpages/member/card_buy/card_buy?level_name=铂金采购卡' },
    '购买此商品可换购以下商品 任选1种 菊花决明子茶 单次购买本商品5盒+4.90元换购1盒菊花决明子茶 5g×30袋',
  ],
  [
    '西洋参片',
    [
      '黄芪片 ￥18.60 库存：1500 规格：250g 产地：甘肃陇西 单位：袋 厂家：禾岐饮片',
      '领券 满300减30 满1000减120 满200享9折 无门槛减5',
      '规格： 50g 生产企业： 芷汀饮片 产地： 吉林靖宇 贮藏',
    ],
    {
      客服: `/otherpages/chat/room/room?sku_id=${mainSku(goodsNamed('西洋参片')).sku_id}&type=bargain&type_id=4`,
    },
    `￥45.60 惠后约￥41.04 建议零售价：￥72.90 库存：36 产地：吉林靖宇 生产日期：${factsOf('西洋参片').attr_production_date} 厂家：芷汀饮片`,
  ],
  [
    // The customer has bought as many as there are at the special price.
    '藿香正气口服液',
    // There is no price after coupons above it.
    ['1/3 已参加优惠活动 距结束仅剩', '￥9.90 建议零售价：￥15.90 藿香正气口服液/盒'],
    {},
    '规格 10ml×5支 10ml×10支 购买数量 加入购物车',
  ],
  [
    // There is always a flash sale of these.
    '维生素C片',
    ['￥4.06￥5.80 建议零售价：￥9.90 维生素C片/瓶', '促销 满减 营养保健满额有礼'],
    {},
    '购买数量 (10瓶起售，限购50瓶) 提示：您还可购买40，超出部分恢复原价',
  ],
  [
    '护腰带',
    [
      '1/3 ￥58.00 建议零售价：￥92.90 护腰带/条 用于家庭康复、热敷和行动辅助。 快递 买家承担 开通',
      '厂家：朗汐医疗 砍价 推广佣金 ￥2.90 选择 尺码/M码 领券',
      '促销 满减 器械满额包邮 服务 正品保障 随货附检验报告 破损包赔 商品属性 规格： M码 生产企业： 拓澜医疗 ' +
        '贮藏： 密封，置阴凉干燥处 评价(8) 查看全部',
    ],
    { 砍价: '/promotionpages/bargain/detail/detail?bargain_id=2', 首页: '/pages/index/index/index' },
    '￥58.00 建议零售价：￥92.90 库存：128 规格：M码',
  ],
])('the screen of %s says what is offered with it, and leads there', async (name, facts, links, selected) => {
  const { page, shop } = app
  await openAs('kangning', addressOf(name))
  // Each fact is polled for by itself, so a part of the screen that arrives late doesn't fail the
  // others, and their order on the screen doesn't matter.
  for (const fact of facts) await expect.poll(() => read(page.locator('.screen'))).toContain(fact)
  // Only other goods are recommended.
  const recommended = page.locator('.goods-recommend .goods-card__name')
  // count() doesn't wait. Without a first card on the screen, the check for zero would pass on a
  // list that hasn't loaded yet.
  await recommended.first().waitFor()
  expect(await recommended.filter({ hasText: name }).count()).toBe(0)
  await app.seesPictures()
  // Long pictures of goods show as a whole. Only those of the evaluations are cropped.
  const fits = await page
    .locator('.screen .shop-picture:not(.picture-strip *)')
    .evaluateAll((pictures) => pictures.map((picture) => getComputedStyle(picture).objectFit))
  // The set reduces the values to the different ones. An empty screen would give an empty list and
  // fail, so this also proves that there are pictures.
  expect([...new Set(fits)]).toEqual(['contain'])
  // The goods just opened must come first among those the member has viewed. toBe compares
  // identity, so the entry has to hold the catalogue's own SKU object.
  await expect
    .poll(() => shop.state.remembered.viewedBy(memberOf('kangning').member_id)[0]?.sku)
    .toBe(mainSku(goodsNamed(name)))
  // The bar stays in view below the long description, and leaves the last goods uncovered.
  const bar = await button('购物车').boundingBox()
  expect(bar?.y).toBeLessThan(740)
  // Scrolls to the end anew on every poll, because content that loads in the meantime makes the
  // screen longer. The result is relative to the viewport, like the box of the bar it is compared
  // with.
  const end = () =>
    page.locator('.goods-recommend').evaluate((part) => {
      const screen = part.closest('.screen')
      screen?.scrollTo(0, screen.scrollHeight)
      return part.getBoundingClientRect().bottom
    })
  await expect.poll(end).toBeLessThan(bar?.y ?? 0)
  for (const [label, address] of Object.entries(links)) {
    // The name is matched at its start, since such a button may also contain further text, such as
    // the price of the goods it leads to.
    await page
      .getByRole('button', { name: new RegExp(`^${label}`) })
      .first()
      .tap()
    // Addresses in the table are written with plain Chinese characters, for example
    // level_name=铂金采购卡, while the browser reports them encoded.
    await page.waitForURL((url) => decodeURI(url.href).endsWith(address))
    // Each link starts from the goods screen again, and the selector is opened from there after
    // the last one.
    await page.goBack()
  }
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  await page.locator('.screen').getByRole('button', { name: '加入购物车', exact: true }).last().tap()
  await app.reads(selected, selector())
  await app.seesPictures(selector())
})

test('goods that are only sold with others bring them into the cart, as many as the selector says', async () => {
  const { page, shop } = app
  await openAs('kangning', addressOf('鼻炎康片'))
  await button('当前为副商品,点击前往主商品购买!').tap()
  await page.waitForURL(`**${addressOf('布地奈德鼻喷雾剂')}`)
  await expect.poll(() => read(page.locator('.screen'))).toContain('买2 需购买以下商品 鼻炎康片x1')
  // The poll before this has seen the loaded screen, so a count of zero means that there is no
  // choice and not that it is still to come.
  expect(await page.getByRole('button', { name: /^选择/ }).count()).toBe(0)
  await button('当前为主商品,点击加入购物车').tap()
  const quantity = selector().getByLabel('购买数量')
  expect(await quantity.inputValue()).toBe('2')
  // Two of the main goods require one of the others. Five contain two whole pairs, so the rule
  // must say x2, and the cart receives lines of 5 and 2.
  await quantity.fill('5')
  await quantity.blur()
  await app.reads('活动规则：购买布地奈德鼻喷雾剂2瓶须购买以下商品 鼻炎康片x2', selector())
  await app.seesPictures()
  await selector().getByRole('button', { name: '加入购物车' }).tap()
  await told('加入购物车成功')
  expect(shop.state.carts.linesOf(memberOf('kangning').member_id)).toMatchObject([{ num: 5 }, { num: 2 }])
})

test('a customer receives a coupon on the goods screen, and reads all about the goods', async () => {
  const { page, context, shop } = app
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const goods = goodsNamed('布洛芬缓释胶囊')
  // An anonymous evaluation with every part filled in: two pictures, a reply, an addition that has
  // passed its audit, and a reply to that. The name has to appear as 康***房, its first and last
  // characters around three stars.
  const review = {
    member_headimg: '',
    member_name: '康宁大药房',
    is_anonymous: 1,
    create_time: shanghaiTime('2026-03-05T23:07:09'),
    scores: 4,
    content: '效期新',
    images: 'upload/a.jpg,upload/b.jpg',
    explain_first: '感谢支持',
    again_content: '又补了货',
    again_is_audit: 1,
    again_images: 'upload/c.jpg',
    again_explain: '欢迎再来',
  }
  // Empties the shop's own list in place, so that the two evaluations added next are the only ones
  // and the counts below are exact.
  shop.state.reviews.of(goods).splice(0)
  shop.state.reviews.add(goods, review)
  // The spread keeps the text of the addition, but again_is_audit is 0, so that text must not
  // appear. This author isn't anonymous and is shown with the full name, and the empty reply
  // leaves no line for the shop's answer.
  shop.state.reviews.add(goods, {
    ...review,
    is_anonymous: 0,
    scores: 2,
    content: '封口松了',
    images: '',
    explain_first: '',
    again_is_audit: 0,
  })
  // Customers can't evaluate goods at the moment, but read what others wrote.
  await page.route('**/api/goodsevaluate/config*', (route) =>
    route.fulfill({ json: { code: 0, data: { evaluate_show: 1, evaluate_status: 0 } } }),
  )
  await openAs('kangning', addressOf(goods.name))
  await page.getByRole('button', { name: /^领券/ }).tap()
  const coupon = page.getByRole('article').filter({ hasText: '新客无门槛券' })
  await expect.poll(() => read(coupon)).toBe('￥5 无门槛 新客无门槛券 领取 领取之日起30天内有效')
  const [general] = couponTypes
  // The end is worked out for the present moment, in seconds, as the coupon's validity is shown as
  // a date.
  const lastMoment = timeText(general && endOf(general, Date.now() / 1000))
  await expect
    .poll(() => read(page.getByRole('article').filter({ hasText: '全场满减券' })))
    .toBe(`￥30 满300.00可用 全场满减券 领取 有效期：${lastMoment}`)
  // Received before.
  expect(await button('已领取 感冒用药券').isDisabled()).toBe(true)
  // The fault applies once, so the second tap succeeds. As no message is given, the customer reads
  // the general one.
  shop.state.faults.set('/coupon/api/coupon/receive', { kind: 'refuse', times: 1 })
  await button('领取 新客无门槛券').tap()
  await told('系统繁忙')
  await button('领取 新客无门槛券').tap()
  await told('领取成功')
  await expect.poll(() => button('已领取 新客无门槛券').isDisabled()).toBe(true)
  // Receiving one coupon must leave the others as they were.
  expect(await button('领取 全场满减券').isEnabled()).toBe(true)
  await button('确定').tap()
  for (const [name, text] of [
    ['促销', '满减 满100.00元减10.00元；满300.00元减40.00元 包邮 满300.00元包邮'],
    ['服务', '正品保障 所有商品均由持证企业供货，可追溯来源。 随货附检验报告 每批药品附同批号检验报告书。'],
  ] as const) {
    await page.getByRole('button', { name: new RegExp(`^${name}`) }).tap()
    await app.reads(text, page.getByRole('dialog'))
    await button('确定').tap()
  }

  // Without a special offer the end would be 0, which is far from the present time and fails the
  // comparison below.
  const end = specialOf(goods, Date.now() / 1000)?.end ?? 0
  // Reads the countdown as seconds. The numbers are reversed so that the smallest unit comes first
  // and larger ones that aren't shown count as 0. For example, 2, 3 and 4 become 4 seconds, 3
  // minutes and 2 hours, which is 7384.
  const left = async () => {
    const [seconds = 0, minutes = 0, hours = 0, days = 0] = (
      (await read(page.getByRole('timer'))).match(/\d+/g) ?? []
    )
      .map(Number)
      .reverse()
    return ((days * 24 + hours) * 60 + minutes) * 60 + seconds
  }
  // Some time passes between reading the clock and reading the timer, so a difference of less than
  // 5 seconds is accepted.
  await expect.poll(async () => Math.abs(end - Date.now() / 1000 - (await left()))).toBeLessThan(5)
  await page.getByText('最大优惠价￥14.36').waitFor()
  await button('复制').tap()
  await told('内容已复制')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(`X99Y${goods.goods_id}`)
  await page.getByText('封口松了').waitFor()
  await page.getByRole('button', { name: '图片1' }).tap()
  await page.getByRole('dialog', { name: '图片预览，第1张，共2张' }).waitFor()
  await button('关闭预览').tap()
  await page.locator('.goods-description img').last().tap()
  await page.getByRole('dialog', { name: '图片预览，第2张，共2张' }).waitFor()
  await button('关闭预览').tap()
  await page.locator('.community-card').getByRole('button', { name: '添加' }).tap()
  await expect.poll(() => page.getByAltText('社群二维码').getAttribute('src')).toContain('/qrcode/')
  await button('关闭').tap()
  const isShown = (name: string) => page.getByRole('button', { name, exact: true, pressed: true }).waitFor()
  await isShown('商品详情')
  await button('售后保障').tap()
  await isShown('售后保障')
  await page.getByText('除质量问题外，售出后不予退换').waitFor()
  await button('商品详情').tap()
  await page.getByText('图片仅供参考，请以收到的实物为准').waitFor()
  await page.getByRole('button', { name: '评价(2) 查看全部' }).tap()
  await page.getByRole('tab', { name: '全部(2)' }).waitFor()
  const reviews = page.getByRole('article')
  const good =
    '康***房 2026-03-05 23:07:09 ★★★★★ 效期新 商家回复：感谢支持 追加评价 又补了货 商家回复：欢迎再来'
  // The lines of an article are joined by single spaces, which allows a comparison with one line
  // of text.
  const texts = async () => (await reviews.allInnerTexts()).map((text) => text.replace(/\s+/g, ' '))
  // Both evaluations have the same time, and the one added last stands first. The five stars are
  // part of the text whatever the score, so the score itself is checked by the name of the image
  // further down.
  await expect.poll(texts).toEqual(['康宁大药房 2026-03-05 23:07:09 ★★★★★ 封口松了', good])
  // Four stars count as good and two don't, which leaves one of the two evaluations.
  await page.getByRole('tab', { name: '好评(1)' }).tap()
  await expect.poll(texts).toEqual([good])
  await reviews.getByRole('img', { name: '4星' }).waitFor()
  // Both the evaluation and what was added later have pictures.
  expect(await reviews.getByRole('button', { name: '图片1' }).count()).toBe(2)
  await button('图片2').tap()
  // The viewer counts the two pictures of the evaluation itself. The third one belongs to the
  // addition and isn't mixed in.
  await page.getByRole('dialog', { name: '图片预览，第2张，共2张' }).waitFor()
})

test('a customer who scrolls on reads all evaluations, or all good ones', async () => {
  const { page, shop } = app
  const goods = goodsNamed('布洛芬缓释胶囊')
  const reviews = shop.state.reviews.of(goods)
  await openAs('kangning', `/otherpages/goods/evaluate/evaluate?goods_id=${goods.goods_id}`)
  const rows = page.getByRole('article')
  // Bringing the last row into view makes the screen load more rows. Polling repeats this until
  // the number stops at the expected one, however many loads that takes.
  const countAll = async () => {
    await rows.last().scrollIntoViewIfNeeded()
    return rows.count()
  }
  await expect.poll(countAll).toBe(reviews.length)
  // The limit of 4 has to agree with what the screen files under 好评.
  const good = reviews.filter(({ scores }) => scores >= 4).length
  await page.getByRole('tab', { name: `好评(${good})` }).tap()
  await expect.poll(countAll).toBe(good)
})

test('a video shows before the pictures and stops for them, and a coupon names the most that it saves', async () => {
  const { page } = app
  await openAs('kangning', addressOf('西洋参片'))
  const video = page.locator('video')
  const first = page.getByRole('button', { name: '查看第1张图片' })
  await video.waitFor()
  expect(await first.isVisible()).toBe(false)
  // Browsers may refuse to play a film with sound without a tap, so it is muted. It loops because
  // a film that reaches its end is paused by itself, and the check below would then prove nothing.
  await video.evaluate(async (film: HTMLVideoElement) => {
    film.muted = true
    film.loop = true
    await film.play()
  })
  await button('图片').tap()
  await page.getByRole('button', { name: '图片', exact: true, pressed: true }).waitFor()
  await page.getByText('1/3', { exact: true }).waitFor()
  await first.waitFor()
  expect(await video.isVisible()).toBe(false)
  expect(await video.evaluate((film: HTMLVideoElement) => film.paused)).toBe(true)
  // Looks at the counter before each drag, so a picture that is already there isn't dragged away,
  // and a drag that had no effect is repeated. All drags go to the left. Asking for 1 after 3
  // therefore relies on the pictures starting again after the last one.
  const turnTo = async (place: number) => {
    const count = page.getByText(`${place}/3`, { exact: true })
    await expect
      .poll(async () => {
        if (await count.isVisible()) return true
        await app.drag({ x: 320, y: 250 }, { x: 60, y: 250 })
        return count.isVisible()
      })
      .toBe(true)
  }
  /** Waits until the picture that the counter names is in view, and can be opened. */
  const countsRight = () =>
    expect
      .poll(async () => {
        // Takes the first character of the counter, such as 2 from 2/3. This works as long as
        // there are fewer than ten pictures.
        const [place] = await page.locator('.goods-media__count').innerText()
        return isUncovered(button(`查看第${place}张图片`))
      })
      .toBe(true)
  await turnTo(2)
  await countsRight()
  await button('查看第2张图片').tap()
  await page.getByRole('dialog', { name: '图片预览，第2张，共3张' }).waitFor()
  await button('关闭预览').tap()
  await turnTo(3)
  await turnTo(1)
  await page.getByRole('button', { name: /^购物车/ }).tap()
  await page.waitForURL('**/goods/cart/cart')
  await page.goBack()
  // After the way back from the cart, the counter and the picture in view must still agree.
  await countsRight()
  await button('视频').tap()
  await video.waitFor()

  await page.getByRole('button', { name: /^领券/ }).tap()
  const coupon = page.getByRole('article').filter({ hasText: '饮片折扣券' })
  // The pattern is anchored at both ends, so the coupon may say nothing beyond this.
  await app.reads(/^9折 满200.00可用 饮片折扣券 已领取 最多可抵￥50.00 领取之日起7天内有效$/, coupon)
})

test('a shop can keep its evaluations and what it does after the sale to itself', async () => {
  const { page } = app
  // The text for after the sale is filled in although is_display is 0. So it is the setting that
  // hides the tab, and not a lack of content.
  for (const [path, data] of Object.entries({
    'goodsevaluate/config': { evaluate_show: 0, evaluate_status: 1 },
    'goods/aftersale': { is_display: 0, content: '<p>七天内可退</p>' },
  })) {
    await page.route(`**/api/${path}*`, (route) => route.fulfill({ json: { code: 0, data } }))
  }
  // Listens from before the screen opens. A shop that hides its evaluations must not even be asked
  // for them.
  const evaluations = app.sentTo('/api/goodsevaluate/firstinfo')
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await button('商品详情').waitFor()
  // The next checks are for things that are absent. They mean something only once all answers have
  // arrived.
  await page.waitForLoadState('networkidle')
  expect(await button('售后保障').count()).toBe(0)
  expect(await page.getByText(/^评价\(/).count()).toBe(0)
  expect(evaluations).toEqual([])
})

test('a service is bought at once, and nothing is said about its delivery', async () => {
  const { page } = app
  // Nothing is related to it, and the shop promises nothing about it.
  await app.changeAnswer('/api/goodssku/detail', ({ data }) => {
    // The answer is changed in place and before the screen opens, so the first load already shows
    // it.
    data.goods_relation = []
    data.goods_sku_detail.goods_service = []
  })
  await openAs('kangning', addressOf('门店陈列指导'))
  await app.reads(
    '1/3 ￥299.00 建议零售价：￥478.90 门店陈列指导/份 购买后由服务顾问在一个工作日内联系您。 ' +
      '开通铂金采购卡，预计可省14.95元 立即开通 推广佣金 ￥14.95 领券 满300减30 满1000减120',
    page.locator('.screen'),
  )
  await app.reads(
    ' 商品属性 规格： 单店 生产企业： 岐序学堂 评价(0) 暂无评价 商品详情 售后保障 商品说明 ',
    page.locator('.screen'),
  )
  // 快递 may be followed by more text, whereas 服务 has to be the whole text. Other texts that merely
  // begin with 服务 are thus left alone.
  expect(await page.getByText(/^(快递|服务$)/).count()).toBe(0)
  await button('立即购买').tap()
  await selector().getByRole('button', { name: '立即购买' }).tap()
  // Buying at once leads from the selector straight to the checkout, without a stop at the cart.
  await page.waitForURL('**/copyPage/order/payment/payment')
  await page.getByText('共1件').waitFor()
})

test('the attributes of goods in a promotion open in full', async () => {
  await openAs('kangning', '/promotionpages/pintuan/detail/detail?pintuan_id=2')
  await app.page.getByRole('button', { name: /^属性/ }).tap()
  await app.reads(
    '商品属性 批准文号 国药准字Z99990201 规格 150ml 生产企业 松屿堂 贮藏 密封，置阴凉干燥处',
    app.page.getByRole('dialog'),
  )
})

test.each([
  ['closes', /^选择 规格/],
  ['confirms', /^加入购物车$/],
])('the second tap of a double tap never %s the selector that the first one opened', async (_, name) => {
  // The first value of a row serves just the title. The second names the button under test: the
  // row for the specification lies where a second tap could close the selector, and the cart
  // button where it could confirm.
  const { page, shop } = app
  await openAs('kangning', addressOf('川贝枇杷膏'))
  // Taps inside the browser: a busy machine might delay the second tap until the selector takes taps.
  await page.getByRole('button', { name }).evaluate(async (element) => {
    // To a place above the selector.
    element.scrollIntoView()
    // The place is measured once, before the first tap. Both taps go there, as those of a finger
    // would, even when something else has covered the button by then.
    const { x, y, width, height } = element.getBoundingClientRect()
    // The pauses come after the taps: 300 ms lie between the first and the second, and none is
    // needed after the second.
    for (const pause of [300, 0]) {
      // Looks up what is on top at the moment of each tap. For the second one that may be part of
      // the selector or what surrounds it.
      const tapped = document.elementFromPoint(x + width / 2, y + height / 2)
      tapped?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      await new Promise((resolve) => setTimeout(resolve, pause))
    }
  })
  // These two buttons can be tapped only if the selector is still open, and the empty cart then
  // shows that nothing was confirmed.
  await button('增加').tap()
  await button('关闭').tap()
  expect(shop.state.carts.linesOf(memberOf('kangning').member_id)).toEqual([])
})

test('a visitor who logs in on a shared goods screen comes back to it, and sees the price', async () => {
  const { page } = app
  const address = addressOf('川贝枇杷膏')
  // Each list is a way to something that requires a login, tapped in order. Every round starts
  // from the shared link again, as the one before ended on the login screen.
  for (const taps of [[/^客服/], [/^选择/, /^立即购买/], [/^领券/, /^领取 新客/], [/^加入购物车/]]) {
    await page.goto(`${address}&source_member=102`)
    await expect.poll(() => price().innerText()).toBe('￥登录可见')
    expect(await page.getByText(/^医保编码/).count()).toBe(0)
    await app.reads(/^1\/3 --请登录后查看活动详情 .* 急支糖浆 ￥登录可见/, page.locator('.screen'))
    for (const name of taps) await page.getByRole('button', { name }).first().tap()
    await button('立即登录').tap()
    // The way back is the address without source_member. Who shared the link is kept in the
    // browser's storage instead, which is checked after the login.
    await page.waitForURL((url) => decodeURIComponent(url.searchParams.get('back') ?? '') === address)
  }
  // The login screen still open from the last round is used here, so its way back is the one that
  // gets followed.
  await logIn('kangning')
  await expect.poll(() => price().innerText()).toBe('￥22.14')
  expect(page.url()).toContain(address)
  expect(await page.evaluate(() => localStorage.getItem('source_member'))).toBe('"102"')
  // The recommended goods have their prices, too.
  await app.reads(/维生素C片 .*￥\d/, page.locator('.goods-recommend'))
})

test('a customer without approval reads why the goods can’t be bought', async () => {
  const { page } = app
  await openAs('xinyuan', addressOf('川贝枇杷膏'))
  await button('立即上传').waitFor()
  await button('暂不上传').tap()
  await expect.poll(() => price().innerText()).toBe('￥资质认证后可见')
  await expect.poll(() => button('资质认证后可见').isDisabled()).toBe(true)
  // The specifications can be looked at, but not ordered.
  await page.getByRole('button', { name: /^选择/ }).tap()
  // Unlike the button on the screen, the one in the selector takes the tap and answers with the
  // reason.
  await button('立即购买').tap()
  await told('资质认证后可见')
  await app.reads(/^￥资质认证后可见 库存：128 规格：150ml/, selector())
  expect(await selector().getByText('提示').count()).toBe(0)
})

test('goods opened from a card show at once what the card has shown', async () => {
  const { page, shop } = app
  await openAs('kangning', addressOf('折叠轮椅'))
  await button('该商品已下架').waitFor()
  await page.getByText('快递 包邮').waitFor()
  const card = page.locator('.goods-recommend .goods-card__name').first()
  await card.scrollIntoViewIfNeeded()
  const name = await card.innerText()
  // The first price belongs to the same card as the name above. Both are read before the tap,
  // since the card is gone afterwards.
  const cardPrice = await page.locator('.goods-recommend .goods-price__main').first().innerText()
  // From here on the details of goods get no answer, so whatever the next screen shows must come
  // from the card. Set any earlier, it would have stopped the first screen from loading.
  shop.state.faults.set('/api/goodssku/detail', { kind: 'silent' })
  await card.tap()
  await page.getByRole('heading', { name: `${name}/` }).waitFor()
  // No polling here: the price has to be there together with the heading.
  expect(await price().innerText()).toBe(cardPrice)
  await page.getByRole('button', { name: '查看第1张图片' }).waitFor()
})

test('even on a short phone, a customer can choose both the size and the amount, and read all that is offered', async () => {
  const { page, shop } = app
  // Set before the screen opens, so that its layout is made for the small height from the start.
  await page.setViewportSize({ width: 375, height: 553 })
  await openAs('kangning', addressOf('医用丁腈检查手套'))
  await button('加入购物车').tap()
  // Names are otherwise matched by parts, and a short one such as L码 would also match any longer
  // name that contains it.
  const choice = (name: string) => selector().getByRole('button', { name, exact: true })
  await choice('L码').tap()
  await choice('200只').tap()
  await selector().getByText('已选规格：L码/200只').waitFor()
  // The wheel scrolls whatever lies under the pointer, so the pointer is first moved onto the
  // selector.
  await page.mouse.move(180, 400)
  await page.mouse.wheel(0, 500)
  await expect.poll(() => isUncovered(selector().getByText('换购1盒热敷贴').last())).toBe(true)
  await choice('加入购物车').tap()
  await told('加入购物车成功')
  const lines = shop.state.carts.linesOf(memberOf('kangning').member_id)
  // The amount wasn't touched, so 2 is the number with which the selector started.
  expect(lines).toMatchObject([{ num: 2, sku: { values: ['L码', '200只'] } }])
})

test('when a discount ends, the customer sees the usual price at once', async () => {
  const { page } = app
  // The clock has to be replaced before the page loads, or its countdown would run on real time.
  await page.clock.install()
  // The function below reads this for every answer, so a later change applies to the next load.
  let left = 600
  await app.changeAnswer('/api/goodssku/detail', ({ data, timestamp }) => {
    data.goods_sku_detail.end_time = timestamp + left
  })
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await expect.poll(() => price().innerText()).toBe('￥22.14')
  // Set before time moves on, because the screen asks again when the countdown ends and must then
  // learn that the discount is over.
  left = 0
  // 600,000 ms are exactly the 600 seconds that the first answer had left.
  await page.clock.fastForward(600_000)
  await expect.poll(() => price().innerText()).toBe('￥24.60')
  await expect.poll(() => page.getByText('距结束仅剩').count()).toBe(0)
})

test('goods in a presale open on its own screen, from which the way back leads to the list', async () => {
  const { page } = app
  const name = '春季新采菊花'
  await openAs('kangning', `/pages/goods/list/list?keyword=${name}`)
  await button(name).tap()
  const { goods_id } = goodsNamed(name)
  const { sku_id } = mainSku(goodsNamed(name))
  await page.waitForURL(`**/promotionpages/presale/detail/detail?id=${goods_id}&sku_id=${sku_id}`)
  await button('立即预定').waitFor()
  // One step back must reach the list. If the ordinary goods screen had stayed in the history, it
  // would come in between.
  await page.goBack()
  await page.waitForURL('**/pages/goods/list/list?**')
})

test('a package is put into the cart, unless the shop refuses it', async () => {
  const { page, shop } = app
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await page.getByRole('button', { name: /^组合套餐/ }).tap()
  const sheet = page.getByRole('dialog', { name: '组合套餐' })
  const add = sheet.getByRole('button', { name: '加入购物车' })
  // The two amounts add up to ￥61.60, the price of the goods bought separately.
  await expect.poll(() => read(sheet)).toContain('套餐价:￥54.21 立省￥7.39')
  shop.state.faults.set('/api/cart/editbundling', { kind: 'refuse', message: '套餐已售罄', times: 1 })
  await add.tap()
  await told('套餐已售罄')
  // The refusal was for one request, so this attempt goes through, now with two packages.
  await sheet.getByRole('button', { name: '增加' }).tap()
  await add.tap()
  await told('加入购物车成功')
  // Asks the shop's state anew at each call, as the number is compared several times while it
  // grows.
  const sets = () => shop.state.carts.setsOf(memberOf('kangning').member_id)
  expect(sets()).toMatchObject([{ num: 2 }])

  // A number that had to be corrected must be seen first.
  await sheet.getByLabel('数量').fill('')
  // Typed key by key, as a customer would do it, and not set in one go. The large number stays in
  // the field until the button is tapped.
  await sheet.getByLabel('数量').pressSequentially('99999')
  await expect.poll(() => sheet.getByLabel('数量').inputValue()).toBe('99999')
  await add.tap()
  await told('库存不足')
  // Still 2, so the tap only corrected the number and didn't order the corrected amount.
  expect(sets()).toMatchObject([{ num: 2 }])
  await sheet.getByLabel('数量').fill('1')
  await add.tap()
  await told('加入购物车成功')
  // The one package is added to the two from before.
  expect(sets()).toMatchObject([{ num: 3 }])
  await sheet.getByRole('button', { name: '秋冬感冒组合' }).tap()
  await page.waitForURL('**/promotionpages/combo/detail/detail?bl_id=2')
})

test('if the shop refuses to show goods, the customer reads why, and "重试" loads them', async () => {
  const { page, shop } = app
  // Refused once, so that the retry finds the shop working again.
  shop.state.faults.set('/api/goodssku/detail', { kind: 'refuse', message: '系统维护中', times: 1 })
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await page.getByText('系统维护中').waitFor()
  await button('重试').tap()
  await page.getByRole('heading', { name: '川贝枇杷膏/瓶' }).waitFor()

  // What is shown stays when a later load is refused.
  await page.getByRole('button', { name: /^评价/ }).tap()
  await expect.poll(() => page.url()).toContain('evaluate')
  // Without times the refusal isn't limited to one request, so a repeated load can't hide the
  // effect.
  shop.state.faults.set('/api/goodssku/detail', { kind: 'refuse', message: '系统维护中' })
  // The wait begins before going back and is awaited later. Started afterwards, it could miss a
  // quick answer.
  const reload = page.waitForResponse('**/api/goodssku/detail')
  await page.goBack()
  await (await reload).finished()
  // Nothing on the screen should change, so there is nothing to wait for. The short pause gives a
  // wrong change the time to appear.
  await page.waitForTimeout(200)
  await page.getByRole('heading', { name: '川贝枇杷膏/瓶' }).waitFor()

  // Goods that are gone don't stay.
  shop.state.faults.set('/api/goodssku/detail', { kind: 'refuse', message: '商品已下架' })
  // Stands for a customer who returns to the app, which makes the screen load the goods again.
  // This refusal says that they are off sale, and so it must replace what is shown.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByText('商品已下架').waitFor()
  await expect.poll(() => button('加入购物车').count()).toBe(0)
})

test('goods are added to those that a card is still putting into the cart', async () => {
  const { page, shop } = app
  await openAs('jiren', '/pages/goods/category/category')
  const card = page.locator('.quick-card').first()
  // The card's request stays unanswered until the release further down, so the goods screen is
  // used while the card isn't finished.
  const adding = await app.holdAnswer('/api/cart/add')
  for (const num of ['1', '2']) {
    await card.getByRole('button', { name: /^增加/ }).tap()
    // The card shows the new number before the shop has answered.
    await card.getByText(num, { exact: true }).waitFor()
  }
  await card.getByRole('heading').tap()
  await button('加入购物车').last().tap()
  await selector().getByLabel('购买数量').fill('3')
  await selector().getByRole('button', { name: '加入购物车' }).tap()
  adding.release()
  // Two from the card and three from the selector make 5. A lost or overwritten request would
  // leave a smaller number.
  await expect.poll(() => shop.state.carts.linesOf(memberOf('jiren').member_id)).toMatchObject([{ num: 5 }])
})

test('an impossible quantity is corrected before anything is sent', async () => {
  const { shop } = app
  await openAs('kangning', addressOf('川贝枇杷膏'))
  await button('加入购物车').tap()
  const add = selector().getByRole('button', { name: '加入购物车' })
  // Each row holds what is typed, the reason given and the number put in its place. Too little
  // becomes 1, more than the stock of 128 becomes the whole stock, and a fraction is cut, so 2.5
  // becomes 2. The comma in 1,000 separates thousands.
  for (const [typed, reason, corrected] of [
    ['0', '购买数量不能小于等于0', '1'],
    ['-3', '购买数量不能小于等于0', '1'],
    ['1,000', '库存不足', '128'],
    ['2.5', '购买数量须为整数', '2'],
  ] as const) {
    await selector().getByLabel('购买数量').fill(typed)
    await add.tap()
    await told(reason)
    await expect.poll(() => selector().getByLabel('购买数量').inputValue()).toBe(corrected)
  }
  expect(shop.state.carts.linesOf(memberOf('kangning').member_id)).toEqual([])
  // The same button now sends the 2 that the last correction left in the field.
  await add.tap()
  await told('加入购物车成功')
  expect(shop.state.carts.linesOf(memberOf('kangning').member_id)).toMatchObject([{ num: 2 }])

  // Others buy most of the goods meanwhile. After the refusal, the screen knows the new stock.
  await button('加入购物车').tap()
  // Of 128 pieces, 120 go to another member and 8 remain. The two in this customer's cart don't
  // reduce the stock.
  shop.state.stock.sell(mainSku(goodsNamed('川贝枇杷膏')), 120, memberOf('jiren').member_id)
  // Ten is less than the 128 that the screen still knows, so the amount isn't corrected beforehand
  // and the shop itself has to refuse it.
  await selector().getByLabel('购买数量').fill('10')
  await add.tap()
  await told('库存不足')
  await button('加入购物车').tap()
  await app.reads('库存：8 规格：150ml', selector())
})

test('a typed quantity stays when the selector is opened by the other button, and reaches the checkout', async () => {
  const { page } = app
  // The customer has picked up an earlier order.
  await page.addInitScript(() => localStorage.setItem('delivery', '{"title":"","name":"store"}'))
  await openAs('kangning', addressOf('铝碳酸镁咀嚼片'))
  await button('加入购物车').tap()
  const quantity = selector().getByLabel('购买数量')
  // The discount is for two or more.
  await expect.poll(() => read(selector())).toContain('购买数量 (2盒起售，限购30盒)')
  expect(await quantity.inputValue()).toBe('2')
  // Seven more than the limit of 30. The hint splits the amount into 30 at the special price of
  // ￥15.84 and 7 at the usual ￥19.80.
  await quantity.fill('37')
  await quantity.blur()
  await expect
    .poll(() => read(selector()))
    .toContain('提示：您已超过限购数量30，超出部分恢复原价 原价：￥19.80 x 7 特价：￥15.84 x 30')
  await button('关闭').tap()
  // The selector has to be gone before the other button is tapped, so that the next one is really
  // opened anew.
  await selector().waitFor({ state: 'hidden' })
  await page.getByRole('button', { name: /^选择/ }).tap()
  await selector().getByRole('button', { name: '立即购买' }).waitFor()
  expect(await quantity.inputValue()).toBe('37')
  await selector().getByRole('button', { name: '立即购买' }).tap()
  await page.waitForURL('**/copyPage/order/payment/payment')
  await page.getByText('铝碳酸镁咀嚼片').first().waitFor()
  await page.getByText('共37件').waitFor()
  await page.getByRole('button', { name: '快递配送', pressed: true }).waitFor()
  // A customer who comes back mustn't order again by a tap too many.
  await page.goBack()
  await page.getByRole('heading', { name: '铝碳酸镁咀嚼片/盒' }).waitFor()
  // The heading has been waited for first, so the goods screen is back when the selector is found
  // closed.
  await expect.poll(() => selector().isVisible()).toBe(false)
})
