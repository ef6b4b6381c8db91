/*
 * Checks promotion goods screens in a browser page, up to the data they leave in localStorage for
 * a checkout. A test opens a goods screen, reads its terms, chooses size and quantity in the
 * selector dialog, and follows the page to the next screen, where `seed` reads what was stored.
 * Expected ids, groups and some prices come from the shop's own catalogue and offers, so they
 * follow changes there, while the texts are written out. Tests about groups and bargains also look
 * into `shop.state` to find the group or the launch that the page should use.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { openGroups } from '../shop/promotions/groups/groups.ts'
import { pinfans } from '../shop/promotions/pinfan/offers.ts'
import { pintuans } from '../shop/promotions/pintuan/offers.ts'
import { formatCents } from '../src/services/money.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, told, openAs, logIn, memberOf } = app

const idOf = (name: string) => goodsNamed(name).goods_id
const skuOf = (name: string) => mainSku(goodsNamed(name)).sku_id
const price = () => app.page.locator('.promotion-prices strong')
/** Matches these texts, with anything at "…". */
const inOrder = (texts: string) =>
  new RegExp(
    texts
      .replace(/[.+()]/g, String.raw`\$&`)
      .replaceAll(' … ', '.*')
      .replace(' …', ''),
  )
/**
 * A locator is looked up again at each use, so this also works after the dialog has been closed
 * and opened anew.
 */
const selector = () => app.page.getByRole('dialog', { name: '选择规格和数量' })

/** What a goods screen has stored for its checkout. */
const seed = (name: string) =>
  app.page.evaluate(
    (key) => JSON.parse(localStorage.getItem(`${key}OrderCreateData`) ?? 'null') as unknown,
    name,
  )

/**
 * In the flash sale and the presale, the id of the goods also serves as the id of the promotion.
 * The orders expected below use it the same way.
 */
const flashSale = `/promotionpages/seckill/detail/detail?id=${idOf('维生素C片')}`
const presale = `/promotionpages/presale/detail/detail?id=${idOf('流感抗原检测试剂')}`

// `inOrder` turns `shown` and `chosen` into patterns: " … " allows text in between, and a " …" at
// the end is dropped. Dots, plus signs and brackets are escaped, but "^" isn't, so "^5元余额红包" has
// to match at the start. A `group_id` of 0 starts a new group. The group purchase orders 20 at
// once because that is its minimum, and its second address ends in the same checkout.
test.each([
  {
    name: 'seckill',
    address: flashSale,
    shown: '已抢145400瓶 距结束仅剩 … 秒杀价 ￥4.06 ￥5.80',
    button: '立即抢购',
    chosen: '￥4.06 … 购买数量 (限购50瓶)',
    checkout: '/promotionpages/seckill/payment/payment',
    order: { seckill_id: idOf('维生素C片'), sku_id: skuOf('维生素C片'), num: 1 },
  },
  {
    name: 'topic',
    address: '/promotionpages/topics/goods_detail/goods_detail?id=1000',
    shown: '专题价 ￥22.10 ￥24.60 … 快递 包邮 销量 19100 瓶',
    button: '立即抢购',
    chosen: '￥22.10 …',
    checkout: '/promotionpages/topics/payment/payment',
    order: { topic_goods_id: 1000, num: 1 },
  },
  {
    name: 'groupbuy',
    address: '/promotionpages/groupbuy/detail/detail?groupbuy_id=3',
    shown: '团购价 ￥9.80 ￥12.60 … 销量 252 盒 … 商品属性 规格： 14g×10袋 生产企业： 溪堤中药',
    button: '立即抢购',
    chosen: '￥9.80 … 购买数量 (20盒起售)',
    checkout: '/promotionpages/groupbuy/payment/payment',
    order: { groupbuy_id: 3, sku_id: skuOf('复方感冒灵颗粒'), num: 20 },
  },
  {
    name: 'groupbuy',
    address: '/promotionpages/huangou/detail/detail?getfree_id=3',
    shown: '团购价 ￥9.80 ￥12.60',
    button: '立即抢购',
    chosen: '￥9.80 …',
    checkout: '/promotionpages/groupbuy/payment/payment',
    order: { groupbuy_id: 3, sku_id: skuOf('复方感冒灵颗粒'), num: 20 },
  },
  {
    name: 'pintuan',
    address: '/promotionpages/pintuan/detail/detail?pintuan_id=2',
    shown:
      '2人团 已成团289瓶 … 拼团价 ￥19.90 ￥22.14 团长价 ￥18.90 … 快递 买家承担 销量 289 瓶 … 还差1人拼成 剩余 … 去拼单 … 属性 批准文号: 国药准字Z99990201',
    button: '发起拼团',
    chosen: '￥18.90 … 购买数量 (每人限购10瓶)',
    checkout: '/promotionpages/pintuan/payment/payment',
    order: { pintuan_goods_id: 20, group_id: 0, num: 1 },
  },
  {
    name: 'pinfan',
    address: '/promotionpages/rebate/rebate/detail?pinfan_id=2',
    shown:
      '3人拼 已成团289盒 … 拼团价 ￥15.90 … 未拼中返50积分 … 3人拼团 2人拼中 … 1人未中退款 … 返50积分 … 还差2人拼成',
    button: '发起拼团',
    chosen: '￥15.10 … 购买数量 (每人限购1盒)',
    checkout: '/promotionpages/rebate/rebate/payment',
    order: { pintuan_goods_id: 20, group_id: 0, num: 1 },
  },
  {
    name: 'presale',
    address: presale,
    shown: '已有326人预约 … ￥89.00 定金 ￥20.00 可抵 ￥30.00 … 尾款支付7天后发货',
    button: '立即预定',
    chosen: '定金￥20.00 尾款￥59.00 库存36盒 … 购买数量 (限购10盒)',
    checkout: '/promotionpages/presale/payment/payment',
    order: { presale_id: idOf('流感抗原检测试剂'), sku_id: skuOf('流感抗原检测试剂'), num: 1 },
  },
  {
    name: 'exchange',
    address: '/promotionpages/point/detail/detail?id=1',
    shown:
      '^乳清蛋白粉 2000积分+￥39.00 ￥98.00 库存:50罐 乳清蛋白粉 选择 规格/400g 属性 规格: 400g 生产企业: 禾沐营养 详情 商品说明',
    button: '兑换',
    chosen: '2000积分+￥39.00 库存50罐',
    checkout: '/promotionpages/point/payment/payment',
    order: { id: 1, sku_id: skuOf('乳清蛋白粉'), num: 1 },
  },
  {
    name: 'exchange',
    address: '/promotionpages/point/detail/detail?id=4',
    shown: '^5元余额红包 500积分 库存:100件 5元余额红包 内含5.00元',
    button: '兑换',
    chosen: '5元余额红包 积分：500 库存：100件',
    checkout: '/promotionpages/point/payment/payment',
    order: { id: 4, sku_id: 0, num: 1 },
  },
])(
  '$address shows the terms of the promotion, and what is ordered by them',
  async ({ name, address, shown, button: action, chosen, checkout, order }) => {
    const { page } = app
    await openAs('jiren', address)
    await app.reads(inOrder(shown))
    await app.seesPictures()
    await page.getByRole('button', { name: action }).tap()
    // The selector can show another price than the screen: whoever starts the group of two pays
    // ￥18.90 instead of ￥19.90. For the presale, a deposit of ￥20.00 counts as ￥30.00, so ￥89.00
    // leaves a balance of ￥59.00.
    await app.reads(inOrder(chosen), selector())
    await selector().getByRole('button', { name: '立即抢购' }).tap()
    // The address is polled because it changes some time after the tap. Once the checkout is
    // reached, its data must have been stored.
    await expect.poll(() => page.url()).toContain(checkout)
    // `seed` adds "OrderCreateData" to the name and gives null if nothing is stored, so a missing
    // entry fails here as a plain difference.
    expect(await seed(name)).toEqual(order)
  },
)

test('goods of a flash sale go into the cart at the price and in the quantity that the selector shows', async () => {
  const { page } = app
  await openAs('jiren', flashSale)
  await button('加入购物车').tap()
  await selector().getByText('￥4.06').waitFor()
  const quantity = selector().getByLabel('购买数量')
  // The selector starts at 10 pieces here, not at 1.
  expect(await quantity.inputValue()).toBe('10')
  // 60 is above the limit of 50 at the flash price. The remaining 10 aren't refused but charged at
  // the usual ￥5.80, as the selector announces.
  await quantity.fill('60')
  await quantity.press('Enter')
  await selector().getByText('原价数量10x5.80').waitFor()
  await selector().getByRole('button', { name: '加入购物车' }).tap()
  await told('加入购物车成功')
  await page.goto('/pages/goods/cart/cart')
  await button('60，修改数量').waitFor()
  // 50 at ￥4.06 make ￥203.00 and 10 at ￥5.80 make ￥58.00, together ￥261.00.
  await page.getByText('￥261.00').waitFor()
})

test('the selector of a flash sale hides the price from customers who may not see it', async () => {
  // The answer has to be changed before the screen opens and loads it. With `view_price` at 0, the
  // message takes the place of the amount behind the currency sign.
  await app.changeAnswer('/seckillgoods/detail', ({ data }) => {
    data.goods_sku_detail.sale_control = { view_price: 0, is_member_by: 0, not_buy_msg: '无经营权限' }
  })
  await openAs('jiren', flashSale)
  for (const action of ['加入购物车', '立即抢购']) {
    await button(action).tap()
    await selector().getByText('￥无经营权限').waitFor()
    // Closing the selector lets the second button open it afresh, so both ways into it are
    // checked.
    await selector().getByRole('button', { name: '关闭' }).tap()
  }
})

test.each([
  ['goods in a topic', '/promotionpages/topics/goods_detail/goods_detail?id=1000', '立即抢购'],
  ['a group purchase', '/promotionpages/pintuan/detail/detail?pintuan_id=2', '选择'],
  ['goods for points', '/promotionpages/point/detail/detail?id=1', '兑换'],
])(
  'the chosen size of %s is ordered, and still there after a look at the checkout',
  async (_, address, action) => {
    const { page } = app
    await openAs('jiren', address)
    await page.getByRole('button', { name: action }).tap()
    // Takes the first size that isn't selected yet. The locator matches by the unpressed state, so
    // after the tap it would find a different button; that is why the name is read first.
    const size = selector().getByRole('listitem').getByRole('button', { pressed: false }).first()
    const name = await size.innerText()
    await size.tap()
    await selector().getByText(`已选规格：${name}`).waitFor()
    // Read after the selection has taken effect, so this is the price of the new size. It is
    // compared with the goods screen at the end.
    const shown = await selector().locator('.sku-summary strong').innerText()
    await selector().getByRole('button', { name: '增加' }).tap()
    await selector().getByRole('button', { name: '立即抢购' }).tap()
    await app.reads(new RegExp(`${name} .* x2 .* 提交订单`))
    // Starts listening before going back, because the goods screen loads its details again and the
    // response could otherwise be missed.
    const loaded = page.waitForResponse(/goods\/detail/)
    await page.goBack()
    await loaded
    // Lets the remaining requests finish first, so that a late answer can't put the original size
    // back after the check has passed.
    await page.waitForLoadState('networkidle')
    await page.getByRole('button', { name: /^选择/ }).getByText(name).waitFor()
    // The screen has the price of this size, too.
    await app.reads(shown, page.getByRole('main'))
  },
)

test('a visitor logs in and starts a single bargain, for the chosen specification', async () => {
  const { page, shop } = app
  await page.goto('/promotionpages/bargain/detail/detail?bargain_id=1')
  // Everybody sees the price.
  await expect.poll(() => price().innerText()).toBe('￥59.00')
  await app.reads(inOrder('距结束仅剩 … 砍成价 ￥59.00 ￥98.00 … 销量 … 属性 规格: 400g'))
  await page.getByRole('button', { name: '去砍价 最低¥ 59.00' }).tap()
  // Logging in leads back to the goods screen, where the customer has to tap the bargain button
  // again.
  await button('立即登录').tap()
  await logIn('kangning')
  await page.getByRole('button', { name: '去砍价' }).tap()
  await selector().getByRole('button', { name: '900g' }).tap()
  await selector().getByText('已选规格：900g').waitFor()
  // A bargain is for a single piece, so the quantity can't be raised.
  await expect.poll(() => selector().getByRole('button', { name: '增加' }).isDisabled()).toBe(true)
  // The double click must start one bargain. The list below contains this customer's launches of
  // the offer, and its length is compared too.
  await selector().getByRole('button', { name: '立即抢购' }).dblclick()
  const ownLaunches = () =>
    shop.state.bargains.launches.filter(
      ({ member, offer }) => member === memberOf('kangning') && offer.id === 1,
    )
  await expect.poll(ownLaunches).toMatchObject([{ line: { sku: { values: ['900g'] } } }])
  // The launch id is known only after the poll above has found the launch, so the address can't be
  // built earlier.
  const launch = `/promotionpages/bargain/launch/launch?id=${ownLaunches()[0]?.launch_id}`
  await expect.poll(() => page.url()).toContain(launch)

  await page.goto('/promotionpages/bargain/detail/detail?bargain_id=1')
  // On a second visit the button leads to the running bargain instead of starting another.
  await button('正在砍价').tap()
  await expect.poll(() => page.url()).toContain(launch)
})

test('a customer can join a group at its price, start a new one after closing the selector, or buy alone', async () => {
  const { page, shop } = app
  const [offer] = pintuans
  // The first open group in the shop's state has to be the first one on the screen, since the test
  // taps the first join button and later expects this group's id.
  const [group] = offer ? openGroups(shop.state, { offer }) : []
  // Otherwise the first group would soon make room for the next.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await openAs('jiren', '/promotionpages/pintuan/detail/detail?pintuan_id=1&group_id=999')
  const start = page.getByRole('button', { name: '发起拼团' })
  // With the link of a group, the button shows the group's price.
  await expect.poll(() => start.innerText()).toContain('25.80')
  // It still starts a new group, at the price of that.
  await start.tap()
  // Three prices play a part here: ￥24.50 for starting a group, ￥25.80 for joining one and ￥32.60
  // for buying alone.
  await selector().getByText('￥24.50').waitFor()
  await selector().getByRole('button', { name: '关闭' }).tap()

  // `end_time` is in seconds and `Date.now()` in milliseconds. Whole hours are enough: with 7,199
  // seconds left this gives 1, and the minutes may run on during the test.
  const hoursLeft = Math.floor(((group?.end_time ?? 0) - Date.now() / 1000) / 3600)
  await app.reads(`还差2人拼成 剩余 ${hoursLeft}:`)
  // Compares the colour of the timer's digits with their background, as equal colours would make
  // them unreadable although the text is there.
  const [colour, ground] = await page
    .locator('.running-groups [role=timer] b')
    .first()
    .evaluate((part) => [getComputedStyle(part).color, getComputedStyle(part).backgroundColor])
  expect(colour).not.toBe(ground)
  // Answers the question twice: closing it must leave the group available, and accepting must open
  // the selector at the price for joining.
  const join = async () => {
    const question = page.getByRole('dialog', { name: '参与的拼单' })
    for (const answer of ['关闭', '参与拼单']) {
      await page.getByRole('button', { name: '去拼单' }).first().tap()
      await app.reads(`仅剩2个名额，${hoursLeft}:`, question)
      await question.getByRole('button', { name: answer }).tap()
    }
    await selector().getByText('￥25.80').waitFor()
  }
  await join()
  await selector().getByRole('button', { name: '关闭' }).tap()
  // Closing the selector gives up the chosen group, so the button is back at the price of a new
  // one.
  await expect.poll(() => start.innerText()).toContain('24.50')

  await join()
  await selector().getByRole('button', { name: '立即抢购' }).tap()
  await expect.poll(() => page.url()).toContain('/promotionpages/pintuan/payment/payment')
  // Carries the id of the joined group, while a new group would have 0 here.
  expect(await seed('pintuan')).toEqual({ pintuan_goods_id: 10, group_id: group?.group_id, num: 1 })

  // Nobody has to wait for others.
  await page.goBack()
  await page.getByRole('button', { name: '单独购买 ¥ 32.60' }).tap()
  await selector().getByText('￥32.60').waitFor()
  // Buying alone has a confirm button with a different text and leads to the ordinary checkout, at
  // the full price.
  await selector().getByRole('button', { name: '立即购买' }).tap()
  await page.waitForURL('**/copyPage/order/payment/payment')
  await app.reads(/碳酸钙D咀嚼片 .* 60片 ￥32.60 x1/)
})

test('a customer joins a group rebate at its goods', async () => {
  const { page, shop } = app
  const offer = pinfans.find(({ id }) => id === 2)
  const [group] = offer ? openGroups(shop.state, { offer }) : []
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await openAs('jiren', '/promotionpages/rebate/rebate/detail?pinfan_id=2')
  await page.getByRole('button', { name: '去拼单' }).first().tap()
  await button('参与拼单').tap()
  // Joining costs ￥15.90, whereas starting a group of this offer costs ￥15.10.
  await selector().getByText('￥15.90').waitFor()
  await selector().getByRole('button', { name: '立即抢购' }).tap()
  await page.waitForURL('**/promotionpages/rebate/rebate/payment')
  expect(await seed('pinfan')).toEqual({ pintuan_goods_id: 20, group_id: group?.group_id, num: 1 })
})

test('a customer who chooses a different size still joins the same group, at its price for this size', async () => {
  const { page, shop } = app
  // `expect.fail` throws, so from here on the offer is certain to exist, for the compiler as well.
  const offer = pintuans.find(({ id }) => id === 2) ?? expect.fail('no offer')
  const [group] = openGroups(shop.state, { offer })
  // The second line of the offer is expected to be the 300ml size that is tapped below.
  const [, large] = offer.lines
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await openAs('jiren', '/promotionpages/pintuan/detail/detail?pintuan_id=2')
  await page.getByRole('button', { name: '去拼单' }).first().tap()
  await button('参与拼单').tap()
  // The size changes after the customer has agreed to join, which is the moment when the group
  // could get lost.
  await selector().getByRole('button', { name: '300ml' }).tap()
  await selector()
    .getByText(`￥${formatCents(large?.price ?? 0)}`)
    .waitFor()
  await selector().getByRole('button', { name: '立即抢购' }).tap()
  await page.waitForURL('**/promotionpages/pintuan/payment/payment')
  // Each size has its own `pintuan_goods_id`, so this id changes with the choice while `group_id`
  // stays that of the joined group.
  expect(await seed('pintuan')).toEqual({ pintuan_goods_id: large?.id, group_id: group?.group_id, num: 1 })
})

test('a promotion that is over leads to the same goods at the usual price', async () => {
  const { page } = app
  // Moves the time in the answer 31 days ahead, by 2,678,400 seconds. The device's clock stays as
  // it is, so the screen has to judge the end of the promotion by the shop's time.
  await app.changeAnswer('/topic/api/topicgoods/detail', (answer) => (answer.timestamp += 31 * 86_400))
  await openAs('kangning', '/promotionpages/topics/goods_detail/goods_detail?id=1000')
  await told('专题活动已结束')
  await expect.poll(() => page.url()).toContain('/pages/goods/detail/detail?sku_id=')
  await page.getByRole('heading', { name: '川贝枇杷膏/瓶' }).waitFor()
})

test('a refused flash sale says why, and once it loads, a customer without approval can’t buy', async () => {
  const { page, shop } = app
  const path = '/seckill/api/seckillgoods/detail'
  // Refuses the first request only, so the retry button can load the screen.
  shop.state.faults.set(path, { kind: 'refuse', message: '活动太火爆了', times: 1 })
  await openAs('xinyuan', flashSale)
  await page.getByText('活动太火爆了').waitFor()
  await button('重试').tap()
  // Declines the request to upload documents, which leaves the customer without approval.
  await button('暂不上传').tap()
  // Not even the usual price.
  await app.reads(/^秒杀价 ￥资质认证后可见$/, page.locator('.promotion-prices'))
  await expect.poll(() => button('资质认证后可见').isDisabled()).toBe(true)
})

test('a preview can’t be ordered, and a size that isn’t in a presale leads to the ordinary goods', async () => {
  const { page } = app
  // The goods request is answered with success but without data, and the preview still has to open
  // its selector.
  await page.route('**/presale/api/goods/info', (route) => route.fulfill({ json: { code: 0, data: null } }))
  await page.goto(`${presale}&preview=1`)
  await button('立即预定').tap()
  await selector().getByRole('button', { name: '立即抢购' }).tap()
  await told('预览商品无法购买')
  // This size has no presale, so choosing it leaves the promotion for the ordinary screen of
  // exactly this size, found by the id of the second `skus` entry.
  await selector().getByRole('button', { name: '20人份' }).tap()
  const [, large] = goodsNamed('流感抗原检测试剂').skus
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${large?.sku_id}`)
})
