/*
 * Drives the shop's mobile screens in a browser and compares three things: what the customer sees,
 * what the app sends and what the simulated shop's state holds afterwards. The subjects are
 * balance, withdrawals, payout accounts, recharges, points, cards and the login that leads back. A
 * typical test opens a screen as some member, sets a fault or holds back an answer, taps through
 * the form, and then checks both the message and the state. Recorders, faults and routes have to
 * be in place before the tap or page load that they are meant to catch. Expected balances and
 * counts are mostly worked out from a value read beforehand.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { timeText, useApp } from './support/app.ts'

/**
 * The helpers are taken out once here, but `page` and `shop` are read from `app` inside each test
 * or at each call.
 */
const app = useApp()
const { button, field, loseAnswer, openAs, reads, memberOf, told } = app
const member = '/otherpages/member'

/**
 * Compares the path alone, so a query such as `?id=1` doesn't keep it from matching.
 */
const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)
/**
 * Looks the wallet up anew at each call. A test that needs the balance from before a step must
 * therefore keep the value, not call this again later.
 */
const walletOf = (username: string) => app.shop.state.wallets.of(memberOf(username))
/**
 * The newest withdrawal comes first, which is why tests read `[0]` right after applying.
 */
const withdrawalsOf = (username: string) => app.shop.state.withdrawals.of(memberOf(username).member_id)

/** How many there are in a list. Scrolls to its end, where the next page loads. */
async function countAll(rows: Locator) {
  // `count()` doesn't wait for rows still loading, so one call may return too few. Callers poll
  // this function: each pass scrolls further down and lets another page load until the number
  // fits.
  await rows.last().scrollIntoViewIfNeeded()
  return rows.count()
}

test('a customer withdraws money to a chosen account, and sees what became of it and of earlier ones', async () => {
  const { page, shop } = app
  // The clock has to be replaced before the app starts its timers. Otherwise `fastForward` below
  // couldn't skip the wait for an unconfirmed withdrawal.
  await page.clock.install()
  await openAs('kangning', `${member}/balance/balance`)
  const { balance, balance_money } = walletOf('kangning')
  // `balance_money` is the part that can be withdrawn, `balance` the part that can't. Both are
  // strings of yuan, so they become numbers before they are added.
  const before = Number(balance_money)
  const total = (before + Number(balance)).toFixed(2)
  await reads(`账户余额（元） ${total} 可提现余额（元） ${balance_money} 销退金额（元） ${balance}`)
  await button('提现').tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  // A browser doesn't know the customer's account at WeChat, which is no failure.
  expect(await page.getByText('请求失败').count()).toBe(0)
  await button('提现记录').tap()
  await arrived(`${member}/withdrawal/withdrawal`)
  await page.goBack()
  await reads(`可提现余额￥${balance_money} 全部提现 最低提现金额￥10.00，手续费0.5%`)
  await reads('提现中￥500.00，已提现￥3860.00')
  // One cent below the minimum of 10.00. The amount also has to survive the trip to the list of
  // accounts, which is checked after the return.
  await field('提现金额').fill('9.99')
  await page.getByText('6200 0000 0000 0101').tap()
  await page.getByRole('button', { name: 'kangning@example.com' }).tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  await page.getByText('kangning@example.com').waitFor()
  await expect.poll(() => field('提现金额').inputValue()).toBe('9.99')

  await button('申请提现').tap()
  await told('提现金额小于最低提现金额')
  await button('清空金额').tap()
  await expect.poll(() => field('提现金额').inputValue()).toBe('')
  await field('提现金额').fill('120.5')
  const applied = app.sentTo('/api/memberwithdraw/apply')
  // The first answer is unreadable, so the app can't tell whether the withdrawal was made. It
  // holds the customer back with a message instead of reporting a failure at once.
  shop.state.faults.set('/api/memberwithdraw/apply', { kind: 'rubbish', times: 1 })
  await button('申请提现').tap()
  // For 20 seconds the shop might still be working on it.
  await told('正在确认提现')
  // 21 seconds is just past the 20 for which the app keeps checking. Only then does it give up and
  // let the customer try again.
  await page.clock.fastForward(21_000)
  await told('网络异常，请稍后重试')
  // A double tap must not withdraw twice. The balance check below proves it: one withdrawal takes
  // 120.50, two would take 241.00.
  await button('申请提现').dblclick()
  await told('提现申请成功')
  expect(applied.at(-1)).toMatchObject({ apply_money: '120.5', applet_type: '0' })
  await arrived(`${member}/withdrawal/withdrawal`)
  expect(Number(walletOf('kangning').balance_money)).toBe(before - 120.5)
  // Newest first: the one just made, one that is skipped, then a paid and a refused one from the
  // shop's prepared data.
  const [made, , paid, refused] = withdrawalsOf('kangning')
  const time = timeText(made?.apply_time)
  await reads(`提现到支付宝 ${time} ￥120.50 待审核`)
  // Their colours tell them apart.
  for (const [look, state] of [
    ['paid', '已转账'],
    ['refused', '已拒绝'],
  ] as const) {
    const states = await page.locator(`.withdrawal-status--${look}`).allInnerTexts()
    // Comparing sets allows any number of rows with this look, but each must have the same text.
    // With no such row the set is empty and the check fails, too.
    expect(new Set(states)).toEqual(new Set([state]))
  }
  const person = '收款人： 周康宁'
  const card = `${person} 银行名称： 示例银行示例市城西支行 提现账号： 6200 0000 0000 0101`
  const paidAt = `申请时间： ${timeText(paid?.apply_time)} 转账时间： ${timeText(paid?.payment_time)}`
  // Each entry gives the amount that finds the record, then the texts on its detail screen. The
  // fee is 0.5%: 120.50 gives 0.6025, shown as 0.60, which leaves 119.90. For 860.00 it is 4.30,
  // which leaves 855.70.
  for (const [amount, ...texts] of [
    [
      '￥120.50',
      `￥120.50 待审核 提现单号： ${made?.withdraw_no} 复制 提现方式： 支付宝 ${person} 提现账号： kangning@example.com 手续费： ￥0.60 到账金额： ￥119.90`,
    ],
    ['￥860.00', `提现方式： 银行卡 ${card} 手续费： ￥4.30 到账金额： ￥855.70 ${paidAt}`],
    [
      '￥600.00',
      '拒绝原因： 收款户名与客户信息不一致',
      `${card} 申请时间： ${timeText(refused?.apply_time)}`,
    ],
  ] as const) {
    await page.getByRole('button', { name: amount }).tap()
    for (const text of texts) await reads(text)
    // The next amount is looked up in the list again, so each pass has to leave the detail screen.
    await page.goBack()
  }

  // Recording starts before the screen opens, so that `asked[0]` is the request for the unfiltered
  // list.
  const asked = app.sentTo('/api/memberaccount/page')
  await page.goto(`${member}/balance_detail/balance_detail`)
  await reads(`提现 申请提现 ${time} -120.50`)
  const entries = shop.state.wallets.entriesOf(memberOf('kangning'), ['balance', 'balance_money'])
  // Turns the shop's entries into the pairs that the screen should show. Amounts are whole cents:
  // -12050 becomes "-120.50", and a gain gets a plus sign, since `toFixed` writes only the minus.
  // Twelve entries are enough for the comparison, and `shown` cuts its rows to the same number.
  const booked = (some: typeof entries) =>
    some
      .slice(0, 12)
      .map(({ create_time, amount }) => [
        timeText(create_time),
        (amount > 0 ? '+' : '') + (amount / 100).toFixed(2),
      ])
  const shown = async () => {
    const rows = await page.getByRole('listitem').allInnerTexts()
    // The time and the amount are the last two lines of a row. Whatever stands before them, such
    // as the kind, is dropped.
    return rows.slice(0, 12).map((row) => row.split(/\n+/).slice(-2))
  }
  await expect.poll(shown).toEqual(booked(entries))
  // Only what was received stands out.
  const gained = page.locator('.ledger-record__amount--gained')
  // `count()` doesn't wait, so without this line the check for a minus would also pass on a list
  // that is still empty.
  await gained.first().waitFor()
  expect(await gained.filter({ hasText: '-' }).count()).toBe(0)
  expect(asked[0]).toMatchObject({ account_type: 'balance,balance_money', from_type: '0', date: '' })
  await field('类型').selectOption('提现')
  // The arrow beside the month opens the choice, too.
  await page.locator('.ledger-filter .line-icon').first().tap({ force: true })
  await button('确定').tap()
  // The first seven characters are the year and month. They serve as the `date` that the app
  // should send and as the prefix that selects the expected entries.
  const month = time.slice(0, 7)
  await expect.poll(() => asked.at(-1)).toMatchObject({ from_type: 'withdraw', date: month })
  // The list of kinds itself is invisible. It lies above the name of the chosen kind and the arrow, and takes their taps.
  await page.getByText('提现', { exact: true }).and(page.locator('[aria-hidden=true]')).waitFor()
  // Returns whether the select is visible, counting zero opacity as invisible, and whether it is
  // the topmost element at two points. These lie 5 pixels inside its left and right edges, at half
  // its height. The result wanted is `[false, true, true]`.
  const kinds = () =>
    field('类型').evaluate((list) => {
      const { left, right, top, bottom } = list.getBoundingClientRect()
      const taken = [left + 5, right - 5].map(
        (x) => document.elementFromPoint(x, (top + bottom) / 2) === list,
      )
      return [list.checkVisibility({ opacityProperty: true }), ...taken]
    })
  await expect.poll(kinds).toEqual([false, true, true])
  const withdrawn = entries.filter(
    ({ from_type, create_time }) => from_type === 'withdraw' && timeText(create_time).startsWith(month),
  )
  await expect.poll(shown).toEqual(booked(withdrawn))
  // A shared red packet leads to what it has brought.
  await page.goto(`${member}/balance_detail/balance_detail?group_id=7&from_type=hongbao`)
  // The `group_id` of the address is sent as `related_id`, while `from_type` keeps its name.
  await expect.poll(() => asked.at(-1)).toMatchObject({ related_id: '7', from_type: 'hongbao' })
})

test('a customer buys a recharge with gifts, and finds them in the records', async () => {
  const { page, shop } = app
  await openAs('kangning', `${member}/balance/balance`)
  const before = Number(walletOf('kangning').balance_money)
  for (const [name, path] of [
    ['余额明细', `${member}/balance_detail/balance_detail`],
    ['充值记录', '/otherpages/recharge/order_list/order_list'],
  ] as const) {
    await button(name).tap()
    await arrived(path)
    await page.goBack()
  }
  const listed = app.sentTo('/memberrecharge/api/memberrecharge/page')
  // Without an advert, the screen explains all packages.
  await page.route('**/api/adv/detail', (route) =>
    route.fulfill({ json: { code: 0, data: { adv_list: [] } } }),
  )
  await button('充值').tap()
  await reads('1000元 售价 980.00 元 3000元 售价 2900.00 元')
  await reads('充值 3000.00 元赠送：300 积分，150 成长值，优惠券：全场满减券,大单采购券 充值 10000.00 元')
  // More than a page of them.
  const { recharges } = shop.state
  for (let more = 0; more < 10; more++) {
    // `recharges` is the shop's own array, so pushing to it changes what the shop lists. Each
    // addition is a copy of the first record with an order number of its own, from CZ0 to CZ9.
    recharges.push(...recharges.slice(0, 1).map((one) => ({ ...one, order_no: `CZ${more}` })))
  }
  await button('充值记录').tap()
  await arrived('/otherpages/recharge/order_list/order_list')
  await expect.poll(() => countAll(page.getByRole('article'))).toBe(recharges.length)
  await page.goBack()
  // All packages at once.
  expect(listed[0]).toMatchObject({ page_size: '100', page: '1' })
  await button('其他金额').tap()
  await button('关闭').tap()
  await button('关闭').waitFor({ state: 'detached' })
  await button('其他金额').tap()
  await button('充值').tap()
  await told('请输入充值金额')
  // The keys build up the amount: the leading zero is dropped, 1, 2 and 5 make 125, and the last
  // key deletes the 5, which leaves 12.
  for (const key of ['0', '1', '2', '5', '删除']) await button(key).tap()
  await reads('12元 售价12元', page.getByRole('dialog'))
  await button('充值').tap()
  await page.getByText('支付金额12.00元').waitFor()
  const created = app.sentTo('/memberrecharge/api/ordercreate/create')
  await button('确认支付').tap()
  await button('取消').tap()
  await page.waitForURL('**/pay/result/result?*')
  // `toMatchObject` on an array also compares its length, so exactly one order was created. A
  // freely chosen amount has no package, hence the `recharge_id` of 0.
  expect(created).toMatchObject([{ recharge_id: '0', face_value: '12' }])
  await page.goBack()
  // Refuses a single order. The same package is chosen again below and then goes through.
  const stopped = { kind: 'refuse', message: '充值已暂停', times: 1 } as const
  shop.state.faults.set('/memberrecharge/api/ordercreate/create', stopped)
  await page.getByRole('button', { name: '3000元' }).tap()
  await button('确认支付').tap()
  await told('充值已暂停')
  await page.getByRole('button', { name: '3000元' }).tap()
  await page.getByText('支付金额2900.00元').waitFor()
  await reads('充值 3000.00 元赠送：300 积分，150 成长值，优惠券X2')
  const chosen = page.locator('.recharge__package--chosen')
  expect(await chosen.allInnerTexts()).toEqual([expect.stringContaining('3000元')])
  await button('确认支付').tap()
  await button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // The face value of 3000 is credited, not the price of 2900 that was paid. `toBeCloseTo` allows
  // for the rounding errors of adding fractions.
  expect(Number(walletOf('kangning').balance_money)).toBeCloseTo(before + 3000)
  await button('充值记录').tap()
  // The newest recharge is first. The empty object keeps the destructuring from throwing if there
  // is none; the text check after it would then fail.
  const { order_no, create_time } = shop.state.recharges[0] ?? {}
  await reads(`${order_no} 充值成功 ${timeText(create_time)} ￥2900.00 赠送:300积分、150成长值、优惠券x2`)
  // The balance below has loaded again.
  await page.goBack()
  await arrived('/otherpages/recharge/list/list')
  // Only the package has gifts.
  await page.getByText('优惠券X2').waitFor()
  await button('其他金额').tap()
  // Opening the choice of a free amount also has to undo the choice of the package, so its gifts
  // and its highlight both disappear.
  await expect.poll(() => page.getByText('优惠券X2').count()).toBe(0)
  expect(await chosen.count()).toBe(0)
  await button('关闭').tap()
  await button('关闭').waitFor({ state: 'detached' })
  await page.goBack()
  await reads(`可提现余额（元） ${(before + 3000).toFixed(2)} 销退金额`)
  // A coupon that was shared among friends is like any other.
  await page.route('**/api/coupon/memberpage*', async (route) => {
    // Fetches the real answer and changes just the kind of coupon in its text, so everything else
    // about the coupons stays as the shop sends it.
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll('"reward"', '"divideticket"') })
  })
  await page.goto(`${member}/coupon/coupon`)
  await reads(/￥30 满300\.00元可用 全场满减券 去使用 有效期：/)
  await reads(/9折 满200\.00元可用 饮片折扣券 去使用 指定商品\(最大优惠50\.00元\) 有效期：/)
  // Without the packages, the customer can still choose an amount.
  const fault = { kind: 'refuse', message: '充值套餐已停用', times: 1 } as const
  shop.state.faults.set('/memberrecharge/api/memberrecharge/page', fault)
  await page.goto('/otherpages/recharge/list/list')
  await told('充值套餐已停用')
  await button('其他金额').waitFor()
})

test('a withdrawal whose answer got lost is found by its member, even after a different member’s login', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const count = () => shop.state.withdrawals.of(customer.member_id).length
  const before = count()
  const form = `${member}/apply_withdrawal/apply_withdrawal`
  // `localStorage` belongs to an origin, so a page of the app must be open before the token can be
  // stored. Only the token is set, not `userInfo`: the app starts with a login whose member it
  // doesn't know yet.
  await page.goto('/')
  await page.evaluate(
    (text) => localStorage.setItem('token', text),
    JSON.stringify(shop.state.logIn(customer)),
  )
  await page.goto(form)
  await field('提现金额').fill('100')
  await page.getByText('6200 0000 0000 0101').waitFor()
  await loseAnswer('/api/memberwithdraw/apply')
  // The shop can't say either whether the request has arrived.
  page.on('request', (request) => {
    if (!request.url().includes('/api/memberwithdraw/apply')) return
    shop.state.faults.set('/api/memberwithdraw/page', { kind: 'rubbish' })
  })
  await button('申请提现').tap()
  await told('正在确认提现')
  // The phone learns meanwhile whose login it is.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('userInfo'))).not.toBeNull()

  // Opens the form again after the switch, as that is where the app decides whether a withdrawal
  // is still unconfirmed for the present member.
  const switchTo = async (nickname: string) => {
    await page.goto(`${member}/multiaccount/index`)
    await page.locator('article', { hasText: nickname }).getByRole('button', { name: '切换' }).tap()
    await arrived('/pages/member/index/index')
    await page.goto(form)
  }
  // The other member must get the ordinary form. Being led to the records here would mean that the
  // open withdrawal was ascribed to the wrong login.
  await switchTo('康宁大药房城西店')
  // From here on the shop can list withdrawals again, so the return to the first member can settle
  // the open one.
  shop.state.faults.clear()
  await field('提现金额').waitFor()
  await switchTo(customer.nickname)
  await arrived(`${member}/withdrawal/withdrawal`)
  // Exactly one more: the lost withdrawal was recognised in the list and not sent a second time.
  expect(count()).toBe(before + 1)
})

test('a customer can withdraw the whole balance while the shop can’t list the earlier withdrawals', async () => {
  const { shop } = app
  const before = withdrawalsOf('kangning').length
  // Without `times` the refusal holds for the whole test, so both attempts below happen without a
  // list of earlier withdrawals.
  shop.state.faults.set('/api/memberwithdraw/page', { kind: 'refuse', message: '系统繁忙' })
  await openAs('kangning', `${member}/apply_withdrawal/apply_withdrawal`)
  await app.page.getByText('6200 0000 0000 0101').waitFor()
  await button('全部提现').tap()
  // Meanwhile the customer pays with the balance on a different phone.
  shop.state.wallets.payOrder(memberOf('kangning'), 0, { balance: 20_000, points: 0 })
  await button('申请提现').tap()
  await told('提现金额超出可提现金额')
  // Read after the payment, so this is the reduced balance. The screen has to show it after the
  // refusal, and the second attempt withdraws exactly this much.
  const { balance_money } = walletOf('kangning')
  await reads(`可提现余额￥${balance_money}`)
  await button('全部提现').tap()
  await button('申请提现').tap()
  await told('提现申请成功')
  // One more, not two: the attempt with the outdated amount left no withdrawal behind.
  expect(withdrawalsOf('kangning')).toHaveLength(before + 1)
  expect(withdrawalsOf('kangning')[0]).toMatchObject({
    amount: Math.round(Number(balance_money) * 100),
    to: {
      transfer_type: 'bank',
      realname: '周康宁',
      mobile: '13800000101',
      bank_name: '示例银行示例市城西支行',
      account_number: '6200 0000 0000 0101',
    },
  })
})

test('a withdrawal isn’t sent once the customer has gone back', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const count = () => shop.state.withdrawals.of(customer.member_id).length
  const [last] = shop.state.withdrawals.of(customer.member_id)
  // More than a page of them.
  for (let more = 0; last && more < 10; more++) shop.state.withdrawals.apply(customer, 1000, last.to)
  const before = count()
  await openAs('kangning', `${member}/balance/balance`)
  // Has to start on a screen with the 提现 button, which is the balance. It waits for the account
  // because a tap on 申请提现 before that wouldn't send anything.
  const fillIn = async () => {
    await button('提现').tap()
    await field('提现金额').fill('20')
    await page.getByText('6200 0000 0000 0101').waitFor()
  }
  await fillIn()
  // The app asks for the earlier withdrawals before it sends a new one. Holding that answer
  // creates the moment in which the customer can leave: wait for the request, go back, then let
  // the answer through.
  const records = await app.holdAnswer('/api/memberwithdraw/page')
  await button('申请提现').tap()
  await records.asked
  await page.goBack()
  records.release()
  await fillIn()
  await loseAnswer('/api/memberwithdraw/apply')
  await button('申请提现').tap()
  await arrived(`${member}/withdrawal/withdrawal`)
  // If the abandoned attempt had gone on after the release, there would be two more here. The lost
  // answer doesn't matter, since the app finds the withdrawal among the records.
  expect(count()).toBe(before + 1)
  await expect.poll(() => countAll(page.getByRole('button', { name: /^提现到/ }))).toBe(before + 1)
  // The next one isn't taken for the one whose answer got lost.
  await page.goBack()
  // Same amount and same account as before, so the two withdrawals differ in nothing that the
  // customer entered. It must still count as a new one.
  await fillIn()
  await button('申请提现').tap()
  await arrived(`${member}/withdrawal/withdrawal`)
  expect(count()).toBe(before + 2)
})

test('money only goes to the account that the customer sees', async () => {
  const { page, shop } = app
  const { member_id } = memberOf('kangning')
  const before = shop.state.withdrawals.of(member_id).length
  const busy = { kind: 'refuse', message: '系统繁忙，请稍后再试', times: 1 } as const
  // Fails just the first load of the account. The tap on 申请提现 then finds none on the screen, and
  // the app loads it again instead of sending.
  shop.state.faults.set('/api/memberbankaccount/defaultinfo', busy)
  await openAs('kangning', `${member}/apply_withdrawal/apply_withdrawal`)
  await field('提现金额').fill('100')
  await button('申请提现').tap()
  await told('加载中')
  await page.getByText('6200 0000 0000 0101').waitFor()
  // The customer changes the default account on another phone.
  shop.state.bankAccounts.makeDefault(member_id, '2')
  // The app asks for the default account once more on each tap. If that answer is unreadable, it
  // can't know whether the shown account still holds, so nothing is sent.
  shop.state.faults.set('/api/memberbankaccount/defaultinfo', { kind: 'rubbish', times: 1 })
  await button('申请提现').tap()
  await told('提现账户加载失败')
  await button('申请提现').tap()
  // Now the answer names a different account than the screen. The app shows the new one and wants
  // another tap, and the count below proves that no money has moved so far.
  await told('提现账户已变更')
  await page.getByText('kangning@example.com').waitFor()
  expect(shop.state.withdrawals.of(member_id)).toHaveLength(before)
  await button('申请提现').tap()
  await arrived(`${member}/withdrawal/withdrawal`)
  expect(shop.state.withdrawals.of(member_id)[0]?.to.account_number).toBe('kangning@example.com')
})

test('a customer without an account for payouts adds one on the way to a withdrawal', async () => {
  const { page, context, shop } = app
  // An init script runs before the page's own scripts on every load, so the app finds `appShell`
  // from its start. The code it hands out reappears in the two ids that are checked below.
  await context.addInitScript(() =>
    Object.assign(window, { appShell: { versionCode: 100, wechatCode: async () => 'code' } }),
  )
  // 1000 cents are 10.00, the amount withdrawn at the end of this test and just the minimum.
  const gift = { account: 'balance_money', amount: 1000, from_type: 'fenxiao', type_tag: 1 } as const
  shop.state.wallets.book(memberOf('jiren'), gift)
  const linked = app.sentTo('/api/member/updateMemberOpenid')
  // The shop may refuse to name an account while there is none.
  shop.state.faults.set('/api/memberbankaccount/defaultinfo', { kind: 'refuse', message: '暂无提现账户' })
  await openAs('jiren', `${member}/balance/balance`)
  await button('提现').tap()
  // Without these ids the shop can't pay to WeChat.
  await expect.poll(() => linked).toMatchObject([{ weapp_openid: 'openid-code', wx_unionid: 'unionid-code' }])
  await button('申请提现').tap()
  await told('请先添加提现方式')
  await button('还没有账户去创建').tap()
  shop.state.faults.clear()
  await button('新增账户').tap()
  await field('账户类型').selectOption('支付宝')
  await field('姓名').fill('孙济仁')
  await field('手机号码').fill('13800000104')
  await button('保存').tap()
  await page.getByText('请输入提现账号').last().waitFor()
  // The app removes the spaces and turns the full-width ＠ into an ordinary one. The misspelt name
  // stays, and is what the edit below corrects.
  await field('提现账号').fill(' jirne＠ example.com ')
  await button('保存').tap()
  await told('添加成功')
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  await page.getByRole('button', { name: 'jirne@example.com' }).tap()
  await button('修改').tap()
  await field('提现账号').fill('jiren@example.com')
  await button('保存').tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  await page.getByText('jiren@example.com').waitFor()
  const accounts = () => shop.state.bankAccounts.of(memberOf('jiren').member_id)
  const person = { realname: '孙济仁', mobile: '13800000104' }
  // The first account becomes the default without being asked to.
  const first = { ...person, withdraw_type: 'alipay', bank_account: 'jiren@example.com', is_default: 1 }
  expect(accounts()).toMatchObject([first])

  // A second account doesn't replace the first one unasked.
  await page.getByRole('button', { name: 'jiren@example.com' }).tap()
  await button('新增账户').tap()
  await expect.poll(() => page.title()).toBe('新增账户')
  await field('账户类型').selectOption('银行卡')
  await button('保存').tap()
  // All the missing fields are reported after a single tap, not one after another.
  for (const missing of ['姓名', '手机号', '银行名称', '提现账号']) {
    await page.getByText(`请输入${missing}`, { exact: true }).last().waitFor()
  }
  await field('姓名').fill('孙济仁')
  await field('手机号码').fill('13800000104')
  await field('银行名称').fill('示例银行')
  await field('提现账号').fill('6200 0000 0000 0104')
  await button('保存').tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  await page.getByText('jiren@example.com').waitFor()
  const second = { withdraw_type: 'bank', branch_bank_name: '示例银行', bank_account: '6200000000000104' }
  // The number is stored without the spaces that were typed, and the new account isn't the
  // default.
  expect(accounts()).toMatchObject([first, { ...person, ...second, is_default: 0 }])

  // An account at WeChat has no number. It is offered first.
  await page.getByRole('button', { name: 'jiren@example.com' }).tap()
  await button('新增账户').tap()
  // No kind is selected this time, so the form's own first choice, WeChat, is what gets saved.
  await field('姓名').fill('孙济仁')
  await field('手机号码').fill('13800000104')
  await button('保存').tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)
  expect(accounts()[2]).toMatchObject({ ...person, withdraw_type: 'wechatpay', bank_account: '' })
  await page.getByRole('button', { name: 'jiren@example.com' }).tap()
  await reads('孙济仁 13800000104 默认 提现账号：jiren@example.com 账号类型 ：支付宝')
  await page.getByRole('article').filter({ hasText: '微信' }).getByRole('button').first().tap()
  await button('提现到 微信默认钱包').waitFor()
  await field('提现金额').fill('10')
  await button('申请提现').tap()
  await told('提现申请成功')
  expect(withdrawalsOf('jiren')[0]?.to).toMatchObject({ ...person, transfer_type: 'wechatpay' })
})

test('a visitor sees the balance after the login, without recharges and withdrawals while there are none', async () => {
  const { page, shop } = app
  const recharges = '**/memberrecharge/api/memberrecharge/config*'
  const withdrawals = '**/api/memberwithdraw/config*'
  // Answers in place of the shop, which itself stays switched on. The patterns end in `*` so that
  // they also match an address with a query.
  const switchOff = (path: string) =>
    page.route(path, (route) => route.fulfill({ json: { code: 0, data: { is_use: 0 } } }))
  await switchOff(recharges)
  await app.page.goto(`${member}/balance/balance`)
  await button('立即登录').tap()
  await app.logIn('kangning')
  await arrived(`${member}/balance/balance`)
  await app.page.getByText(walletOf('kangning').balance_money).waitFor()
  // Waiting for this button first makes sure that the actions have appeared before the other one
  // is declared absent.
  await button('提现').waitFor()
  await expect.poll(() => app.page.getByRole('button', { name: '充值' }).count()).toBe(0)
  await switchOff(withdrawals)
  await page.reload()
  await app.page.getByText(walletOf('kangning').balance_money).waitFor()
  await expect.poll(() => button('提现').count()).toBe(0)
  // Neither is there while its add-on is off.
  for (const path of [recharges, withdrawals]) await page.unroute(path)
  for (const [addon, hidden, other] of [
    ['memberrecharge', '充值', '提现'],
    ['memberwithdraw', '提现', '充值'],
  ] as const) {
    shop.state.addons[addon] = 0
    await page.reload()
    await button(other).waitFor()
    await expect.poll(() => button(hidden).count()).toBe(0)
    // Switched on again, since the next pass expects this button to be visible while the other is
    // hidden.
    shop.state.addons[addon] = 1
  }
  await button('返回').tap()
  await arrived('/pages/member/index/index')

  await app.changeAnswer('/api/memberwithdraw/info*', ({ data }) => (data.config = { is_use: 0 }))
  await page.goto(`${member}/apply_withdrawal/apply_withdrawal`)
  await arrived('/pages/member/index/index')
  shop.state.addons.coupon = 0
  await page.goto(`${member}/coupon/coupon`)
  await told('商家未开启优惠券')
})

const fenxiao = '/otherpages/fenxiao'
/** Where the login that is open leads to. */
const back = () => decodeURIComponent(new URL(app.page.url()).searchParams.get('back') ?? '')

test('the login that a visitor agrees to leads back to what was to be seen', async () => {
  const { page } = app
  // These screens open for a visitor and offer a button. The login comes up only once it is
  // tapped, unlike the screens of the next test.
  for (const screen of [
    `${member}/account/account`,
    `${member}/signin/signin`,
    `${member}/level/level`,
    `${member}/coupon/coupon`,
    `${member}/point/point`,
    '/otherpages/recharge/order_list/order_list',
    `${fenxiao}/index/index`,
    `${fenxiao}/order/order`,
    `${fenxiao}/withdraw_list/withdraw_list`,
    `${fenxiao}/bill/bill`,
    `${fenxiao}/team/team`,
    `${fenxiao}/promote_code/promote_code`,
  ]) {
    await page.goto(screen)
    await button('立即登录').tap()
    await expect.poll(back).toBe(screen)
  }
  // The packages can be seen without a login.
  await page.goto('/otherpages/recharge/list/list')
  await page.getByRole('button', { name: '500元' }).first().tap()
  await button('立即登录').tap()
  await expect.poll(back).toBe('/otherpages/recharge/list/list')
})

test('a screen that needs a login opens it, and comes back after it', async () => {
  const { page } = app
  for (const screen of [
    `${member}/apply_withdrawal/apply_withdrawal`,
    `${member}/withdrawal/withdrawal`,
    `${fenxiao}/withdraw_apply/withdraw_apply`,
    `${fenxiao}/level/level`,
    `${fenxiao}/follow/follow`,
    `${fenxiao}/apply/apply`,
  ]) {
    await page.goto(screen)
    await expect.poll(back).toBe(screen)
  }
  // A single record leads back to what it belongs to.
  for (const [record, list] of [
    [`${member}/withdrawal_detail/withdrawal_detail?id=1`, `${member}/withdrawal/withdrawal`],
    [`${member}/point_detail/point_detail`, `${member}/point/point`],
  ] as const) {
    await page.goto(record)
    await expect.poll(back).toBe(list)
  }
})

test('a refused change of the default account isn’t shown as done, and the former one can be deleted', async () => {
  const { page, shop } = app
  await openAs('kangning', `${member}/account/account?back=${member}/apply_withdrawal/apply_withdrawal`)
  shop.state.faults.set('/api/memberbankaccount/setdefault', { kind: 'refuse', message: '账户已停用' })
  await page.getByRole('button', { name: 'kangning@example.com' }).tap()
  await told('账户已停用')
  // The address names a screen to return to after a choice. A refused choice mustn't take that
  // way.
  expect(new URL(page.url()).pathname).toBe(`${member}/account/account`)

  // Here `data` says that it is done, not the code.
  await page.route('**/api/memberbankaccount/setdefault', (route) =>
    route.fulfill({ json: { code: 1, message: '', data: '1' } }),
  )
  await page.getByRole('button', { name: 'kangning@example.com' }).tap()
  await arrived(`${member}/apply_withdrawal/apply_withdrawal`)

  await page.unroute('**/api/memberbankaccount/setdefault')
  shop.state.faults.clear()
  await page.goto(`${member}/account/account`)
  await reads('银行名称 ：示例银行示例市城西支行（尾号0101） 账号类型 ：银行')
  await page.getByRole('button', { name: 'kangning@example.com' }).tap()
  await reads('周康宁 13800000101 默认 提现账号：kangning@example.com')
  // Only the default account can't be deleted.
  const refuse = (path: string) =>
    shop.state.faults.set(path, { kind: 'refuse', code: 1, message: '账户正在使用', times: 1 })
  refuse('/api/memberbankaccount/delete')
  // There are two accounts, and the default one has no such button, so the name is enough to find
  // the right one.
  await button('删除').tap()
  await button('确定').tap()
  // A failed deletion shows the app's own words, whereas a failed edit below shows the shop's
  // message.
  await told('删除失败')
  await button('删除').tap()
  await page.getByRole('dialog').getByText('示例银行示例市城西支行（尾号0101）').waitFor()
  await button('确定').tap()
  await told('删除成功')
  await expect.poll(() => page.getByRole('article').count()).toBe(1)
  await page.getByText('kangning@example.com').waitFor()
  await button('修改').tap()
  await expect.poll(() => page.title()).toBe('编辑账户')
  await field('姓名').fill('周宁')
  refuse('/api/memberbankaccount/edit')
  await button('保存').tap()
  await page.getByRole('alert').filter({ hasText: '账户正在使用' }).waitFor()
  await button('保存').tap()
  await told('修改成功')
  await arrived(`${member}/account/account`)
  await reads('周宁 13800000101 默认 提现账号：kangning@example.com')
})

test('the records of points first show the order that they were opened for, and lead to it', async () => {
  const { page, shop } = app
  const order = shop.state.orders.of(101).findLast(({ status }) => status === 'completed')
  // Collects the `related_id` of each request for records, in order. A request without one would
  // add null.
  const asked: (string | null)[] = []
  page.on('request', (request) => {
    if (request.url().includes('/api/memberaccount/page')) {
      asked.push(new URLSearchParams(request.postData() ?? '').get('related_id'))
    }
  })
  const related = `related_id=${order?.order_id}&from_type=memberconsume`
  await openAs('kangning', `${member}/point_detail/point_detail?${related}`)
  await page.getByRole('button', { name: '消费奖励' }).waitFor()
  await expect.poll(() => page.getByRole('listitem').count()).toBe(1)
  await page.getByRole('button', { name: '消费奖励' }).tap()
  // The order is for virtual goods.
  await arrived('/copyPage/order/detail_virtual/detail_virtual')
  await page.getByText(order?.order_no ?? '').waitFor()
  await page.goBack()
  const id = String(order?.order_id)
  // Asked once on opening and once on coming back from the order, both times for this order alone.
  await expect.poll(() => asked).toEqual([id, id])

  await field('类型').selectOption('积分兑换')
  await page.getByText('积分商城兑换').first().waitFor()
  // Choosing another kind drops the order: its id gives way to 0. Otherwise the list would stay
  // limited to that order.
  expect(asked).toEqual([id, id, '0'])

  // A reward can have a source that the shop doesn't list. From there, the customer can choose all records.
  await page.goto(`${member}/point_detail/point_detail?from_type=anniversary`)
  await page.getByText('暂无').waitFor()
  // The select has no option for this source, so it falls back to the empty value while the list
  // keeps to what the address asked for.
  await expect.poll(() => field('类型').inputValue()).toBe('')
  await field('类型').selectOption('全部')
  await page.getByText('积分商城兑换').first().waitFor()
})

test('a customer who thinks twice about a card gets it for the period that was chosen last', async () => {
  const { page, shop } = app
  const orders = app.sentTo('/api/ordercreate/create')
  await openAs('baihe', `${member}/card_buy/card_buy`)
  await button('月卡 ￥9.90/月').tap()
  await button('周卡 ￥3.90/周').tap()
  await button('立即开通 ￥3.90/周').tap()
  await page.getByText('支付金额3.90元').waitFor()
  await button('确认支付').tap()
  await button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(orders).toMatchObject([{ period_unit: 'week' }])
  const end = shop.state.cards.heldBy(memberOf('baihe'))?.end.getTime() ?? 0
  // Milliseconds divided by the length of a day. A few seconds have passed since the purchase, so
  // the quotient is slightly below 7 and has to be rounded. Without a card `end` is 0 and the
  // result far below zero.
  expect(Math.round((end - Date.now()) / 86_400_000)).toBe(7)
})
