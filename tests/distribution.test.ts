/*
 * Plays whole visits to the distribution screens in a browser and compares what they show with the
 * shop's state, which the tests read and change directly. A test first prepares faults, settings
 * or request recorders, then opens a screen as a certain member and taps through it. The
 * preparation has to come first, since it acts on requests still to be sent. Between steps,
 * `operator` or a direct change of the state plays the shop's side, and the screen learns of it
 * only with its next request. Expected sums come from the shop's own functions where possible, so
 * they follow its sample data.
 */
import { expect, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { bookingsOf } from '../shop/distribution/account.ts'
import { withdraw } from '../shop/distribution/withdrawals.ts'
import { infoOf } from '../shop/distribution/info.ts'
import { timeText, useApp } from './support/app.ts'

const app = useApp()
const { button, field, loseAnswer, memberOf, openAs, reads, told } = app
const fenxiao = '/otherpages/fenxiao'

/**
 * Compares the path alone, so a query string makes no difference. Where the query matters, as with
 * `sku_id`, the tests wait for a pattern of the whole address instead.
 */
const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)
/**
 * Goes to the shop without passing through the screen on show, which therefore keeps its old
 * content until it asks again. With only a user name, the request approves what is pending: the
 * application in the first test, one withdrawal per call in the third.
 */
const operator = (query: string) => app.page.request.get(`/_shop/distribution?${query}`)

test('a member applies again after a refusal, with a photo, and becomes a distributor', async () => {
  const { page, shop } = app
  // The fault lasts for one request, so a retry gets the shop's real answer. The message matters:
  // the first one below leads to the application, while the later one stays on the centre with a
  // button to try again.
  const refuseDetail = (message: string) =>
    shop.state.faults.set('/fenxiao/api/fenxiao/detail', { kind: 'refuse', message, times: 1 })
  refuseDetail('您还不是分销商')
  shop.state.faults.set('/fenxiao/api/apply/status', { kind: 'refuse', message: '没有申请记录', times: 1 })
  await openAs('baihe', `${fenxiao}/index/index`)
  await arrived(`${fenxiao}/apply/apply`)
  await expect.poll(() => page.title()).toBe('分销商申请')
  await button('重新申请').tap()
  await reads('申请成为分销商,需要购买以下指定商品(任选其一)')
  // The goods beyond the first few must be absent from the page, not just out of sight, because
  // `count` includes hidden elements.
  await expect.poll(() => page.getByText('维生素E软胶囊').count()).toBe(0)
  await button('展开更多').tap()
  await page.getByRole('button', { name: '维生素E软胶囊' }).tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('维生素E软胶囊')).sku_id}`)
  await page.goBack()
  await button('收起').tap()
  await expect.poll(() => page.getByText('维生素E软胶囊').count()).toBe(0)
  await field('分销商名称').fill('百合药店')
  await field('年龄').fill('41')
  await page.getByLabel('未婚').check()
  await field('简介').fill('社区药店')

  await field('证件照').tap()
  // Listening starts before the tap, since the event could otherwise pass unnoticed. The promise
  // is awaited only once the photo is ready.
  const chooser = page.waitForEvent('filechooser')
  await button('点击上传').tap()
  // A screenshot is a genuine PNG. The preview below has to decode it, which would fail with
  // made-up bytes.
  const photo = await page.screenshot()
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: photo })
  await page.getByAltText('已上传的证件').evaluate((picture: HTMLImageElement) => picture.decode())
  // The top of the button must lie within the screen even with the photo above it. If the button
  // has no box or the page no viewport size, the comparison fails instead of passing by accident.
  expect((await button('确认保存').boundingBox())?.y).toBeLessThan(page.viewportSize()?.height ?? 0)
  await button('确认保存').tap()
  await page.getByAltText('已上传的证件照', { exact: true }).waitFor()
  // The name was typed before the photo was taken on its own screen, so the form has to survive
  // the way there and back.
  await expect.poll(() => field('分销商名称').inputValue()).toBe('百合药店')

  await field('手机号').fill('13800000103')
  await button('申请成为分销商').tap()
  await told('请仔细阅读协议，并勾选')
  await button('【分销商申请协议】').tap()
  await page.getByRole('dialog').getByText('不得向个人消费者推广药品').waitFor()
  // Going back closes only the agreement. The form stays, with its fields filled, and the next
  // line ticks its box.
  await page.goBack()
  await page.getByLabel('我已阅读并了解').check()
  // The first submission gets an unreadable answer and the second one a real answer. Nothing is
  // typed in between, so the form must keep its content after the error.
  shop.state.faults.set('/fenxiao/api/apply/applyfenxiao', { kind: 'rubbish', times: 1 })
  await button('申请成为分销商').tap()
  await page.getByRole('alert').filter({ hasText: '网络异常' }).waitFor()
  await button('申请成为分销商').tap()
  await page.getByText('您已提交分销商申请，等待平台审核').waitFor()

  await operator('username=baihe')
  refuseDetail('分销商资料维护中')
  await page.goto(`${fenxiao}/index/index`)
  await page.getByText('分销商资料维护中').waitFor()
  await button('重试').tap()
  await page.getByText('铜牌').waitFor()
  // The form sends text, hence the age as '41'. The name of the stored photo is made by the shop,
  // so only its folder is compared.
  expect(shop.state.distribution.applications.at(-1)).toMatchObject({
    fenxiao_name: '百合药店',
    mobile: '13800000103',
    age: '41',
    marriage_status: '未婚',
    introduction: '社区药店',
    certificate: expect.stringMatching(/^upload\//),
  })
})

test('without an audit, an applicant becomes a distributor at once, below the inviter', async () => {
  const { page, shop } = app
  // The condition 3 asks for money spent and 2 for a number of purchases. Both limits are set
  // throughout, so the screen has to pick by the condition: 2 gives "2次", 3 gives "12.50元".
  const condition = { fenxiao_condition: 3, consume_count: 2, consume_money: 12.5 }
  // The shop may have a record even of a member who isn't a distributor.
  const detail = '**/fenxiao/api/fenxiao/detail*'
  await page.route(detail, (route) => route.fulfill({ json: { code: 0, data: { fenxiao_id: 0 } } }))
  await openAs('kh106', `${fenxiao}/index/index`)
  await reads('您还不是分销商，请先提交申请')
  await button('立即加入').tap()
  await arrived(`${fenxiao}/apply/apply`)
  // From here on the shop answers for itself. With the route still in place, the centre would get
  // the id 0 again at the end and not show the new distributor.
  await page.unroute(detail)
  await field('分销商名称').waitFor()
  // The centre would lead to the application again.
  await page.goBack()
  await arrived('/pages/member/index/index')
  await page.goto(`${fenxiao}/apply/apply`)
  await page.locator('img[src*="六味地黄丸_"]').waitFor()
  await reads('推荐 板蓝根颗粒 ￥18.90 六味地黄丸 ￥23.90 推荐 健胃消食片 ￥13.90 展开更多')
  const { settings } = shop.state.distribution
  // The last property wins over the one from `condition`, so this is condition 2; assigning
  // `condition` again below brings back 3. The page has to be reloaded after each change to learn
  // of it.
  Object.assign(settings, { is_examine: false, is_agreement: false, ...condition, fenxiao_condition: 2 })
  await page.reload()
  await reads('申请成为分销商,您的消费次数需要达到2次')
  await expect.poll(() => page.getByText('六味地黄丸').count()).toBe(0)
  Object.assign(settings, condition)
  await page.reload()
  await reads('邀请人 康宁大药房')
  await reads('申请成为分销商,您的消费金额需要达到12.50元')
  await button('申请成为分销商').tap()
  for (const text of ['请输入分销商名称', '请输入手机号']) await page.getByText(text).waitFor()
  await field('分销商名称').fill('同德堂')
  // Ten digits, one too few for a mobile number, so the form complains about the format and no
  // longer about a missing number.
  await field('手机号').fill('1380000010')
  await button('申请成为分销商').tap()
  await page.getByText('请输入正确的手机号').waitFor()
  await field('手机号').fill('13800000106')
  // With `is_agreement` off there is no box to tick, and the submissions below go through without
  // one.
  await expect.poll(() => page.getByText('我已阅读并了解').count()).toBe(0)
  // Without data, the answer is a refusal.
  await page.route(
    '**/fenxiao/api/apply/applyfenxiao',
    (route) => route.fulfill({ json: { code: 0, message: '该手机号已申请', data: null } }),
    { times: 1 },
  )
  // The code 0 would normally mean success, yet the form must stay and show the message. The route
  // serves one request, so the second tap reaches the shop.
  await button('申请成为分销商').tap()
  await page.getByRole('alert').filter({ hasText: '该手机号已申请' }).waitFor()
  await button('申请成为分销商').tap()
  await arrived(`${fenxiao}/index/index`)
  await reads('同德堂 铜牌 上级：康宁大药房')
  await page.goBack()
  await arrived('/pages/member/index/index')
  // Neither the way back nor the address itself may bring a distributor to the form again: both
  // end on the member's page.
  await page.goto(`${fenxiao}/apply/apply`)
  await arrived('/pages/member/index/index')
})

test('a distributor finds goods of a category, follows them, and shares the shop', async () => {
  const { page, context, shop } = app
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  // The array fills as requests are sent, so it has to exist before the screen opens. Its first
  // entry, examined further down, is the request made with the category and keyword of the
  // address.
  const asked = app.sentTo('/fenxiao/api/goods/page')
  await openAs('kangning', `${fenxiao}/goods_list/goods_list?category_id=1&keyword=布洛芬`)
  const goods = page.getByRole('button', { name: /^关注：布洛芬/ })
  const followed = app.sentTo('/fenxiao/api/goodscollect/add')
  await goods.first().tap()
  await told('关注成功')
  const { goods_id } = goodsNamed('布洛芬缓释胶囊')
  // Comparing with an array of one also demands that a single request was sent.
  expect(followed).toMatchObject([{ goods_id: String(goods_id) }])
  const { follows } = shop.state
  const before = follows.all(101).length
  await goods.first().tap()
  await told('取消成功')
  expect(follows.all(101)).toHaveLength(before - 1)
  // Follows the goods once more, because the list of followed goods below has to contain them.
  await goods.first().tap()
  await told('关注成功')
  expect(asked[0]).toMatchObject({ category_id: '1', keyword: '布洛芬', sort: 'desc' })
  await reads('布洛芬缓释胶囊 0.3g×20粒 佣金:￥0.80 ￥16.07')
  expect(await page.title()).toBe('分销中心')
  const width = async () => (await page.getByRole('article').first().boundingBox())?.width
  expect(await width()).toBeGreaterThan(300)
  await button('双列显示').tap()
  await expect.poll(width).toBeLessThan(200)
  // More than the first page.
  for (const name of ['板蓝根颗粒', '复方丹参片', '健胃消食片']) follows.add(101, goodsNamed(name))
  await page.goto(`${fenxiao}/follow/follow`)
  const cards = page.getByRole('article')
  // Scrolling to the last card makes the list load its next page. Polling repeats this until the
  // number of cards reaches that of the follows.
  const count = async () => {
    await cards.last().scrollIntoViewIfNeeded()
    return cards.count()
  }
  await expect.poll(count).toBe(follows.all(101).length)
  await reads('布洛芬缓释胶囊 0.3g×20粒 赚￥0.80 ￥16.07')
  await page.locator('img[src*="布洛芬缓释胶囊_"]').waitFor()
  await button('布洛芬缓释胶囊 0.3g×20粒').tap()
  const { sku_id } = mainSku(goodsNamed('布洛芬缓释胶囊'))
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${sku_id}`)

  const posters = app.sentTo('/fenxiao/api/fenxiao/poster')
  // This refusal has no message, so the screen has to use its own words.
  shop.state.faults.set('/fenxiao/api/fenxiao/poster', { kind: 'refuse', times: 1 })
  await page.goto(`${fenxiao}/promote_code/promote_code`)
  await page.getByText('海报生成失败').waitFor()
  await button('重试').tap()
  // It comes in one size only.
  const poster = await page.getByAltText('推广海报').getAttribute('src')
  expect(poster).not.toMatch(/_(BIG|MID|SMALL)/)
  expect(poster).toContain('/upload/')
  expect(posters[0]).toMatchObject({ page: '/pages/index/index/index', qrcode_param: '{}' })
  await button('分享').tap()
  await told('链接已复制')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain('source_member=101')
})

test('commission of earlier months is paid into the balance, and only once, even if the answer is lost', async () => {
  const { page, shop } = app
  const distributor = shop.state.distribution.of(memberOf('kangning'))
  if (!distributor) throw new Error('no distributor')
  const earned = bookingsOf(shop.state, distributor).find(
    ({ type, amount }) => type === 'order' && amount > 0,
  )
  // Puts the order's events into the current month, in seconds, so that its commission is still
  // held back and can't be withdrawn yet. It must happen before `infoOf` works out the sums.
  for (const event of earned?.order?.events ?? []) event.time = Math.floor(Date.now() / 1000)
  const balance = () => Number(shop.state.wallets.of(memberOf('kangning')).balance_money)
  const asked = () => shop.state.distribution.withdrawals.filter(({ status }) => status === 'applied')
  // Refuses the withdrawal that was requested before.
  await operator('username=kangning&to=refused')
  // Taken once, after the old withdrawal was refused and before new ones are made. It doesn't
  // follow later changes, which is why `available` is calculated by hand below.
  const info = infoOf(shop.state, distributor)
  await openAs('kangning', `${fenxiao}/index/index`)
  await reads(
    `康宁大药房 金牌 上级：无 ${info.total_commission} 累计佣金 (元) ${info.account_withdraw} 累计提现 (元) 0.00 提现中（元）`,
  )
  await reads(`可提现（元） ${info.account} 申请提现 ${info.today_commission} 今日收入 (元)`)
  await reads(`${info.in_progress_money} 进行中 (元) ${info.today_order_money} 总销售额 (元) 我的团队 9人`)
  await button('申请提现').tap()
  const first = info.avaliable_withdraw_money
  await reads(`佣金将提现到余额 ￥${first} 总金额：￥${info.account} 可提现佣金：￥${first}`)
  await reads(`待出账佣金(本月订单)：￥${info.avaliable_withdraw_inhand_money} 最小提现金额为￥10.00`)
  await button('提现明细').tap()
  await arrived(`${fenxiao}/withdraw_list/withdraw_list`)
  // The screen must have its sums before the other phone withdraws. Otherwise it might already
  // show the reduced sum, and the refusal expected below wouldn't come.
  const shown = page.waitForResponse('**/fenxiao/api/fenxiao/detail*')
  await page.goBack()
  await shown
  // Meanwhile the distributor withdraws some of it on a different phone.
  withdraw(shop.state, distributor, 1000)
  // The screen still offers the full sum, but the shop has 1000 cents less, so it refuses. With
  // 50.00 at first, the screen then has to correct itself to 40.00.
  await button('提现到余额').tap()
  await told('提现金额超出可提现金额')
  const available = (Number(info.avaliable_withdraw_money) - 10).toFixed(2)
  await reads(`可提现佣金：￥${available}`)
  await loseAnswer('/fenxiao/api/withdraw/apply')
  // Counted after the withdrawal from the other phone, so exactly one more may appear although the
  // answer to the request gets lost.
  const before = asked().length
  await button('提现到余额').tap()
  await told('提现申请成功')
  await arrived(`${fenxiao}/withdraw_list/withdraw_list`)
  expect(asked()).toHaveLength(before + 1)

  const { amount = 0, fee = 0, create_time } = asked().at(-1) ?? {}
  const time = timeText(create_time)
  expect((amount / 100).toFixed(2)).toBe(available)
  const countOf = (status?: string) =>
    shop.state.distribution.withdrawals.filter(
      (each) => each.distributor === distributor && (!status || each.status === status),
    ).length
  // The label stands once in each payout, so counting it counts the payouts on show.
  const shownPayouts = () => page.getByText('申请时间：').count()
  await expect.poll(shownPayouts).toBe(countOf())
  await page.getByRole('tab', { name: '待审核' }).tap()
  await expect.poll(shownPayouts).toBe(countOf('applied'))
  const charge = `手续费： ${(fee / 100).toFixed(2)}`
  await reads(`申请提现 ￥${available} 申请时间： ${time} 实际到账金额： 0.00 ${charge} 待审核`)
  const had = balance()
  // Pays both withdrawals.
  await operator('username=kangning')
  await operator('username=kangning')
  // The 9.9 are the 10.00 from the other phone less a fee of 0.10. If the second payout were 40.00
  // with a fee of 0.40, the balance would grow by 49.50. `toBeCloseTo` allows for the rounding of
  // fractions.
  expect(balance()).toBeCloseTo(had + 9.9 + (amount - fee) / 100)
  await page.getByRole('tab', { name: '已审核' }).tap()
  const paid = `实际到账金额： ${((amount - fee) / 100).toFixed(2)} ${charge} 已审核`
  await reads(`申请提现 ￥${available} 申请时间： ${time} ${paid}`)
  await expect.poll(shownPayouts).toBe(countOf('paid'))
  await page.getByRole('tab', { name: '已拒绝' }).tap()
  await reads('实际到账金额： 0.00 手续费： 0.00 已拒绝')
  await expect.poll(shownPayouts).toBe(countOf('refused'))
  expect(await page.locator('.status-tag--red').count()).toBe(countOf('refused'))

  await page.goto(`${fenxiao}/bill/bill`)
  await reads(`${time} -${available}`)
  const names = { order: '订单佣金', refund: '退货扣回', withdraw: '佣金提现', return: '提现退回' }
  // More than the first page.
  const bookings = bookingsOf(shop.state, distributor)
    .slice(0, 10)
    .map(({ type, source, create_time, amount }) => {
      // A negative amount brings its own sign: 80 becomes "+0.80" and -1000 becomes "-10.00".
      const sign = amount > 0 ? '+' : ''
      return `${names[type]} 账单编号: ${source} ${timeText(create_time)} ${sign}${(amount / 100).toFixed(2)}`
    })
  await reads(bookings.join(' '))
  // Only what was earned stands out.
  const gained = page.locator('.ledger-record__amount--gained')
  // `count` doesn't wait, so before the list has loaded it would find no minus sign and prove
  // nothing.
  await gained.first().waitFor()
  expect(await gained.filter({ hasText: '-' }).count()).toBe(0)

  // In large sums, the shop separates the thousands.
  const large = { account: '1,234.50', avaliable_withdraw_money: '1,234.50' }
  await app.changeAnswer('/fenxiao/api/fenxiao/detail*', ({ data }) => Object.assign(data, large))
  const sent = app.sentTo('/fenxiao/api/withdraw/apply')
  // Without the settings, nobody knows that there are no payouts today.
  shop.state.faults.set('/fenxiao/api/config/withdraw', { kind: 'rubbish' })
  // The answer has to have arrived before the tap, so that the form is used after its settings
  // failed. The fault has no limit, so asking again wouldn't help.
  const settings = page.waitForResponse('**/fenxiao/api/config/withdraw*')
  await page.goto(`${fenxiao}/withdraw_apply/withdraw_apply`)
  await settings
  await reads('可提现佣金：￥1234.50')
  await button('提现到余额').tap()
  // The separator must go both from the text and from the request: "1,234.50" is sent as
  // "1234.50".
  await expect.poll(() => sent).toMatchObject([{ money: '1234.50' }])
})

test('while the distribution programme is off, the app neither asks the shop for it nor shows it', async () => {
  const { page } = app
  // In place before the first screen opens, because the app learns from this answer whether the
  // programme is on.
  await app.changeAnswer('/api/config/init*', ({ data }) => (data.addon_is_exit = { fenxiao: 0 }))
  const asked: string[] = []
  // Records requests to the shop's distribution interface only. The screens themselves lie under
  // /otherpages/ and don't count.
  page.on('request', (request) => {
    const { pathname } = new URL(request.url())
    if (pathname.startsWith('/fenxiao/')) asked.push(pathname)
  })
  // A visitor isn't asked to log in for it either.
  await page.goto(`${fenxiao}/apply/apply`)
  await arrived('/pages/index/index/index')
  for (const screen of ['index/index', 'withdraw_apply/withdraw_apply', 'bill/bill']) {
    await openAs('kangning', `${fenxiao}/${screen}`)
    await told('商家未开启分销')
  }
  // The operator's own words for the programme are part of the titles.
  expect(asked.filter((path) => !path.endsWith('/words'))).toEqual([])
})
