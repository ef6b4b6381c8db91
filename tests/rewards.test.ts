/*
 * Checks what customers earn by signing in, by inviting friends and on special occasions. Each
 * test notes or computes the expected sums from shop.state, acts on the screens, and then compares
 * the screens and the wallet with them. Failures are planted for a single request, so that the
 * same test sees the message first and the success afterwards. The order of the steps matters,
 * since the balances build on one another.
 */
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, memberOf, openAs, told } = app

const popup = (name: string) => app.page.getByRole('dialog', { name })
/** The figures of a screen, each with its name. */
const figures = async () => {
  const [names, values] = [app.page.getByRole('term'), app.page.getByRole('definition')]
  const texts = await values.allInnerTexts()
  // Names and values are paired by position, so each term needs exactly one definition, in the
  // same order.
  return Object.fromEntries((await names.allInnerTexts()).map((name, place) => [name, texts[place]]))
}

test('a customer signs in once a day, which brings points, keeps the streak and shows in the sums', async () => {
  const { page, shop } = app
  const { wallets } = shop.state
  const customer = memberOf('kangning')
  // Read before the app opens, so that the sum at the end shows what this one sign-in has brought.
  const before = wallets.of(customer).point
  shop.state.faults.set('/api/membersignin/signin', { kind: 'refuse', message: '签到人数过多', times: 1 })
  await openAs('kangning', '/otherpages/member/signin/signin')
  await page.getByText('已连续签到 6 天').waitFor()
  await page.getByText(new Date().toLocaleDateString('sv')).waitFor()
  await page.getByText('每日签到奖励5积分、1成长值').waitFor()
  await page.getByText('连续签到7天，额外奖励20积分、5成长值').waitFor()
  // Today would be the seventh day in a row: 5 points for the day and 20 for the streak make 25.
  // The eighth day is back to 5.
  await page.getByText('+25 今日积分').waitFor()
  await app.reads('+5 6天 +25 7天 +5 8天')
  await expect.poll(figures).toEqual({ 累计签到积分: '35', 累计签到成长值: '6' })
  await button('立即签到').tap()
  await told('签到人数过多')
  await button('立即签到').tap()
  for (const text of ['+25 积分', '成长值 +6', '明日签到可得5积分']) {
    await popup('签到成功').getByText(text, { exact: true }).waitFor()
  }
  await button('知道了').tap()
  await page.getByText('已连续签到 7 天').waitFor()
  await page.getByText('+5 明日积分').waitFor()
  // The points grow from 35 by 25 to 60, and the growth value from 6 by 1 + 5 to 12. The refused
  // attempt has added nothing.
  await expect.poll(figures).toEqual({ 累计签到积分: '60', 累计签到成长值: '12' })
  await expect.poll(() => button('今日已签到').isDisabled()).toBe(true)
  expect(wallets.of(customer).point).toBe(before + 25)

  await button('返回').tap()
  await page.getByRole('button', { name: `${before + 25} 积分` }).tap()
  await page.getByText(String(before + 25), { exact: true }).waitFor()
  // setHours returns milliseconds, while create_time counts seconds.
  const midnight = new Date().setHours(0, 0, 0, 0) / 1000
  const entries = wallets.entriesOf(customer, ['point'])
  // Spending is stored as negative amounts but shown without a sign, hence the absolute value. The
  // result is a string because figures reads texts.
  const sumOf = (counts: (entry: (typeof entries)[number]) => boolean) =>
    String(Math.abs(entries.filter(counts).reduce((sum, { amount }) => sum + amount, 0)))
  await expect.poll(figures).toEqual({
    累计积分: sumOf(({ amount }) => amount > 0),
    累计消费: sumOf(({ amount }) => amount < 0),
    今日获得: sumOf(({ amount, create_time }) => amount > 0 && create_time >= midnight),
  })
  for (const [name, address] of [
    ['积分明细', '/otherpages/member/point_detail/point_detail'],
    ['积分商城', '/promotionpages/point/list/list'],
    ['每日签到', '/otherpages/member/signin/signin'],
    ['购买商品', '/pages/index/index/index'],
  ] as const) {
    await page.getByRole('button', { name }).tap()
    await page.waitForURL(`**${address}`)
    await page.goBack()
  }
  const points = '/otherpages/member/point/point'
  // The back parameter takes precedence here: the button leads to the points, and from there to
  // the member centre.
  await page.goto(`/otherpages/member/signin/signin?back=${points}`)
  await button('返回').tap()
  await page.waitForURL(`**${points}`)
  await button('积分明细').waitFor()
  await button('返回').tap()
  await page.waitForURL('**/pages/member/index/index')
})

test('a customer sees the invited friends, and invites more with a poster or a link', async () => {
  const { page, context, shop } = app
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openAs('kangning', '/otherpages/member/invite_friends/invite_friends')
  const year = new Date().getFullYear()
  await page.getByText(`活动时间：${year}-01-01至${year}-12-31`).waitFor()
  await button('活动说明').tap()
  await popup('活动说明').getByText('同一单位重复注册不计入邀请人数').waitFor()
  await popup('活动说明').getByRole('button', { name: '关闭' }).tap()
  for (const text of ['可得5.00元红包奖励', '可得50积分', '可得1张优惠券', '奖励上限为20人']) {
    await page.getByText(text).waitFor()
  }
  const latest = shop.state.referrals.find(({ nickname }) => nickname === '春晖大药房')
  // The shop keeps seconds and Date takes milliseconds. The Swedish format gives the date and time
  // as year-month-day and hours, minutes and seconds.
  const joined = new Date((latest?.create_time ?? 0) * 1000).toLocaleString('sv')
  const friend = page.getByRole('listitem').filter({ hasText: '春晖大药房' })
  await expect
    .poll(async () => (await friend.innerText()).split(/\n+/))
    .toEqual(['春晖大药房', joined, '5.00元现金红包+50积分+1张优惠券'])
  // The next page of friends arrives malformed once. The list has to offer a retry that loads the
  // missing friends.
  shop.state.faults.set('/memberrecommend/api/memberrecommend/lists', { kind: 'rubbish', times: 1 })
  await button('查看更多').tap()
  await page.getByRole('button', { name: '点击重试' }).tap()
  await page.getByText('安和堂药店').waitFor()
  await page.getByText('没有更多数据了').waitFor()

  const posters = app.sentTo('/api/memberrecommend/poster')
  for (const way of ['取消分享', '生成分享海报']) {
    await button('立即邀请').tap()
    await button(way).tap()
  }
  await page.getByAltText('邀请海报').waitFor()
  // The lists must be equally long, so the cancelled round has asked for no poster.
  expect(posters).toMatchObject([{ page: '/pages/index/index/index', qrcode_param: '{"source_member":101}' }])
  const download = page.waitForEvent('download')
  await button('保存图片').tap()
  await download
  await told('保存成功')
  await popup('分享海报').getByRole('button', { name: '关闭' }).tap()

  await button('分享').tap()
  await told('链接已复制')
  const link = await page.evaluate(() => navigator.clipboard.readText())
  // Without the token the link is opened by a visitor, whose browser has to remember who sent it.
  await page.evaluate(() => localStorage.removeItem('token'))
  await page.goto(link)
  // The value is stored as JSON, so the quotation marks belong to it.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('source_member'))).toBe('"101"')
})

test('gifts are received when they are due, and shown one after the other', async () => {
  const { page, shop } = app
  const customer = memberOf('jiren')
  const before = shop.state.wallets.of(customer).point
  // Two gifts are due, and one of them is refused once. The other is shown meanwhile.
  shop.state.faults.set('/scenefestival/api/config/receive', {
    kind: 'refuse',
    message: '礼品已发完',
    times: 1,
  })
  await openAs('jiren', '/pages/member/index/index')
  await told('礼品已发完')
  await popup('生日贺礼').waitFor()
  await expect
    .poll(() => popup('生日贺礼').getByRole('listitem').allInnerTexts())
    .toEqual(
      [
        ['100积分', '用于下单时抵现或兑换商品等'],
        ['8.8元红包', '不可提现红包'],
        ['9.50折', '用于下单时抵现或兑换商品等'],
      ].map((lines) => [...lines, '立即查看'].join('\n\n')),
    )
  expect(shop.state.wallets.of(customer).point).toBe(before + 100)
  await button(`${before + 100} 积分`).waitFor()
  // The records open above the popup, which is still there afterwards.
  for (const [place, record] of ['领取生日贺礼', '领取生日贺礼', '有效期'].entries()) {
    await popup('生日贺礼').getByRole('button', { name: '立即查看' }).nth(place).tap()
    await page.getByText(record).first().waitFor()
    // The place in the list picks the pattern: points, balance, coupons. The fallback fits no
    // pathname, since each begins with a slash.
    expect(new URL(page.url()).pathname).toMatch(
      [/point_detail$/, /balance_detail$/, /coupon$/][place] ?? /^$/,
    )
    // The second gift has to wait as long as the first one is open.
    await expect.poll(() => popup('迎新采购节').count()).toBe(0)
    await page.goBack()
  }
  await popup('生日贺礼').getByRole('button', { name: '关闭' }).tap()
  // This gift was refused at first, and received when the screen showed again.
  await popup('迎新采购节').getByRole('button', { name: '关闭' }).tap()
  // The birthday brought 100 points and the second gift adds 60, so each has been credited once.
  await expect.poll(() => shop.state.wallets.of(customer).point).toBe(before + 160)
  await button(`${before + 160} 积分`).waitFor()
  await button(`${shop.state.coupons.usable(customer.member_id).length} 优惠券`).waitFor()
  await popup('迎新采购节').waitFor({ state: 'hidden' })
})
