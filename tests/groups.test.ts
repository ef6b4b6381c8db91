/*
 * Plays customers and a salesman through group buying in a browser page: starting a group,
 * inviting a friend, completing it, losing its draw or coming too late. The tests act through the
 * page, but also use app.shop.state to move a group on or to work out what the page should say.
 * The helpers build on each other: order() needs the size selector to be open, and pay() needs the
 * payment that order() leads to. A page that is already open shows a change of the state once it
 * asks again, for example after a reload or a visibilitychange event.
 */
import { expect, onTestFinished, test } from 'vitest'
import { moveGroup, timesBought } from '../shop/promotions/groups/groups.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { addShareSheet } from './support/shareSheet.ts'

const app = useApp()
const { button, told, openAs, memberOf } = app

/**
 * A function, so that app.page is read at each call and not once while the module loads.
 */
const selector = () => app.page.getByRole('dialog', { name: '选择规格和数量' })

async function chooseOtherSize() {
  // A locator is looked up again at each use. After the tap this size is pressed and no longer
  // matches, so its name has to be read before.
  const size = selector().getByRole('listitem').getByRole('button', { pressed: false }).first()
  const name = await size.innerText()
  await size.tap()
  await selector().getByText(`已选规格：${name}`).waitFor()
}

/** Orders what the selector shows. */
async function order() {
  // Needs the selector to be open. The last button has one label for customers and another for a
  // salesman who orders for a customer, and the pattern accepts both.
  await selector().getByRole('button', { name: '立即抢购' }).tap()
  await app.page.getByRole('button', { name: /^(提交订单|代客提交)$/ }).tap()
}

async function pay() {
  // The second tap picks the outcome of the simulated payment. Waiting for the message keeps
  // callers from leaving the page before the shop has taken the money.
  await button('确认支付').tap()
  await button('成功').tap()
  await app.page.getByText('支付成功').waitFor()
}

test('a customer who has invited a friend sees in the invitation and in the list that the group is complete', async () => {
  const { page } = app
  await openAs('kangning', '/promotionpages/pintuan/detail/detail?pintuan_id=2')
  await page.getByRole('button', { name: '发起拼团' }).tap()
  await order()
  await pay()
  await page.goto('/promotionpages/pintuan/my_spell/my_spell')
  // The expected text stops after the hours because the countdown keeps running. A group that has
  // just started has a little less than 24 hours left, hence 23.
  await app.reads('2人拼单 ¥28.90 还剩1人，剩余时间 23:')
  await isClear(page)
  await app.seesPictures()
  await button('邀请好友').tap()
  const missing = page.getByText('还差1人成团')
  await missing.waitFor()
  await app.reads('川贝枇杷膏 150ml 已团144次 2人团 ￥19.90 ￥22.14 还差1人成团 距结束还剩 23:')
  await app.reads('团长')
  await isClear(page)
  await page.locator('img[src*="head/康宁大药房"]').waitFor()
  await app.seesPictures()
  await button('川贝枇杷膏 150ml').tap()
  await page.waitForURL('**/promotionpages/pintuan/detail/detail?pintuan_id=2')
  await page.goBack()
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  await button('查看订单').tap()
  // The newest order's id is taken to equal the number of orders, which holds while ids count up
  // from 1 without gaps. The orders with ids from 901 that are added below would break this, so
  // the check has to come first.
  await page.waitForURL(`**/order/detail/detail?order_id=${app.shop.state.orders.all.length}`)
  await page.goBack()
  await missing.waitFor()
  // Without a "to" parameter the group is completed; the next test passes "failed" instead. The
  // open page doesn't know about it until the event below makes it look again.
  moveGroup(app.shop.state, new URLSearchParams())
  // As if the customer came back from a chat.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await missing.waitFor({ state: 'detached' })
  expect(await page.getByText('团长', { exact: true }).count()).toBe(1)
  await expect.poll(() => button('邀请好友').count()).toBe(0)
  await page.goBack()
  // The list is empty now because the group is complete and has left the tab for groups that still
  // wait for friends.
  await page.getByText('暂无拼团订单').waitFor()
  await button('去逛逛').tap()
  await page.waitForURL('**/promotionpages/pintuan/list/list')

  // With these, there are two pages of complete groups.
  const orders = app.shop.state.orders.all
  const [latest] = orders.slice(-1)
  // Adds eleven copies, 901 to 911, which differ from the latest order in id and amount. Amounts
  // are in hundredths, so order 911 gets 91100 and is shown as ¥911.00. The money object is a new
  // one, which leaves the latest order's own amount alone.
  for (let order_id = 901; latest && order_id <= 911; order_id++) {
    orders.push({ ...latest, order_id, money: { ...latest.money, order_money: order_id * 100 } })
  }
  await page.goto('/promotionpages/pintuan/my_spell/my_spell?status=3')
  const showsLast = async () => {
    // Scrolling to the last article loaded so far makes the list fetch its next page. isVisible
    // answers at once without waiting, so the caller has to poll.
    await page.getByRole('article').last().scrollIntoViewIfNeeded()
    return page.getByText('¥911.00').isVisible()
  }
  await expect.poll(showsLast).toBe(true)
})

test('a customer whose group stays too small can’t invite more friends, and finds it among those that failed', async () => {
  const { page, shop } = app
  await openAs('kangning', '/promotionpages/pintuan/detail/detail?pintuan_id=2')
  await page.getByRole('button', { name: '发起拼团' }).tap()
  await order()
  await pay()
  await page.goto('/promotionpages/pintuan/my_spell/my_spell')
  await button('邀请好友').tap()
  await page.getByText('还差1人成团').waitFor()
  // With a share sheet, the next tap shares the invitation through it. The test below has none and
  // gets the link copied instead.
  await addShareSheet(page)
  await button('邀请好友').tap()
  await app.reads('分享了“还差1人拼团成功，川贝枇杷膏 150ml”')
  moveGroup(shop.state, new URLSearchParams({ to: 'failed' }))
  await page.reload()
  await page.getByRole('heading', { name: '活动已结束' }).waitFor()
  await expect.poll(() => button('邀请好友').count()).toBe(0)
  await page.goBack()
  await page.getByRole('tab', { name: '拼团失败' }).tap()
  // The $ makes sure that nothing follows the amount, whereas a group that still waits shows its
  // missing friends and a countdown there.
  await app.reads(/拼团失败 川贝枇杷膏 150ml 2人拼单 ¥28.90$/, page.getByRole('article').first())
})

test.each([
  ['kangning', 'pintuan/detail/detail?pintuan_id=2', '￥19.90', 'pintuan/my_spell/my_spell'],
  // This salesman orders for the same customer.
  ['linxiao', 'rebate/rebate/detail?pinfan_id=4', '￥9.90', 'rebate/rebate/my_rebate'],
])(
  '%s starts a group at %s, pays later, and a friend completes it for %s',
  async (leader, goods, price, orders) => {
    const { page, context } = app
    await openAs(leader, `/promotionpages/${goods}`)
    await page.getByRole('button', { name: '发起拼团' }).tap()
    await order()
    // Cancelling leaves an unpaid order behind, which is then paid from its own page.
    await button('确认支付').tap()
    await button('取消').tap()
    await page.getByText('支付失败').waitFor()
    await button('查看订单').tap()
    await button('支付').tap()
    await pay()

    await page.goto(`/promotionpages/${orders}`)
    await button('邀请好友').tap()
    await page.getByText('还差1人成团').waitFor()
    // Needed before the tap, as the page writes the link to the clipboard and the test reads it
    // back from there.
    await context.grantPermissions(['clipboard-read', 'clipboard-write'])
    await button('邀请好友').tap()
    await told('链接已复制')
    const link = new URL(await page.evaluate(() => navigator.clipboard.readText()))
    // The link names whoever shares it. In the second row that is the salesman, not the customer
    // he orders for.
    expect(link.searchParams.get('source_member')).toBe(String(memberOf(leader).member_id))
    const invitation = link.pathname + link.search

    await page.goto(invitation)
    // The leader is still logged in here, and can't fill the last place in person.
    await button('去参团').tap()
    await told('您不能参与自己的团')

    await openAs('jiren', invitation)
    const [started] = app.shop.state.groups.slice(-1)
    // Counted before the friend pays, as the invitation shows the number at this moment. If no
    // group was found, the text would contain "undefined" and the check below would fail.
    const bought = started && timesBought(started.offer, app.shop.state)
    const shown = `${started?.offer.goods.name} \\S+ 2人团，已团${bought}次 ${price}`
    await app.reads(new RegExp(`${shown} 距结束：23:\\S+ 等待参团，仅剩1个名额`))
    await isClear(page)
    await page.locator('img[src*="head/康宁大药房"]').waitFor()
    await button('去参团').tap()
    const question = page.getByRole('dialog', { name: '参与的拼单' })
    await app.reads(/^参与的拼单 仅剩1个名额,23:\S+后结束 参与拼单$/, question)
    await question.getByAltText('空位').waitFor()
    await isClear(page, '[role=dialog][aria-label=参与的拼单]')
    await button('参与拼单').tap()
    await app.reads(`${price} `, selector())
    // A friend may take a different size from the leader's and still complete the group.
    await chooseOtherSize()
    await order()
    await pay()
    // The invitation now shows that the group is full.
    await page.goBack()
    await page.getByText('该团已满员').waitFor()
    await button('我来开团').tap()
    await page.waitForURL(`**/promotionpages/${goods}`)
    // Joining adds a member and not a group, so the last group is still the leader's. The empty
    // object accepts any leader, while the array's length demands exactly two members.
    const group = app.shop.state.groups.at(-1)
    expect(group).toMatchObject({ status: 'complete', members: [{}, { member: { username: 'jiren' } }] })

    const listed = app.sentTo('/api/order/page')
    for (const username of ['jiren', 'kangning']) {
      await openAs(username, `/promotionpages/${orders}`)
      await page.getByRole('tab', { name: '拼团成功' }).tap()
      await expect.poll(() => listed.at(-1)).toMatchObject({ pintuan_status: '3' })
      const newest = page.getByRole('article').first()
      await newest.getByText(group?.offer.goods.name ?? '').waitFor()
      // Rebate groups hold a draw once they are complete, so an order in this tab may have
      // succeeded or have lost the draw.
      await newest.getByText(/^(拼团成功|未抽中发货)$/).waitFor()
    }
  },
)

test('a customer whose payment completes a group, but who loses its draw, gets to the reward', async () => {
  // Looks for a rebate group that lacks one member, such as one member of two, so that the next
  // payment completes it.
  const group = app.shop.state.groups.find(
    (each) => each.promotion === 'pinfan' && each.members.length === each.offer.pintuan_num - 1,
  )
  // Also narrows the type, which the condition inside find doesn't do for its result.
  if (group?.promotion !== 'pinfan') throw new Error('no group')
  await openAs(
    'jiren',
    `/promotionpages/rebate/rebate/order?pinfan_id=${group.offer.id}&group_id=${group.group_id}`,
  )
  const { offer } = group
  await app.page.getByRole('button', { name: offer.goods.name }).tap()
  await app.page.waitForURL(`**/promotionpages/rebate/rebate/detail?pinfan_id=${offer.id}`)
  await app.page.goBack()
  await app.page.locator('.app__guard').waitFor({ state: 'detached' })
  await button('去参团').tap()
  await button('参与拼单').tap()
  await order()
  const { chengtuan_num } = offer
  // The offer belongs to the shared state, so its number is put back even if the test fails later
  // on.
  onTestFinished(() => void (offer.chengtuan_num = chengtuan_num))
  // Set between the order and the payment: the payment completes the group and sets off the draw,
  // and with 0 nobody can win it.
  offer.chengtuan_num = 0
  await pay()
  await app.page.goto('/promotionpages/rebate/rebate/my_rebate?status=3')
  await app.page.getByText('未抽中发货').first().waitFor()
  await button('查看返利').first().tap()
  await app.page.waitForURL('**/balance_detail?*')
  await app.page.getByText('+2.00').waitFor()
  // Customers can read about such a loss before they look at the goods.
  await app.page.goto('/promotionpages/rebate/rebate/list')
  await app.reads(/拼团返利玩法 .*拼中发货\S*未中退款 未拼中\S*获得奖励/)
})

test('an invitation that got lost can be loaded again, and one that has ended can’t be joined', async () => {
  const { page, shop } = app
  const invitation = '/promotionpages/pintuan/order/order?pintuan_id=2&group_id=3'
  // Just the first request fails, so the retry reaches the shop.
  await page.route('**/pintuangroup/info', (route) => route.abort(), { times: 1 })
  await page.goto(invitation)
  await page.getByText('网络异常，请稍后重试').waitFor()
  await button('重试').tap()
  await button('去参团').tap()
  // The invitation was opened without logging in. Joining asks for it, and the customer then has
  // to land on the same invitation.
  await button('立即登录').tap()
  await app.logIn('jiren')
  await page.waitForURL(`**${invitation}*`)
  await button('去参团').waitFor()

  for (const group of shop.state.groups) if (group.group_id === 3) group.status = 'failed'
  await page.goto(invitation)
  await page.getByRole('heading', { name: '活动已结束' }).waitFor()
  await expect.poll(() => button('去参团').count()).toBe(0)
  await button('我来开团').tap()
  await page.waitForURL('**/promotionpages/pintuan/detail/detail?pintuan_id=2')
  await page.getByRole('button', { name: '发起拼团' }).waitFor()

  // A friend who comes after the promotion can still buy the goods.
  await app.changeAnswer('/pintuan/api/goods/detail', (answer) => (answer.timestamp += 60 * 86_400))
  // The answer's clock now runs 60 × 86,400 = 5,184,000 seconds ahead, which is 60 days and past
  // the promotion's end. The shop's own state hasn't changed.
  await page.goto(invitation)
  await told('活动已结束')
  await page.waitForURL('**/pages/goods/detail/detail?sku_id=*')
  await page.goto('/promotionpages/pintuan/order/order?pintuan_id=99&group_id=99')
  await page.waitForURL('**/pages/index/index/index')
})

test('an invitation can be closed while it loads, and tells a business without approval what to do', async () => {
  const { page } = app
  const invitation = '/promotionpages/pintuan/order/order?pintuan_id=1&group_id=1'
  const { asked, release } = await app.holdAnswer('/pintuangroup/info')
  await openAs('xinyuan', invitation)
  // From here on the request is under way but unanswered, so the invitation is closed while it is
  // still loading.
  await asked
  await button('关闭').tap()
  await expect.poll(() => page.url()).toContain('/pages/index/index/index')
  // Released after the home screen has appeared, which shows that closing didn't wait for the
  // answer. The next visit needs the answer.
  release()

  await page.goto(invitation)
  await page.getByRole('dialog', { name: '请先完成资质认证' }).getByRole('button', { name: '立即上传' }).tap()
  await expect.poll(() => page.url()).toContain('/qualificationUpload/')
})
