/*
 * Drives the payout screens in a real page and compares what they show and send with the shop's
 * state, which the tests hold in hand. Expected amounts come from functions such as statementsOf,
 * payoutTotals and withdrawable, so most follow the state and aren't fixed numbers. Tests also
 * change that state directly, to set faults or to request a payout behind the page's back.
 * Requests are recorded from the moment sentTo is called, so it comes before the step that sends
 * them. The last test uses the same tools for the form that registers missing goods.
 */
import { expect, test } from 'vitest'
import { applyFor, payoutsOf, payoutTotals, statementsOf, withdrawable } from '../shop/staff/payouts.ts'
import { timeText, useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

/**
 * Only the helpers are taken out here. Each test reads page and shop from app itself, and so gets
 * what app holds while that test runs.
 */
const app = useApp()
const { button, field, openAs, reads, told } = app
const cashOut = '/subcontractingPages/cashOut'

/**
 * Compares the path alone, so a query string doesn't matter.
 */
const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)

/**
 * Amounts in the state are whole cents: 1000 becomes ￥10.00. The default of 0 also covers an
 * undefined amount from an optional chain. Some screens print the narrower sign ¥, and their texts
 * are put together by hand below.
 */
const yuan = (cents = 0) => `￥${(cents / 100).toFixed(2)}`

test('the statements that a salesman has ticked are paid out once, to the chosen account', async () => {
  const { page, shop } = app
  const before = shop.state.payouts.length
  // The clock must be installed before the app loads, so that the app's timers are the ones
  // fastForward moves later.
  await page.clock.install()
  // Fields of a statement that the app doesn't read are sent back with it.
  await app.changeAnswer('/staff/api/SalesmanWithdrawal/statistics', ({ data }) => {
    // The rows may be the answer's data itself or lie one level deeper, and both shapes are
    // handled.
    for (const row of data.data ?? data) row.batch = { no: '07' }
  })
  const sent = app.sentTo('/SalesmanWithdrawal/apply')
  const salesman = app.memberOf('linxiao')
  const { can, paid, applied } = payoutTotals(shop.state, salesman)
  await openAs('linxiao', '/subcontractingPages/business/business')
  await button('申请提现').tap()
  await reads(`可提现额度 ${yuan(can)} 已提现 ${yuan(paid)} 提现中 ${yuan(applied)}`)
  await isClear(page)
  await button('提现').tap()
  await button('提现').tap()
  await told('请选择提现数据')
  const statement = (kind: string) => page.getByRole('article').filter({ hasText: kind }).first()
  const [commission, reward] = [
    statement('佣金').getByRole('checkbox'),
    statement('奖励').getByRole('checkbox'),
  ]
  // A tap anywhere on the card ticks it.
  await statement('佣金').tap({ position: { x: 150, y: 20 } })
  await expect.poll(() => commission.isChecked()).toBe(true)
  await reward.check()
  // A look at what is behind a statement changes nothing.
  await statement('奖励').getByText('查看详情').tap()
  await arrived('/subcontractingPages/awardList/awardList')
  await page.goBack()
  // Ticks and sums are read only after the guard element has left the page.
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  const open = statementsOf(shop.state, salesman).filter(({ status }) => status === 'open')
  // Takes the first open statement of each kind, which has to be the card ticked above, so the
  // page and statementsOf must list them in the same order. The sum uses what is left of a
  // statement, not its full amount: 12345 and 5000 left give ￥173.45.
  const [earned, rewarded] = (['order', 'reward'] as const).map(
    (kind) => open.find((each) => each.kind === kind)?.left ?? 0,
  )
  await reads(`本次提现金额 ${yuan((earned ?? 0) + (rewarded ?? 0))}`)
  await reads('最低提现¥10，最高提现¥20000，手续费为1%')
  await isClear(page)

  // The accounts lead back to the same form.
  await page.getByText('6200 0000 0000 0015').tap()
  await page.getByRole('button', { name: '林晓' }).tap()
  await arrived(`${cashOut}/cashMoney`)
  // The tick has to survive the way to the accounts and back.
  await expect.poll(() => reward.isChecked()).toBe(true)
  await reward.uncheck()
  await reads(`本次提现金额 ${yuan(earned)} `)

  // Faults are keyed by the path in lower case, unlike the paths given to sentTo. With times at 1
  // only the first request is spoiled, and the attempt further down gets through.
  shop.state.faults.set('/staff/api/salesmanwithdrawal/apply', { kind: 'rubbish', times: 1 })
  await button('提现').tap()
  // For 20 seconds the shop might still be working on it.
  await told('正在确认提现')
  // 21 seconds is just past the 20 for which the page keeps waiting.
  await page.clock.fastForward(21_000)
  await told('网络异常，请稍后重试')
  await expect.poll(() => commission.isChecked()).toBe(true)
  // The failed attempt kept the tick, so the same statement can be sent again. The double click
  // checks that two quick taps make one payout.
  await button('提现').dblclick()
  await told('提现申请成功')
  await arrived('/subcontractingPages/business/business')
  // Cutting off the earlier payouts leaves those of this test. toMatchObject wants arrays of equal
  // length, so a second payout would fail here.
  const payouts = shop.state.payouts.slice(before)
  expect(payouts).toMatchObject([{ salesman_id: 915, kind: 'order', status: 'applied' }])
  // The last request counts, because the spoiled attempt was recorded too.
  expect(sent.at(-1)).toMatchObject({
    transfer_type: 'bank',
    realname: '林晓',
    mobile: '13800000015',
    bank_name: '示例银行示例市城西支行',
    account_number: '6200 0000 0000 0015',
    applet_type: '0',
  })
  // The statements travel as JSON text inside the data field. If nothing was sent, parsing the
  // empty string throws and the test fails.
  expect(JSON.parse(sent.at(-1)?.data ?? '')).toMatchObject([{ type: 'order', batch: { no: '07' } }])

  await button('申请提现').tap()
  const stateNames = { counting: '统计中', open: '待提现', applied: '提现中', paid: '已提现' }
  for (const each of statementsOf(shop.state, salesman).slice(0, 6)) {
    const label = each.kind === 'order' ? '佣金' : '奖励'
    await reads(`${label} ${yuan(each.amount)} ${each.month} ${stateNames[each.status]}`)
  }
  // All of them, even those of more than a page.
  expect(await page.getByRole('article').count()).toBe(statementsOf(shop.state, salesman).length)
  const orders = app.sentTo('/staff/api/SalesmanOrder/page')
  await page.getByRole('article').filter({ hasText: '佣金' }).getByText('查看详情').first().tap()
  const latest = statementsOf(shop.state, salesman).find(({ kind }) => kind === 'order')
  // The orders are asked for from the first day of the statement's month: 2026-02 gives
  // 2026-02-01.
  await expect.poll(() => orders[0]).toMatchObject({ create_time: `${latest?.month}-01`, status: '2' })
  await page.goBack()
  await button('统计明细').tap()
  await arrived(`${cashOut}/statistics`)
  await page.goBack()
  await button('提现明细').tap()
  // The check above has proved that there is one payout, so the default only satisfies the types.
  const [{ amount, month, created_at } = { amount: 0, month: '', created_at: 0 }] = payouts
  const times = `统计时间： ${month} 申请时间： ${timeText(created_at)}`
  // A payout still waiting is listed with a minus. The refused one in the next test has a plus.
  await reads(`佣金 林晓 -${yuan(amount)} ${times} 提现类型： 银行卡 待审核`)
})

test('a salesman finds payouts by kind, time and state, and what is behind a statement', async () => {
  const { page, shop } = app
  const salesman = app.memberOf('linxiao')
  const refused = payoutsOf(shop.state, salesman).find(({ status }) => status === 'refused')
  const { month = '', amount = 0, created_at = 0, audit_time = 0 } = refused ?? {}
  const asked = app.sentTo('/SalesmanWithdrawal/withdrawalList')
  // An init script runs again on every page load. The check of the query keeps the stored dates to
  // the first visit, so the later ones start without this write.
  await page.addInitScript(() => {
    if (location.search.includes('needTime'))
      localStorage.setItem('cashOut_time', '["2026-02-01","2026-02-28"]')
  })
  await openAs('linxiao', `${cashOut}/list?needTime=true`)
  // The stored days are sent as they are for the time of request, and cut to months for the
  // statements: 2026-02-01 becomes 2026-02.
  await expect
    .poll(() => asked[0])
    .toMatchObject({
      apply_start_time: '2026-02-01',
      apply_end_time: '2026-02-28',
      start_date: '2026-02',
      end_date: '2026-02',
    })
  await expect.poll(() => page.title()).toBe('提现明细')
  await page.goto(`${cashOut}/list?serch=奖励`)
  // Waits for an amount first, since a count of no headings would also hold on a list that hasn't
  // loaded.
  await page.getByText('-￥').first().waitFor()
  await expect.poll(() => page.getByRole('heading', { name: '佣金' }).count()).toBe(0)

  // The date pickers have a 确定 of their own, so the button is looked up inside the filter's
  // dialog.
  const confirmFilter = () =>
    page.getByRole('dialog', { name: '筛选条件' }).getByRole('button', { name: '确定' }).tap()
  await button('筛选').tap()
  await button('佣金').tap()
  await isClear(page, '.filter-drawer')
  for (const section of ['申请时间', '统计时间']) {
    for (const name of ['开始时间', '结束时间']) {
      await page.getByRole('region', { name: section }).getByRole('button', { name }).tap()
      await page.getByRole('dialog', { name }).getByRole('button', { name: '确定' }).tap()
    }
  }
  await confirmFilter()
  // The pickers were confirmed untouched, so all four dates should be today. timeText takes
  // seconds, hence the division. Its first 10 characters are the day and the first 7 the month.
  const today = timeText(Date.now() / 1000).slice(0, 10)
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({
      type: 'order_withdraw',
      apply_start_time: today,
      apply_end_time: today,
      start_date: today.slice(0, 7),
      end_date: today.slice(0, 7),
    })
  await page.getByText('暂无提现记录').waitFor()
  await page.getByRole('tab', { name: '已通过' }).tap()
  await page.getByText('暂无已审核提现记录').waitFor()
  await button('筛选').tap()
  await button('重置').tap()
  await confirmFilter()
  const tabs = () => page.getByRole('tab').allInnerTexts()
  expect(await tabs()).toEqual(['全部', '待审核', '已通过', '已拒绝'])
  await page.getByRole('tab', { name: '已拒绝' }).tap()
  const times = `统计时间： ${month} 申请时间： ${timeText(created_at)} 驳回时间： ${timeText(audit_time)}`
  await reads(`佣金 林晓 +${yuan(amount)} ${times} 提现类型： 银行卡 已拒绝`)
  await isClear(page)
  await expect.poll(() => page.getByText('通过时间：').count()).toBe(0)
  await page.getByRole('tab', { name: '已通过' }).tap()
  const paid = payoutsOf(shop.state, salesman).findLast(({ status }) => status === 'paid')
  await reads(`通过时间： ${timeText(paid?.audit_time)} 提现类型： 银行卡 已通过`)

  const statements = app.sentTo('/SalesmanWithdrawal/statistics')
  await page.goto(`${cashOut}/statistics`)
  await page.getByRole('tab', { name: '奖励' }).tap()
  expect(await tabs()).toEqual(['全部', '佣金', '奖励'])
  await expect.poll(() => page.getByRole('article').filter({ hasText: '佣金' }).count()).toBe(0)
  await isClear(page)
  await button('筛选').tap()
  for (const name of ['开始时间', '截止时间']) {
    await page.getByRole('region', { name }).getByRole('button').tap()
    await page.getByRole('dialog', { name, exact: true }).getByRole('button', { name: '确定' }).tap()
  }
  await confirmFilter()
  // Here start_date and end_date carry whole days, while the list of payouts got months under the
  // same names. The chosen tab must stay in force beside the filter.
  const days = { start_date: today, end_date: today }
  await expect.poll(() => statements.at(-1)).toMatchObject({ ...days, type: 'reward', withdraw_type: '0' })
  await button('筛选').tap()
  await button('重置').tap()
  await confirmFilter()
  const [reward, order] = (['reward', 'order'] as const).map((kind) =>
    statementsOf(shop.state, salesman).find((each) => each.kind === kind && each.status === 'paid'),
  )
  // A month can have a statement of each kind, so the card is found by amount, month and state
  // together. Called without an argument, it looks for the reward.
  const card = (statement = reward) =>
    page
      .getByRole('article')
      .filter({ hasText: `${yuan(statement?.amount)}` })
      .filter({ hasText: statement?.month })
      .filter({ hasText: '已提现' })
  const rewards = app.sentTo('/staff/api/Salesman/rewardList')
  await card().getByRole('button', { name: '查看详情' }).tap()
  await expect.poll(() => rewards[0]).toMatchObject({ month: reward?.month })
  await page.goBack()
  await page.getByRole('tab', { name: '佣金' }).tap()
  const orders = app.sentTo('/staff/api/SalesmanOrder/page')
  await card(order).getByRole('button', { name: '查看详情' }).tap()
  // Day 0 of a month is the last day of the one before, and Date counts months from 0. So 2026-02
  // gives new Date(2026, 2, 0), which is 28 February, and end_time is 2026-02-28.
  const [year = 0, number = 0] = (order?.month ?? '').split('-').map(Number)
  await expect
    .poll(() => orders[0])
    .toMatchObject({
      salesman: '林晓',
      salesman_id: '915',
      create_time: `${order?.month}-01`,
      end_time: `${order?.month}-${new Date(year, number, 0).getDate()}`,
      status: '2',
    })
})

test('a statement whose payout was requested elsewhere is no longer listed or part of the sum', async () => {
  const { page, shop } = app
  await openAs('linxiao', `${cashOut}/cashMoney`)
  const boxes = page.getByRole('checkbox')
  await boxes.first().check()
  const salesman = app.memberOf('linxiao')
  const [gone, ...others] = statementsOf(shop.state, salesman).filter(({ status }) => status === 'open')
  if (!gone) throw new Error('nothing earned')
  const to = { transfer_type: 'bank', realname: '', mobile: '', bank_name: '', account_number: '' }
  // Requested straight in the state after the page has loaded, so the page still shows the
  // statement and has it ticked.
  applyFor(shop.state, salesman, [gone], to)

  await button('提现').tap()
  await told('所选月份已申请提现，请刷新后重试')
  await expect.poll(() => boxes.count()).toBe(others.length)
  // The only ticked statement is gone, so the sum must fall back to zero and not keep its amount.
  await page.getByText('￥0.00', { exact: true }).waitFor()
  await boxes.first().check()
  await button('提现').tap()
  await told('提现申请成功')
})

test('an amount is only paid out within its limits, and only once if the answer is lost', async () => {
  const { page, shop } = app
  const { bankAccounts } = shop.state
  const wechat = { withdraw_type: 'wechatpay', bank_account: '', branch_bank_name: '' }
  // The account is added and made the default before the page opens. It is the newest one, hence
  // at(-1).
  bankAccounts.add(15, { ...wechat, realname: '林晓', mobile: '13800000015' })
  bankAccounts.makeDefault(15, String(bankAccounts.of(15).at(-1)?.id))
  const salesman = app.memberOf('linxiao')
  // A function, because the amount is needed again after a payout has reduced it.
  const leftNow = () => withdrawable(shop.state, salesman, 'reward')
  await openAs('linxiao', `${cashOut}/reward`)
  const colourOf = (text: string) => page.getByText(text).evaluate((hint) => getComputedStyle(hint).color)
  // The preset 1 is below the minimum of ¥10, so the hint has its warning colour now. It is kept
  // to compare with the colour once the amount is allowed.
  const warning = await colourOf('输入金额小于最小可提现金额¥10')
  await button('提现').tap()
  await told('不满足提现要求')
  // What is typed takes the place of the preset 1.
  await app.field('提现金额').tap()
  // Typed key by key, because fill would replace the preset by itself and prove nothing.
  await page.keyboard.type('5')
  await expect.poll(() => app.field('提现金额').inputValue()).toBe('5')
  await button('全部提现').tap()
  const listed = app.sentTo('/SalesmanWithdrawal/withdrawalList')
  await button('提现明细').tap()
  await expect.poll(() => listed[0]).toMatchObject({ type: 'reward_withdraw' })
  // The screen asks again what is left.
  const answered = page.waitForResponse('**/SalesmanWithdrawal/info')
  await page.goBack()
  await answered
  await reads(`可提现奖励金额：¥${(leftNow() / 100).toFixed(2)} 全部提现 最小提现金额为¥10，手续费为1%`)
  expect(await colourOf('最小提现金额为¥10')).not.toBe(warning)

  // A part of it was requested elsewhere.
  const to = { transfer_type: 'bank', realname: '', mobile: '', bank_name: '', account_number: '' }
  // Takes 1000 cents, or ¥10, away while the page still holds the older, higher amount. The next
  // request therefore asks for too much.
  applyFor(shop.state, salesman, [{ kind: 'reward', month: '', amount: 1000 }], to)
  // Counted after the payout made by hand, so that one isn't among those checked below.
  const before = shop.state.payouts.length
  const left = leftNow()
  await button('提现').tap()
  await told('提现金额超出可提现金额')
  await reads(`可提现奖励金额：¥${(left / 100).toFixed(2)} 全部提现 输入金额已超出可提现金额`)
  await button('全部提现').tap()
  await reads('提现到 微信默认钱包')
  await isClear(page)
  // The payout is recorded although its answer never arrives, so the page has to reach its success
  // message without that answer.
  await app.loseAnswer('/staff/api/SalesmanWithdrawal/apply')
  const sent = app.sentTo('/SalesmanWithdrawal/apply')
  await button('提现').tap()
  await told('提现申请成功')
  expect(sent[0]).toMatchObject({ transfer_type: 'wechatpay', applet_type: '1' })
  const asked = { kind: 'reward', month: '', amount: left, status: 'applied' }
  expect(shop.state.payouts.slice(before)).toMatchObject([asked])
  await arrived('/subcontractingPages/business/business')
  await page.goto(`${cashOut}/list`)
  // A reward payout has an empty month, and the list shows 暂未统计 in its place.
  await reads(`奖励 林晓 -${yuan(left)} 统计时间： 暂未统计`)
})

test('if nobody can confirm a payout, the salesman can look for it, and doesn’t request it twice', async () => {
  const { page, shop } = app
  const before = shop.state.payouts.length
  await page.clock.install()
  const left = withdrawable(shop.state, app.memberOf('linxiao'), 'order')
  await openAs('linxiao', `${cashOut}/brokerage`)
  await page.getByText(`可提现：¥${(left / 100).toFixed(2)}`).waitFor()
  await button('全部提现').tap()
  await app.loseAnswer('/staff/api/SalesmanWithdrawal/apply')
  // The list of payouts breaks only once the request for the payout goes out, so earlier calls to
  // it still work. No times is given, so it stays broken until faults.clear() below.
  page.on('request', (request) => {
    if (!request.url().endsWith('/SalesmanWithdrawal/apply')) return
    shop.state.faults.set('/staff/api/salesmanwithdrawal/withdrawallist', { kind: 'rubbish' })
  })
  await button('提现').tap()
  await told('正在确认提现')
  await page.clock.fastForward(21_000)
  await button('查看记录').tap()
  await arrived(`${cashOut}/list`)
  // The list can't say either whether the payout was requested.
  await page.goBack()
  shop.state.faults.clear()
  // With the list readable again, a second tap must come upon the first payout and not make
  // another.
  await button('提现').tap()
  await told('上一笔提现已提交')
  expect(shop.state.payouts.slice(before)).toMatchObject([{ kind: 'order', amount: left }])
})

test('a salesman reads why nothing can be paid out', async () => {
  const { page } = app
  await openAs('linjiayi', `${cashOut}/cashMoney`)
  await reads('还没有账户去创建')
  await page.getByText('没有账户无法提现').waitFor()
  await app.changeAnswer('/SalesmanWithdrawal/info', ({ data }) => (data.errMsg = '每月10号可提现'))
  await openAs('linxiao', `${cashOut}/reward`)
  await page.getByText('每月10号可提现').waitFor()
  // The message is awaited first, because a page that is still loading has no button either.
  await expect.poll(() => button('提现').count()).toBe(0)
})

test('a salesman registers goods that a customer wanted and the shop didn’t have', async () => {
  const { page, shop } = app
  // The form needs the salesman's own record.
  shop.state.faults.set('/staff/api/salesman/info', { kind: 'rubbish', times: 1 })
  await openAs('linxiao', '/subcontractingPages/stockout/stockout')
  await button('重试').tap()
  await field('商品名称').fill('板蓝根颗粒')
  await button('提交').tap()
  await page.getByText('请选择客户', { exact: true }).waitFor()
  await field('客户').tap()
  await page.getByText('西溪大药房').first().tap()
  // The chosen customer has to stay in the form even though the next request for this list is
  // refused.
  shop.state.faults.set('/staff/api/salesman/myteamlist', { kind: 'refuse', times: 1 })
  await button('确定').tap()
  await page.getByText('西溪大药房').waitFor()
  // The other missing entries are still named.
  await page.getByText('请填写完整信息').last().waitFor()
  await expect.poll(() => page.getByText('请选择客户', { exact: true }).count()).toBe(0)

  await field('商品规格').fill('10g*20袋')
  await field('厂家').fill('示例药业')
  await field('缺货数量').fill('三十盒')
  await button('提交').dblclick()
  await told('提交成功')
  // The quantity is free text and is stored as typed. The whole list is compared, so the double
  // click may leave only one entry.
  expect(shop.state.stockouts).toMatchObject([
    { goods_name: '板蓝根颗粒', stockout_num: '三十盒', customer: { nickname: '西溪大药房' } },
  ])
  await arrived('/pages/index/index/index')
})
