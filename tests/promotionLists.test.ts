/*
 * Taps through promotion and game screens in a browser page, as a customer or as a visitor without
 * a login, and checks the texts, the addresses reached and the requests sent. Several tests loop
 * over a table of screens within one page, so a screen starts with what the earlier ones left
 * behind. Changed answers, switches and offers are put in place before the screen concerned is
 * opened, because they take effect when it loads. Ids that could shift are looked up in the shop's
 * own data. The list of offers is shared module state, so the test that extends it also shortens
 * it again.
 */
import { expect, onTestFinished, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { presales } from '../shop/catalogue/offers/presales.ts'
import { pintuans } from '../shop/promotions/pintuan/offers.ts'
import { useApp } from './support/app.ts'
import { areClear } from './support/clear.ts'
import { lengthenAnswers } from './support/lengthenAnswers.ts'
import { misfits } from './support/misfits.ts'

const app = useApp()
/**
 * Matches text anywhere in a row, so a goods name and the words on its button both work. Several
 * rows can match, which is why callers take the first or count them.
 */
const rowNamed = (name: string) => app.page.getByRole('article').filter({ hasText: name })

/**
 * The table below needs this while the tests are being collected. If no presale has this name,
 * flowers is undefined and the optional chaining still lets the table be built.
 */
const [flowers] = presales.filter(({ goods }) => goods.name === '春季新采菊花')
const roots = mainSku(goodsNamed('板蓝根颗粒'))

// Columns are the list, the goods, the text of the row and the address that a tap must reach. The
// trade-up row expects a pintuan detail screen, and the wholesale row an ordinary goods page found
// by its SKU. Its text is a pattern, because the part between the specification and the maker is
// left open.
test.each([
  [
    'pintuan/list/list',
    '健胃消食片',
    '推荐 健胃消食片 0.8g×32片 已团252件 5人团 ￥6.50 单购价：￥8.20 去拼团',
    'pintuan/detail/detail?pintuan_id=3',
  ],
  [
    'huangou/list/list',
    '弹性绷带',
    '已团178件 3人团 ￥4.90 单购价：￥6.90 去换购',
    'pintuan/detail/detail?pintuan_id=5',
  ],
  [
    'groupbuy/list/list',
    '阿莫西林胶囊',
    '0.25g×24粒 国家码 库存236件 岚川制药 ￥5.90 ￥7.80 去团购',
    'groupbuy/detail/detail?groupbuy_id=4',
  ],
  [
    'rebate/rebate/list',
    '维生素E软胶囊',
    '已拼252件 3人团 ￥16.80 单购价：￥19.70 立即拼团 3人拼团，1人拼中，未拼中返优惠券',
    'rebate/rebate/detail?pinfan_id=3',
  ],
  [
    'presale/list/list',
    '春季新采菊花',
    '定金￥15.00可抵￥18.00 ￥42.00 去付定金',
    `presale/detail/detail?id=${flowers?.id}`,
  ],
  [
    'bargain/list/list',
    '西洋参片',
    '西洋参片 50g 已售83% ￥29.90 ￥45.60 去砍价',
    'bargain/detail/detail?bargain_id=4',
  ],
  [
    'wholesale/list/list',
    '板蓝根颗粒',
    /规格：10g×20袋 .* 厂家：云汀本草 ￥9.91 ~ ￥11.21 已售52800件 20件起批/,
    `pages/goods/detail/detail?sku_id=${roots.sku_id}`,
  ],
])('%s shows the terms for %s, which open on their own screen', async (list, goods, offer, detail) => {
  const { page } = app
  // The list column lacks the folder that is added here. The detail column is compared as the end
  // of the address instead, since the goods page for wholesale lies outside that folder.
  await app.openAs('kangning', `/promotionpages/${list}`)
  const row = rowNamed(goods).first()
  await app.reads(offer, row)
  await app.seesPictures(row)
  // Anywhere, not only on the name.
  await row.tap()
  // Comparing the end also pins the id: an address ending in pintuan_id=33 doesn't pass for
  // pintuan_id=3. It is polled because the tap returns before the new screen has its address.
  await expect.poll(() => page.url().endsWith(`/${detail}`)).toBe(true)
})

test('each promotion shows the adverts that the shop has for it', async () => {
  const { page } = app
  // Starts before the first screen opens, so that no request for adverts is missed.
  const asked = app.sentTo('/api/adv/detail')
  await app.openAs('kangning', '/')
  for (const [screen, keyword] of [
    ['promotionpages/seckill/list/list', 'QX_SECKILL'],
    ['promotionpages/topics/list/list', 'QX_TOPIC'],
    ['promotionpages/groupbuy/list/list', 'QX_GROUPBUY'],
    ['promotionpages/pintuan/list/list', 'QX_PINTUAN'],
    ['promotionpages/rebate/rebate/list', 'QX_PINFAN'],
    ['promotionpages/presale/list/list', 'QX_PRESALE'],
    ['otherpages/blindBox/list/list', 'QX_BLINDBOX'],
    ['otherpages/recharge/list/list', 'QX_RECHARGE'],
  ]) {
    await page.goto(`/${screen}`)
    // The latest request counts. Since the keywords in the table all differ, one left over from
    // the previous screen can't satisfy this check.
    await expect.poll(() => asked.at(-1)).toMatchObject({ keyword })
    // Asking for the advert isn't enough: its picture has to become visible too.
    await page.locator('.qx-adv img').first().waitFor()
  }
})

test('a visitor can open a trade-up, but has to log in for a group purchase, and comes back to the list', async () => {
  // Nobody is logged in yet, so reaching the detail screen shows that a trade-up needs no login.
  await app.page.goto('/promotionpages/huangou/list/list')
  await rowNamed('去换购').first().tap()
  await app.page.waitForURL('**/promotionpages/pintuan/detail/detail?*')
  const list = '/promotionpages/pintuan/list/list'
  const rows = rowNamed('去拼团')
  // The length is kept before anything is added, as both the clean-up and the new ids depend on
  // it.
  const offered = pintuans.length
  // Registered before the list grows, so it is cut back to its first length even if a later step
  // fails. Other tests that import the same array would otherwise see the copies.
  onTestFinished(() => void pintuans.splice(offered))
  // Doubles the offers to make the list long enough to load more on scrolling. Ids are moved up by
  // the old length: ten offers numbered 1 to 10 would get copies numbered 11 to 20. The copies are
  // complete before push begins, so the array isn't read while it grows.
  pintuans.push(...pintuans.map((offer) => ({ ...offer, id: offer.id + offered })))
  await app.page.goto(list)
  // Counts from zero, so this is the tenth row. Scrolling to it has to bring in the rest, which
  // the count of twice the old length then proves.
  await rows.nth(9).scrollIntoViewIfNeeded()
  await expect.poll(() => rows.count()).toBe(2 * offered)
  await rows.first().getByRole('button').tap()
  await app.button('立即登录').tap()
  await app.logIn('kangning')
  // The login has to end on the list where the visitor tapped, not on a home page.
  await app.page.waitForURL(`**${list}`)
})

// Each entry is a screen followed by the buttons to tap, in order, until the login appears. The
// order list for points has none, because that screen must lead to the login by itself. The blind
// box appears twice, as two of its buttons need a login.
test.each([
  [
    'promotion',
    ['promotionpages/pintuan/my_spell/my_spell', '立即登录'],
    ['promotionpages/rebate/rebate/my_rebate', '立即登录'],
    ['promotionpages/bargain/my_bargain/my_bargain', '立即登录'],
    ['promotionpages/presale/order_list/order_list', '立即登录'],
    ['promotionpages/point/order_list/order_list'],
    ['promotionpages/point/detail/detail?id=17', '登录之后方可兑换', '立即登录'],
    ['promotionpages/bargain/launch/launch?id=1', '帮好友砍一刀', '立即登录'],
    ['promotionpages/groupbuy/detail/detail?groupbuy_id=3', '立即抢购', '立即登录'],
  ],
  [
    'game',
    ['otherpages/game/turntable/turntable?id=1', '立即抽奖 剩余0次', '立即登录'],
    ['otherpages/game/smash_eggs/smash_eggs?id=2', '砸第1个金蛋', '立即登录'],
    ['otherpages/game/cards/cards?id=3', '点我刮奖(0积分)', '立即登录'],
    ['otherpages/blindBox/index/index?blindbox_id=2', '拆盲盒', '立即登录'],
    ['otherpages/blindBox/index/index?blindbox_id=2', '我的奖品', '立即登录'],
    ['otherpages/blindBox/my_box/my_box', '立即登录'],
    ['otherpages/hongbao/index/index?hongbao_id=2', '立即领取', '立即登录'],
  ],
])('the login leads a visitor back to the %s', async (_, ...screens) => {
  const { page } = app
  for (const [screen, ...taps] of screens) {
    const address = `/${screen}`
    await page.goto(address)
    for (const name of taps) await app.button(name).tap()
    // The address to go back to can be encoded more than once inside the login's own address,
    // where a question mark becomes %3F and then %253F. Decoding twice covers both, and a second
    // pass leaves text without percent signs as it is.
    await expect.poll(() => decodeURIComponent(decodeURIComponent(page.url()))).toContain(`back=${address}`)
  }
})

test('a friend who gets the link of a package, a bale, a campaign or a list finds the same', async () => {
  const { page, context } = app
  // Without these permissions the page couldn't read back the link that it has copied.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const { member_id } = app.memberOf('kangning')
  await app.openAs('kangning', '/promotionpages/bargain/list/list')
  // Of these links, just the one for the bale has to carry the member who shares it. The others
  // get an empty sharer and so must end right after their own address.
  for (const [screen, sharer = ''] of [
    ['combo/detail/detail?bl_id=2'],
    ['bale/detail/detail?id=2', `&source_member=${member_id}`],
    ['topics/detail/detail?topic_id=3'],
    ['topics/list/list'],
    ['bargain/list/list'],
    ['groupbuy/list/list'],
    ['seckill/list/list'],
    ['point/list/list'],
  ]) {
    await page.goto(`/promotionpages/${screen}`)
    await page.waitForLoadState('networkidle')
    await app.button('分享').tap()
    // The clipboard keeps the link of the previous screen until the new one is written, so it is
    // read only after this message.
    await app.told('链接已复制')
    const link = await page.evaluate(() => navigator.clipboard.readText())
    // Comparing the end leaves out the host but still catches a parameter too many. The link is
    // passed as the message, so that a failure shows it.
    expect(link.endsWith(`/promotionpages/${screen}${sharer}`), link).toBe(true)
  }
})

test('a link to a promotion that the shop has removed says so and leads on', async () => {
  const { page } = app
  const home = '/pages/index/index/index'
  await app.openAs('kangning', '/')
  for (const [address, reason, next] of [
    // Any words will do.
    ['promotionpages/point/detail/detail?id=99', '', '/promotionpages/point/list/list'],
    ['promotionpages/bale/detail/detail?id=99', '未找到活动', home],
    ['otherpages/blindBox/index/index?blindbox_id=99', '暂无盲盒活动', home],
    ['otherpages/game/turntable/turntable?id=99', '未获取到活动信息', home],
  ] as const) {
    await page.goto(`/${address}`)
    // The words are checked before the address, because the screen that shows them is about to be
    // left.
    await app.told(reason)
    await page.waitForURL(`**${next}`)
  }
})

test('a list whose promotion turns out to be off says so and leads home', async () => {
  const { page } = app
  // Runs before the page's own scripts on each load, so the list starts out believing that the
  // promotion is on.
  await page.addInitScript(() => localStorage.setItem('memberAddonIsExit', '{"pintuan":1}'))
  await app.changeAnswer('/api/config/init*', async ({ data }) => {
    // Holds the answer back until the list has shown a row. Otherwise the new switch could arrive
    // first, and the test would no longer cover a list that closes after it was open.
    await rowNamed('去拼团').first().waitFor()
    data.addon_is_exit = { pintuan: 0 }
  })
  await page.goto('/promotionpages/pintuan/list/list')
  await app.told('商家未开启拼团')
  await page.waitForURL('**/pages/index/index/index')
})

test('each screen of a promotion that the shop has switched off says so', async () => {
  const { page, shop } = app
  const { addons } = shop.state
  await app.openAs('kangning', '/')
  // The switch and its message come first, then one or more screens that depend on it. The
  // trade-up list stands under pintuan, whose switch it shares.
  for (const [addon = '', reason = '', ...screens] of [
    ['seckill', '商家未开启秒杀', 'seckill/list/list'],
    ['topic', '商家未开启专题活动', 'topics/list/list'],
    ['groupbuy', '团购插件未安装', 'groupbuy/list/list'],
    ['presale', '预售插件未安装', 'presale/list/list'],
    ['pinfan', '商家未开启拼团返利', 'rebate/rebate/list', 'rebate/rebate/my_rebate'],
    ['pintuan', '商家未开启拼团', 'huangou/list/list', 'pintuan/my_spell/my_spell'],
    ['bargain', '商家未开启砍价', 'bargain/list/list', 'bargain/launch/launch?id=1'],
    ['bundling', '商家未开启组合套餐', 'combo/detail/detail?bl_id=1'],
    ['pointexchange', '商家未开启积分商城', 'point/list/list', 'point/order_list/order_list'],
  ]) {
    // Built from the switches as they were at the start, so exactly one is changed at a time and
    // the previous round's comes back on.
    shop.state.addons = { ...addons, [addon]: 0 }
    for (const screen of screens) {
      await page.goto(`/promotionpages/${screen}`)
      await app.told(reason)
    }
  }
  // Within the loop just the message is checked. The way home is awaited once, after the last
  // screen.
  await page.waitForURL('**/pages/index/index/index')
})

test('the wholesale list has the goods of the site in its link', async () => {
  const asked = app.sentTo('/wholesale/api/goods/page')
  await app.page.goto('/promotionpages/wholesale/list/list?site_id=2')
  // The id is expected as text, the form it has in the address.
  await expect.poll(() => asked.at(-1)).toMatchObject({ site_id: '2' })
})

test('the wholesale list closes when the shop’s newest switches don’t name it', async () => {
  // Replaces all the switches, leaving the wholesale one absent rather than set to 0. Absent has
  // to count as off.
  await app.changeAnswer('/api/addon/addonisexit*', (answer) => (answer.data = { pintuan: 1 }))
  await app.page.goto('/promotionpages/wholesale/list/list')
  await app.told('阶梯活动未开启')
  await app.page.waitForURL('**/pages/index/index/index')
})

/**
 * Adds the common folder to the keys, so that pintuan/list/list becomes
 * /promotionpages/pintuan/list/list. The games below lie elsewhere and give their addresses in
 * full.
 */
const promotions = (screens: Record<string, string>) =>
  Object.fromEntries(Object.entries(screens).map(([path, text]) => [`/promotionpages/${path}`, text]))

// Maps each address to a text that shows the screen has its content. One test walks through a
// whole group, eleven screens for the games, hence the limit of 120 seconds instead of the usual
// one.
test.each([
  [
    'goods in promotions',
    promotions({
      'topics/goods_detail/goods_detail?id=1000': '距结束仅剩',
      'groupbuy/detail/detail?groupbuy_id=3': '距结束仅剩',
      'pintuan/detail/detail?pintuan_id=2': '去拼单',
      'rebate/rebate/detail?pinfan_id=2': '去拼单',
      'bargain/detail/detail?bargain_id=1': '去砍价',
      'point/detail/detail?id=1': '兑换',
      'combo/detail/detail?bl_id=1': '套餐价',
      'bale/detail/detail?id=1': '距离结束还剩',
      [`seckill/detail/detail?id=${goodsNamed('维生素C片').goods_id}`]: '距结束仅剩',
      [`presale/detail/detail?id=${flowers?.id}`]: '预售玩法',
    }),
  ],
  [
    'lists of promotions',
    promotions({
      'pintuan/list/list': '去拼团',
      'groupbuy/list/list': '去团购',
      'rebate/rebate/list': '立即拼团',
      'presale/list/list': '去付定金',
      'bargain/list/list': '还剩',
      'wholesale/list/list': '起批',
      'seckill/list/list': '原价',
      'topics/list/list': '进行中',
      'point/list/list': '积分换好物',
      'point/list/goods_list': '积分',
    }),
  ],
  [
    'what a customer has in promotions',
    promotions({
      'bargain/my_bargain/my_bargain': '继续砍价',
      'bargain/launch/launch?id=1': '砍价记录',
      'point/order_list/order_list': '待付金额',
    }),
  ],
  [
    'games',
    {
      '/otherpages/game/turntable/turntable?id=1': '立即抽奖',
      '/otherpages/game/smash_eggs/smash_eggs?id=2': '您还有',
      '/otherpages/game/cards/cards?id=3': '点我刮奖',
      '/otherpages/game/record/record?id=2': '中奖时间',
      '/otherpages/hongbao/index/index?hongbao_id=1': '立即领取',
      '/otherpages/hongbao/list/list': '去瓜分',
      '/otherpages/hongbao/my_hongbao/my_hongbao': '组队成功',
      '/otherpages/blindBox/list/list': '养生惊喜盲盒',
      '/otherpages/blindBox/index/index?blindbox_id=1': '拆盲盒',
      '/otherpages/blindBox/my_box/my_box': '可拆',
      '/otherpages/blindBox/my_prize/my_prize?blindbox_id=1': '发货',
    },
  ],
])(
  '%s can be read and tapped on a small phone, even with long names and prices',
  async (_, screens) => {
    // Has to come before the first screen, so that its answers are lengthened as well.
    await lengthenAnswers(app.page)
    await app.openAs('kangning', '/')
    for (const [address, text] of Object.entries(screens)) {
      // Passes one address at a time, because misfits examines whatever screen is open and has to
      // run before the next one replaces it.
      await areClear(app.page, { [address]: text })
      await expect.poll(() => misfits(app.page), { message: address }).toEqual([])
    }
  },
  120_000,
)
