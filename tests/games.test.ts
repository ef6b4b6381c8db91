/*
 * Plays the shop's games, red packets and blind boxes in a browser the way a customer on a phone
 * does, and compares what the page shows with what `shop.state` holds. The usual path is to
 * arrange the state first (a fixed `luck`, a planted fault, extra records), sign in with `openAs`,
 * tap, and then wait for text or a changed count. Answers that are lost, held back or emptied on
 * the way check that a purchase or a draw isn't made or announced twice. The state already holds
 * draws, groups and sales at the start, so many checks compare with a figure read beforehand.
 */
import type { Locator } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { activities } from '../shop/games/activities.ts'
import { cabinets, periodOf } from '../shop/games/cabinets.ts'
import { chancesLeft, record } from '../shop/games/draws.ts'
import { packets, periodOf as packetPeriod } from '../shop/games/packets.ts'
import { shanghaiTime, timeText, useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'
import { isUncovered } from './support/isUncovered.ts'

const app = useApp()
/**
 * These helpers are taken once for the whole file, while `page`, `shop` and `context` are read
 * from `app` inside the tests. Helpers defined here follow the same rule and look up `app.page`
 * when they are called.
 */
const { button, memberOf, openAs, told } = app

/**
 * Without `exact`, the name matches as a part of the dialog's name. '中奖了' therefore finds the
 * popup for a prize but not '未中奖', which lacks the last character.
 */
const popup = (name: string) => app.page.getByRole('dialog', { name })
/** Waits until a popup can be read and tapped on a small phone. */
const popupIsClear = (name: string) => isClear(app.page, `[role=dialog][aria-label*="${name}"]`)
/**
 * Keeps the first ten characters, the length of a date such as 2026-03-05, so that a test can put
 * its own time of day behind it.
 */
const dayText = (seconds?: number) => timeText(seconds).slice(0, 10)
const tab = (name: string) => app.page.getByRole('tab', { name })

/**
 * The tests count on three chances a day: two recorded draws leave one, and three taps use up all
 * of them. A game with another `daily` would break those numbers.
 */
const eggs = activities.find(({ kind, daily }) => kind === 'egg' && daily === 3)
// Stops the whole file at once if the game is gone, and lets the tests use `eggs` without checking
// for undefined, even inside their callbacks.
if (!eggs) throw new Error('no such game')

test('the wheel stops on the prize that the shop has drawn, and the customer finds it in the records', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const before = shop.state.wallets.of(customer)
  // Both figures are read before the first draw. Later checks expect `points - 10` after one paid
  // draw and `balance + 2` after the prize of 2 yuan.
  const [points, balance] = [before.point, Number(before.balance)]
  // A fixed `luck` decides the prize. On this wheel 0.3 gives 2元红包, 0.99 gives nothing, and 0
  // gives the prize in the first slot.
  shop.state.draws.luck = () => 0.3
  // With `times: 1` only the first draw is refused. The second tap reaches the shop, so the test
  // also shows that a refusal costs neither a chance nor points.
  shop.state.faults.set('/turntable/api/turntable/lottery', {
    kind: 'refuse',
    message: '活动太火爆，请稍后再试',
    times: 1,
  })
  await openAs('kangning', '/otherpages/game/turntable/turntable?id=1')
  // The names of the winners are covered.
  await app.reads(/中奖名单 \S\*{6}\S 1天前获得 8.8元红包/)
  // They make room for others.
  await expect.poll(() => page.locator('.winners li').first().innerText()).not.toContain('8.8元红包')
  const start = page.getByRole('button', { name: '立即抽奖' })
  await start.tap()
  await told('活动太火爆，请稍后再试')
  // The second tap has to wait until nothing on the page is marked as busy, or it could still fall
  // into the refused draw.
  await page.locator('[aria-busy=true]').waitFor({ state: 'detached' })
  await start.tap()
  // A trial tap runs Playwright's checks, including whether something else would receive the tap,
  // but doesn't tap. The popup stays open for the steps below.
  await popup('中奖了').getByText('恭喜您抽中2元红包').tap({ trial: true })
  expect(await popup('中奖了').locator('img').getAttribute('src')).toContain('/balance')
  await popupIsClear('中奖了')
  // A locator is looked up again at each use, so the same constant finds the slot of the second
  // draw later on.
  const slot = page.locator('.wheel__slot--lit')
  expect(await slot.innerText()).toBe('2元红包')
  // A pseudo-element can't be located by itself, so its opacity is read from the computed style.
  // Polling gives the light time to fade in.
  await expect.poll(() => slot.evaluate((lit) => getComputedStyle(lit, '::after').opacity)).toBe('1')
  await app.seesPictures()
  await button('关闭').tap()
  // The light is behind the prizes.
  await page.locator('.wheel__slot img').first().tap({ trial: true })
  // Of the five daily chances one is gone: the refused draw didn't count, the won one did.
  await page.getByText('剩余4次').waitFor()
  await button('规则').tap()
  await app.reads('每天都有5次抽奖机会，每天0点更新。 每次抽奖需消耗 10 积分', popup('活动规则'))
  await popupIsClear('活动规则')
  // Long rules can be closed wherever the customer has read to.
  await page.setViewportSize({ width: 320, height: 320 })
  // Scrolling to the last paragraph of the rules in the small window is what could move the close
  // button out of reach.
  await popup('活动规则').locator('p').last().scrollIntoViewIfNeeded()
  const close = popup('活动规则').getByRole('button', { name: '关闭' })
  await expect.poll(() => isUncovered(close)).toBe(true)
  await close.tap()
  // Only one draw has been charged so far, at 10 points. Had the refused one been charged too,
  // this would read `points - 20`.
  await page.getByText(`我的积分：${points - 10}`).waitFor()
  shop.state.draws.luck = () => 0.99
  await start.tap()
  await app.reads(/^很遗憾，这次没有中奖 继续抽奖/, popup('未中奖'))
  expect(await slot.innerText()).toBe('谢谢参与')
  await popup('未中奖').getByRole('button', { name: '关闭' }).tap()

  await button('我的中奖记录').tap()
  await page.getByText('奖励详情：2.00元红包').first().waitFor()
  await button('查看').first().tap()
  await page.getByText('抽奖中奖').first().waitFor()
  // The balance is in yuan with decimals, where floating-point sums such as 0.1 + 0.2 aren't
  // exact. Hence a close match instead of an equal one.
  expect(Number(shop.state.wallets.of(customer).balance)).toBeCloseTo(balance + 2)

  const [wheel] = activities
  // The two draws made by tapping and these three add up to the five of the day. Recording them
  // directly spares three more turns of the wheel.
  for (let draw = 0; wheel && draw < 3; draw++) record(shop.state, { activity: wheel, member: customer })
  // The page has to be loaded again, because the three draws were made behind its back.
  await page.goto('/otherpages/game/turntable/turntable?id=1')
  await page.getByText('剩余0次').waitFor()
  expect(await start.isDisabled()).toBe(true)
})

test('on a phone set to less motion, the wheel rests on the prize at once', async () => {
  const { page, shop } = app
  // Set before the page is opened, so that the wheel finds the preference from the start.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  // The prize in the first slot.
  shop.state.draws.luck = () => 0
  await openAs('kangning', '/otherpages/game/turntable/turntable?id=1')
  await page.getByRole('button', { name: '立即抽奖' }).tap()
  await popup('中奖了').getByText('恭喜您抽中20积分').waitFor()
  // Read once, without polling: by the time the popup is there, the right slot must already be
  // lit.
  expect(await page.locator('.wheel__slot--lit').innerText()).toBe('20积分')
})

// The three chances go 3, 2, 1, 0: one draw whose answer is lost, one whose answer is empty, and
// one that is answered normally. The count has to fall even when the page learns nothing about the
// result.
test('a draw whose answer is lost uses up a chance, and the customer can go on smashing eggs', async () => {
  const { page, shop } = app
  shop.state.draws.luck = () => 0.99
  // The game begins while the customer looks at it.
  await page.route(
    '**/egg/api/egg/info*',
    async (route) => {
      const answer = await (await route.fetch()).json()
      // Moves the start to three seconds after the shop's own timestamp, not the browser's clock.
      // Only the first answer is changed, so the page must go from waiting to playable while the
      // customer looks on.
      const data = { ...answer.data, status: 0, start_time: answer.timestamp + 3 }
      await route.fulfill({ json: { ...answer, data } })
    },
    { times: 1 },
  )
  await openAs('kangning', '/otherpages/game/smash_eggs/smash_eggs?id=2')
  await page.getByText('活动尚未开始').waitFor()
  await app.reads('砸金蛋 砸金蛋 规则 您还有3次机会')
  // They only fade while one of them is being smashed.
  expect(await button('砸第1个金蛋').evaluate((egg) => getComputedStyle(egg).opacity)).toBe('1')
  // The shop still carries out this draw. That is why the customer is sent to the records and the
  // count falls to 2.
  await app.loseAnswer('/egg/api/egg/lottery')
  await button('砸第1个金蛋').tap()
  await told('请到“我的中奖记录”中查看结果')
  await page.getByText('您还有2次机会').waitFor()
  await page.route(
    '**/egg/api/egg/lottery',
    async (route) => {
      // Passing the request on first lets the shop make the draw. The page then gets a successful
      // code with `data` null, which must be treated like a lost answer and not as a draw without
      // a prize.
      await route.fetch()
      await route.fulfill({ json: { code: 0, message: '', data: null } })
    },
    { times: 1 },
  )
  await button('砸第3个金蛋').tap()
  await told('请到“我的中奖记录”中查看结果')
  await page.getByText('您还有1次机会').waitFor()
  await button('砸第2个金蛋').tap()
  await popup('未中奖').getByText('很遗憾，这次没有中奖').waitFor()
  await button('继续抽奖').tap()
  await page.getByText('您还有0次机会').waitFor()
})

test('if the answer to the last chance is lost, the next tap shows the prize, but only once', async () => {
  const { page, shop } = app
  // Two of the three chances are used before the page opens, so the tap below is the last one.
  for (let draw = 0; draw < 2; draw++) record(shop.state, { activity: eggs, member: memberOf('kangning') })
  shop.state.draws.luck = () => 0.3
  await openAs('kangning', `/otherpages/game/smash_eggs/smash_eggs?id=${eggs.id}`)
  await page.getByText('您还有1次机会').waitFor()
  await app.loseAnswer('/egg/api/egg/lottery')
  // At first the shop can't list the prizes either.
  page.on('request', (request) => {
    // The fault begins only with the request for a draw, so the list of prizes can still be read
    // before that. It has no `times` and lasts until `faults.clear()`. The listener stays on, so a
    // later request for a draw would set it again.
    if (!request.url().endsWith('/lottery')) return
    shop.state.faults.set('/api/game/recordpage', { kind: 'refuse', message: '系统繁忙' })
  })
  await button('砸第1个金蛋').tap()
  await told('请到“我的中奖记录”中查看结果')
  shop.state.faults.clear()
  // The reload discards what the page had in memory. Whatever links the tap to the earlier draw
  // must have outlasted it. Waiting for 0 chances makes sure that the page has the new count
  // before the tap.
  const smash = async () => {
    await page.reload()
    await page.getByText('您还有0次机会').waitFor()
    await button('砸第1个金蛋').tap()
  }
  await smash()
  await popup('中奖了').getByText('恭喜您抽中2.00元红包').waitFor()
  // The customer closes the app without closing the popup.
  await smash()
  // The prize was shown by the first `smash`, and that alone settles it. The popup was never
  // closed, yet the second tap only says that the chances are used up.
  await told('您的抽奖次数已用完')
})

test('a customer who goes back before the answer to the last chance sees the prize at the next tap', async () => {
  const { page, shop } = app
  for (let draw = 0; draw < 2; draw++) record(shop.state, { activity: eggs, member: memberOf('kangning') })
  shop.state.draws.luck = () => 0.3
  await openAs('kangning', '/otherpages/diy/diy/diy?name=GAMES')
  // Starts from the page that lists the games, which is also where `goBack` leads. The second call
  // can therefore enter the game afresh.
  const smash = async () => {
    await page.getByText('砸金蛋').first().tap()
    await button('砸第1个金蛋').tap()
  }
  const draw = await app.holdAnswer('/egg/api/egg/lottery')
  await smash()
  // The customer may leave only after the request is on its way. Going back earlier could mean
  // that no draw was made at all.
  await draw.asked
  await page.goBack()
  // The answer arrives after the customer has left the game, so no popup can show it there. The
  // next tap has to bring up the prize.
  draw.release()
  await smash()
  await popup('中奖了').getByText('恭喜您抽中2.00元红包').waitFor()
})

test('draws on another phone use up chances, but aren’t taken for a draw that never arrived', async () => {
  const { page, shop } = app
  // Puts a draw straight into the shop's state, with a set award, as if it came from another
  // device. The open page hears nothing of it.
  const drawElsewhere = () =>
    record(shop.state, { activity: eggs, member: memberOf('kangning'), award: eggs.awards[0] })
  await openAs('kangning', `/otherpages/game/smash_eggs/smash_eggs?id=${eggs.id}`)
  await page.getByText('您还有3次机会').waitFor()
  drawElsewhere()
  // Aborting stops the request before it reaches the shop, unlike `loseAnswer`, where the draw is
  // made. The count of 2 below comes only from the draw elsewhere: 3 - 1.
  await page.route('**/egg/api/egg/lottery', (route) => route.abort(), { times: 1 })
  await button('砸第1个金蛋').tap()
  await told('网络异常')
  await page.getByText('您还有2次机会').waitFor()
  // These two use up the last chances while the page still shows 2. The next tap must lead to 0
  // chances, although new draws have appeared since the failed one.
  drawElsewhere()
  drawElsewhere()
  await button('砸第1个金蛋').tap()
  await page.getByText('您还有0次机会').waitFor()
})

test('a draw that is under way in one tab isn’t announced in another, which draws for itself', async () => {
  const { context, shop } = app
  const address = `/otherpages/game/smash_eggs/smash_eggs?id=${eggs.id}`
  const draws = () => shop.state.draws.all.filter(({ member }) => member === memberOf('kangning')).length
  const before = draws()
  shop.state.draws.luck = () => 0.3
  await openAs('kangning', address)
  const held = await app.holdAnswer('/egg/api/egg/lottery')
  await button('砸第1个金蛋').tap()
  // The count rises while the answer is still held, so the shop has already made the draw when the
  // second tab opens.
  await expect.poll(draws).toBe(before + 1)
  const busy = () =>
    app.page.locator('[aria-busy=true]').evaluateAll((parts) => parts.map(({ ariaLabel }) => ariaLabel))
  // Only the egg that was tapped may be marked as busy, not the others.
  await expect.poll(busy).toEqual(['砸第1个金蛋'])
  // Pages of one context share cookies and local storage. The second tab is thus signed in as the
  // same customer and could see traces of the first tab's draw.
  const other = await context.newPage()
  await other.goto(address)
  await other.getByRole('button', { name: '砸第2个金蛋' }).tap()
  await other.getByText('恭喜您抽中').waitFor()
  // Two more than before means that the second tab made a draw of its own. Had it announced the
  // first tab's prize instead, this would be `before + 1`.
  expect(draws()).toBe(before + 2)
  held.release()
  await popup('中奖了').waitFor()
})

test('each scratch card is uncovered once, even by a double tap, and a new one takes its place', async () => {
  const { page, shop } = app
  shop.state.draws.luck = () => 0.1
  const draws = () => shop.state.draws.all.filter(({ member }) => member === memberOf('jiren')).length
  const before = draws()
  const points = shop.state.wallets.of(memberOf('jiren')).point
  // The page's clock must be replaced before the page is opened, so that its timers run on the one
  // that `tapTwice` stops.
  await page.clock.install()
  /** The second tap follows at once by the phone's clock, even if something else is there by then. */
  async function tapTwice(target: Locator, changed?: () => Promise<unknown>) {
    // The place is measured once, before the first tap. The second tap goes to the same spot even
    // if the target has moved or vanished. For a target without a box, the zeros would send both
    // taps to the corner of the page.
    const { x = 0, y = 0, width = 0, height = 0 } = (await target.boundingBox()) ?? {}
    const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
    // Far enough ahead that it hasn't passed when a busy machine gets there.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000))
    await tap()
    // With the clock stopped, the test can wait for the page to change here, while no time passes
    // for the page between the two taps.
    await changed?.()
    await tap()
    await page.clock.resume()
  }
  await openAs('jiren', '/otherpages/game/cards/cards?id=3')
  const scratch = button('点我刮奖(0积分)')
  await scratch.waitFor()
  await tapTwice(scratch, () => page.getByText('恭喜您中奖了').waitFor())
  await scratch.waitFor({ state: 'detached' })
  // The first tap lays out a new card, and the second may land on it. The checks after this make
  // sure that the new card is still covered.
  await tapTwice(button('再刮一次'))
  await scratch.waitFor()
  await expect.poll(() => page.getByText('恭喜您中奖了').count()).toBe(0)
  await scratch.tap()
  await app.reads('恭喜您中奖了 20积分 再刮一次 可到“我的中奖记录”中查看')
  // Four taps in two pairs and a single one have led to just two draws. Each gave 20 points at no
  // cost, hence the 40 points below.
  expect(draws() - before).toBe(2)
  // The prize is points, which count at once.
  await page.getByText(`我的积分：${points + 40}`).waitFor()
  // For the last card, the customer has to come back.
  const activity = activities.find(({ id }) => id === 3) ?? expect.fail('no such game')
  const member = memberOf('jiren')
  // Leaves two chances at most, so the next card leaves at most one. No 再刮一次 may follow that card:
  // the text expected below goes straight from the result to the points.
  while (chancesLeft(shop.state, activity, member) > 2) record(shop.state, { activity, member })
  shop.state.draws.luck = () => 0.99
  await button('再刮一次').tap()
  await scratch.tap()
  await app.reads('很遗憾，这次没有中奖 我的积分')
  // The used cards aren't below.
  await button('返回').tap()
  await page.waitForURL('**/pages/index/index/index')
})

test('two customers split a red packet after the first has invited the second', async () => {
  const { page, context, shop } = app
  const [first, second] = [memberOf('kangning'), memberOf('jiren')]
  // Adds up the balances of both customers in cents. However the packet is divided, the sum must
  // grow by 2000, the full 20 yuan.
  const balance = () => [first, second].reduce((sum, member) => sum + shop.state.wallets.balanceOf(member), 0)
  const before = balance()
  await openAs('kangning', '/otherpages/hongbao/list/list')
  const packet = page.getByRole('listitem').filter({ hasText: '双人采购红包' })
  // The packet's last day is counted from today, 19 days of 86,400 seconds ahead, so the expected
  // text moves along with the date of the run.
  const lastDay = dayText(Date.now() / 1000 + 19 * 86_400)
  await app.reads(`双人采购红包 2名好友瓜分20元红包 有效期：${lastDay} 23:59:59 ￥20.00 去瓜分`, packet)
  await page.getByText('双人采购红包').tap()
  await app.reads(
    '邀请好友瓜分红包 20元 立即领取 如何瓜分红包 参与红包活动 邀请好友组队 集齐好友瓜分 活动说明 集齐2位',
  )
  await button('活动说明').tap()
  const firstDay = dayText(Date.now() / 1000 - 10 * 86_400)
  await app.reads(
    `活动时间: ${firstDay} 00:00:00 - ${lastDay} 23:59:59 活动说明: 集齐2位客户即可瓜分红包`,
    popup('活动规则'),
  )
  await popup('活动规则').getByRole('button', { name: '关闭' }).tap()
  // The page puts this refusal in its own words: the shop says 红包已抢完, while the customer reads
  // 红包已被瓜分完，下次再来吧.
  const refusal = { kind: 'refuse', message: '红包已抢完', times: 1 } as const
  shop.state.faults.set('/hongbao/api/hongbao/launch', refusal)
  await button('立即领取').tap()
  await told('红包已被瓜分完，下次再来吧')
  await app.loseAnswer('/hongbao/api/hongbao/launch')
  await button('立即领取').tap()
  await page.getByText('仅差1人，即可瓜分20元现金红包').waitFor()
  // The seconds are left out because they run on. 23:59 shows that the group has only just begun
  // its 24 hours.
  await app.reads('距结束 23:59', page.getByRole('main'))
  // One of them stands for the missing friend.
  expect(await button('邀请好友').count()).toBe(2)
  const group = shop.state.packetGroups.at(-1)
  // The launch with the lost answer did create a group. Exactly one group with only this customer
  // in it proves that the page found that one and didn't launch another.
  expect(
    shop.state.packetGroups.filter(({ members }) => members[0] === first && members.length === 1),
  ).toEqual([group])
  // The browser needs this permission before the test can read the copied link back.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await button('分享').tap()
  await told('链接已复制')
  const link = new URL(await page.evaluate(() => navigator.clipboard.readText()))
  expect(link.searchParams.get('source_member')).toBe(String(first.member_id))
  // Must stand before the taps, since it collects requests as they are sent.
  const posters = app.sentTo('/hongbao/api/hongbao/poster')
  await button('邀请好友').first().tap()
  await button('生成分享海报').tap()
  await page.getByAltText('瓜分红包海报').waitFor()
  await page.getByText('长按图片，保存或发送给好友').waitFor()
  const invitation = { hongbao_id: '1', group_id: `${group?.group_id}`, inviter_id: `${first.member_id}` }
  // `toMatchObject` compares the length of an array too, so this also checks that the poster was
  // asked for only once.
  expect(posters).toMatchObject([invitation])

  await page.goto('/otherpages/hongbao/list/list')
  await app.reads('￥20.00 组队中', packet)

  // Only the path and the query of the shared link are used, which is all that carries the
  // invitation.
  await openAs('jiren', link.pathname + link.search)
  // The packet's flap is behind the words.
  await page.getByText('邀请你加入团队').tap({ trial: true })
  await app.reads('康宁大药房 邀请你加入团队 瓜分现金红包 加入队伍', page.getByRole('dialog'))
  for (const part of [page.getByRole('dialog'), page.getByRole('main')])
    await part.locator('img[src*="head/康宁大药房"]').waitFor()
  // A customer who has closed the invitation can still join.
  await button('关闭').tap()
  // The button on the page merely opens the invitation again. The one inside the dialog is what
  // joins the group.
  await page.getByRole('main').getByRole('button', { name: '加入队伍' }).tap()
  await page.getByText('邀请你加入团队').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: '加入队伍' }).tap()
  await app.reads('- 好友已集齐 - 20元 立即瓜分红包', page.getByRole('dialog'))
  await popupIsClear('好友已集齐')
  await button('立即瓜分红包').tap()
  // `shares` holds cents in the order of the members, so index 1 belongs to the customer who
  // joined second. A share of 734 would read 7.34元.
  await app.reads(
    `恭喜你，成功瓜分现金红包 ${((group?.shares[1] ?? 0) / 100).toFixed(2)}元`,
    page.getByRole('main'),
  )
  expect(balance() - before).toBe(2000)
  await button('立即查看').tap()
  await page.waitForURL(`**/balance_detail?group_id=${group?.group_id}&from_type=hongbao`)
  await page.getByText('好友瓜分红包').first().waitFor()
  await page.goBack()
  // The tap has to wait until this element has gone after the way back.
  await page.locator('.app__guard').waitFor({ state: 'detached' })
  await button('瓜分新红包').tap()
  await page.waitForURL('**/otherpages/hongbao/list/list')

  await page.goto('/otherpages/hongbao/list/list')
  await app.reads('￥20.00 去查看', packet)

  // A third customer opens the same link when both places are taken.
  await openAs('xinyuan', link.pathname + link.search)
  await page.getByText('来晚了，红包已被瓜分完').waitFor()
  await button('首页').tap()
  await page.waitForURL('**/pages/index/index/index')
})

test('a blind box paid from the balance is bought once and opened at once, and its prize can be found again', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  // In cents, so the box at ￥19.90 must lower it by 1990. This customer has opened boxes before
  // and doesn't get the price of ￥9.90 for new customers.
  const before = shop.state.wallets.balanceOf(customer)
  shop.state.draws.luck = () => 0.3
  await openAs('kangning', '/otherpages/blindBox/index/index?blindbox_id=1')
  await app.reads(/^养生惊喜盲盒 ￥19.90 新人价：￥9.90 活动规则/, page.getByRole('main'))
  await button('第2个盲盒，已售').tap()
  await told('该盲盒已出售')
  await button('拆盲盒').tap()
  await told('请选择盒子')
  await button('第1个盲盒').tap()
  // A second tap takes the choice back.
  for (const pressed of [true, false]) {
    // With the tap above, there are three taps: chosen, taken back, chosen again. An odd number
    // matters, since the payment below needs the box to be chosen.
    await page.getByRole('button', { name: '第1个盲盒', pressed }).waitFor()
    await button('第1个盲盒').tap()
  }
  const mark = () => button('第1个盲盒').evaluate((box) => getComputedStyle(box, '::after').content)
  await expect.poll(mark).toContain('✓')
  const pay = async () => {
    await button('拆盲盒').tap()
    const balance = page.getByRole('switch', { name: '余额抵扣' })
    // Tapped only if it is off, because a second tap would turn it off again and leave the full
    // price due.
    if (!(await balance.isChecked())) await balance.tap()
    await popup('支付方式').getByText('0.00').waitFor()
    await button('确认支付').tap()
  }
  // The order is made and paid, but the page doesn't hear of it. It must still open the box, and
  // the check of 1990 cents shows that it didn't pay twice.
  await app.loseAnswer('/blindbox/api/order/createOrder')
  await pay()
  await app.reads('桂圆枸杞膏 200g ￥39.60 已为您存放至盒柜', popup('开盒奖品'))
  await popupIsClear('开盒奖品')
  expect(before - shop.state.wallets.balanceOf(customer)).toBe(1990)
  await button('前往我的奖品>').tap()
  // Three boxes were opened before the test, and this is the fourth.
  await page.getByText('我的次数：已拆4次').waitFor()
  await button('发货').first().tap()
  const box = shop.state.blindBoxes.at(-1)
  await page.waitForURL(
    `**/fillAddress?blindbox_goods_id=${box?.blindbox_goods_id}&out_trade_no=${box?.out_trade_no}`,
  )
  await app.reads(`桂圆枸杞膏 200g ${timeText(box?.end_time)}`)
  await app.seesPictures()

  // The next box is paid by a provider. After a cancelled payment, the same order is paid.
  const left = shop.state.wallets.balanceOf(customer) - 500
  // `left` is the amount to spend, not what remains: 500 cents are kept. A box at 19.90 then
  // leaves 14.90 to pay by the provider.
  shop.state.wallets.payOrder(customer, 0, { balance: left, points: 0 })
  await openAs('kangning', '/otherpages/blindBox/index/index?blindbox_id=1')
  await button('第3个盲盒').tap()
  await button('拆盲盒').tap()
  // The switch starts off. Three taps turn it on, off and on again, and the amount due must follow
  // each time: 19.90 - 5.00, then the full price, then 14.90.
  for (const due of ['14.90', '19.90', '14.90']) {
    await page.getByRole('switch', { name: '余额抵扣' }).tap()
    await popup('支付方式').getByText(due).waitFor()
  }
  await button('确认支付').tap()
  await button('取消').tap()
  await page.getByText('支付失败').waitFor()
  await button('返回盲盒').tap()
  await button('拆盲盒').tap()
  // Still 14.90 after the cancelled payment, so the 5 yuan haven't been taken a second time or
  // lost from the order.
  await popup('支付方式').getByText('14.90').waitFor()
  await button('确认支付').tap()
  await button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(shop.state.wallets.balanceOf(customer)).toBe(0)
  await page.goBack()
  await button('第3个盲盒，已售').waitFor()
  await button('我的奖品').tap()
  await page.getByText('我的次数：已拆5次').waitFor()
})

// The first column fills the `%s` in the title, and the second decides whether the payment can't
// be looked up either.
test.each([
  ['can’t show it', false],
  ['doesn’t even know of its payment', true],
])(
  'a box that was paid from the balance isn’t called unpaid if the shop %s for a moment',
  async (_, isBusy) => {
    const { shop } = app
    const sold = shop.state.boxSales.length
    // Enough for one box, and 5 yuan more.
    const spent = shop.state.wallets.balanceOf(memberOf('kangning')) - 2490
    // Keeps 2490 cents: 1990 for the box, and 500 that must show up as the remaining balance at
    // the end.
    shop.state.wallets.payOrder(memberOf('kangning'), 0, { balance: spent, points: 0 })
    await openAs('kangning', '/otherpages/blindBox/index/index?blindbox_id=1')
    await button('第1个盲盒').tap()
    await button('拆盲盒').tap()
    await app.page.getByRole('switch', { name: '余额抵扣' }).tap()
    await popup('支付方式').getByText('0.00').waitFor()
    const busy = { kind: 'refuse', message: '系统繁忙', times: 1 } as const
    // Each fault lasts for one request, so the shop has recovered by the next tap on 拆盲盒.
    shop.state.faults.set('/blindbox/api/order/boxdetail', busy)
    if (isBusy) shop.state.faults.set('/api/pay/info', busy)
    await button('确认支付').tap()
    if (isBusy) await told('系统繁忙')
    else {
      await app.page.getByText('支付成功').waitFor()
      await app.page.goBack()
    }
    // No box is chosen here. The tap must open the one that was already paid for, instead of
    // asking for a choice or another payment.
    await button('拆盲盒').tap()
    await popup('开盒奖品').getByRole('button', { name: '再来一次' }).tap()
    await button('第1个盲盒，已售').waitFor()
    // One sale more than before: the confusion about the payment hasn't led to a second order.
    expect(shop.state.boxSales).toHaveLength(sold + 1)
    // The next box can only take what is left of the balance.
    await button('第3个盲盒').tap()
    await button('拆盲盒').tap()
    await popup('支付方式').getByText('可用¥5.00').waitFor()
    // The customer decides about the balance anew.
    expect(await app.page.getByRole('switch', { name: '余额抵扣' }).isChecked()).toBe(false)
  },
)

test('a customer who may have bought a box sees what is in it before buying the next one', async () => {
  const { page, shop } = app
  await openAs('kangning', '/otherpages/blindBox/index/index?blindbox_id=1')
  await button('第1个盲盒').tap()
  await button('拆盲盒').tap()
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  await popup('支付方式').getByText('0.00').waitFor()
  await app.loseAnswer('/blindbox/api/order/createOrder')
  // This answer is never released. The first page is left behind while it still waits to learn
  // what is in the box.
  const lost = await app.holdAnswer('/blindbox/api/Blindbox/box')
  await button('确认支付').tap()
  // Makes sure that the page has got over the lost order and is asking for the box before the test
  // leaves it.
  await lost.asked
  await page.goto('/otherpages/blindBox/index/index?blindbox_id=1')
  await button('第1个盲盒，已售').waitFor()
  await button('第3个盲盒').tap()
  // The third box is chosen, but the popup shows the prize of the first. The last sale must
  // therefore be the one in the address below.
  await button('拆盲盒').tap()
  await popup('开盒奖品').getByRole('button', { name: '填写收货信息' }).tap()
  const sale = shop.state.boxSales.at(-1)
  const box = `blindbox_goods_id=${sale?.blindbox_goods_id}&out_trade_no=${sale?.out_trade_no}`
  await page.waitForURL(`**/otherpages/blindBox/fillAddress/fillAddress?${box}`)
})

test('a box that was ordered can still be paid after a lost answer, a cancelled payment and a reload', async () => {
  const { page, shop } = app
  const address = '/otherpages/blindBox/index/index?blindbox_id=1'
  const pay = async () => {
    await button('拆盲盒').tap()
    await button('确认支付').tap()
  }
  // This customer has never bought a box. At first, someone else is quicker.
  await openAs('jiren', address)
  await button('第3个盲盒').tap()
  await button('拆盲盒').tap()
  await button('确认支付').waitFor()
  // Copies the latest sale for the box with id 1003 while the payment popup is open, so the box is
  // sold between choosing and paying. The loop over a slice does nothing if there are no sales.
  for (const sale of shop.state.boxSales.slice(-1)) {
    shop.state.boxSales.push({ ...sale, blindbox_goods_id: 1003 })
  }
  await button('确认支付').tap()
  await told('该盲盒已出售')
  await button('第3个盲盒，已售').waitFor()
  await button('第1个盲盒').tap()
  // The order has been made, but the lookup of its payment never reaches the shop. The next `pay`
  // has to carry on with that order.
  await page.route('**/api/pay/info*', (route) => route.abort(), { times: 1 })
  await pay()
  await told('网络异常')
  await pay()
  // Still the price for a new customer, since the attempts so far haven't been paid.
  await page.getByText('支付金额9.90元').waitFor()
  await button('取消').tap()
  await page.getByText('支付失败').waitFor()
  await page.goto(address)
  await button('第1个盲盒').tap()
  await pay()
  await button('成功').tap()
  await page.getByText('支付成功').waitFor()
  await page.goto(address)
  await button('第1个盲盒，已售').waitFor()
  await button('首页').tap()
  await page.waitForURL('**/pages/index/index/index')
  // Holds only if each sale has a `sku`, so no sale is left over without its prize.
  expect(shop.state.boxSales.filter(({ sku }) => sku)).toHaveLength(shop.state.boxSales.length)
})

test('a customer needs an address to buy a box, and comes back to it after choosing one', async () => {
  const { page, shop } = app
  const address = '/otherpages/blindBox/index/index?blindbox_id=1'
  // Having addresses isn't enough: with none of them as the default, the shop asks for one.
  for (const place of shop.state.addresses.of(memberOf('jiren').member_id, 1)) place.is_default = 0
  // At first, the boxes don't load.
  shop.state.faults.set('/blindbox/api/goods/boxpage', { kind: 'refuse', message: '系统繁忙', times: 1 })
  await openAs('jiren', address)
  await button('重试').tap()
  const buy = async () => {
    await button('第1个盲盒').tap()
    await button('拆盲盒').tap()
    await button('确认支付').tap()
  }
  await buy()
  await app.reads('请先设置收货地址', page.getByRole('dialog'))
  await button('去设置').tap()
  await page.getByRole('article').getByRole('button').first().tap()
  // Choosing an address leads back to the same box with its query intact, not merely to the list.
  // The box itself has to be chosen again, as `buy` does.
  await page.waitForURL(`**${address}`)
  await buy()
  await page.getByText('支付金额9.90元').waitFor()
})

test('a box is announced only in the tab that has bought it, even if the shop’s answer is empty', async () => {
  const { page, context } = app
  const address = '/otherpages/blindBox/index/index?blindbox_id=1'
  await openAs('kangning', address)
  const other = await context.newPage()
  await other.goto(address)
  // Works on the page that is passed in, because the shared helpers look only at `app.page`. Here
  // `tab` is a browser tab and hides the helper of that name.
  const choose = async (tab: typeof page, name: string) => {
    await tab.getByRole('button', { name, exact: true }).tap()
    await tab.getByRole('button', { name: '拆盲盒' }).tap()
    await tab.getByRole('switch', { name: '余额抵扣' }).tap()
    await tab.getByRole('dialog', { name: '支付方式' }).getByText('0.00').waitFor()
  }
  await choose(page, '第1个盲盒')
  await choose(other, '第3个盲盒')
  // A promise runs its function at once, so `answer` already holds the real `resolve` when the
  // route needs it. The empty function only satisfies the compiler until then.
  let answer = () => {}
  const isHeld = new Promise<void>((resolve) => (answer = resolve))
  const created = new Promise<void>((resolve) => {
    void page.route('**/blindbox/api/order/createOrder', async (route) => {
      // The order matters: the shop makes the order, `created` tells the test so, and then the
      // answer waits for `answer()`. The second tab can act in exactly that gap.
      await route.fetch()
      resolve()
      await isHeld
      await route.fulfill({ json: { code: 0, message: '', data: null } })
    })
  })
  await button('确认支付').tap()
  await created
  await other.getByRole('button', { name: '确认支付' }).tap()
  await told('上一次提交还在确认中')
  answer()
  await popup('开盒奖品').getByRole('button', { name: '关闭' }).tap()
  // The first tab has shown its box and closed it before the other tab is checked. A popup that
  // wrongly appeared there would have had time to do so.
  await popup('开盒奖品').waitFor({ state: 'hidden' })
  expect(await other.getByRole('dialog', { name: '开盒奖品' }).count()).toBe(0)
})

test('if the balance was spent elsewhere, a box is paid by a provider, and its prize is among the others', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  await openAs('kangning', '/otherpages/blindBox/index/index?blindbox_id=1')
  await button('第1个盲盒').tap()
  await button('拆盲盒').tap()
  await page.getByRole('switch', { name: '余额抵扣' }).tap()
  await popup('支付方式').getByText('0.00').waitFor()
  const spent = shop.state.wallets.balanceOf(customer) - 500
  // The popup promised 0.00 due, but now only 500 cents are left. Confirming must not charge the
  // difference unseen: the customer first reads that the amount has changed to 14.90.
  shop.state.wallets.payOrder(customer, 0, { balance: spent, points: 0 })
  await button('确认支付').tap()
  await told('支付金额有变化')
  await popup('支付方式').getByText('14.90').waitFor()
  await button('确认支付').tap()
  await button('成功').tap()
  await page.waitForURL('**/otherpages/pay/result/result**')
  await page.getByText('支付成功').waitFor()
  await button('我的奖品').tap()
  await page.getByText('我的次数：已拆4次').waitFor()
})

test('a customer finds red packets by the state of their groups', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const packet = packets.find(({ hongbao_id }) => hongbao_id === 4)
  // A fixed moment, long enough from round figures for a mistake in hours, minutes or seconds to
  // show in the text.
  const start_time = shanghaiTime('2026-03-05T09:07:02')
  // Besides the groups that the customer already has, one that failed before its packet was over.
  if (packet)
    shop.state.packetGroups.push({ group_id: 99, packet, members: [customer], shares: [], start_time })
  const { start_time: from, end_time: until } = packet ? packetPeriod(packet) : {}
  const rows = page.getByRole('listitem')
  await openAs('kangning', '/otherpages/hongbao/my_hongbao/my_hongbao')
  // `find` returns the earliest group of this packet, the one that was split. Group 99 has the
  // same packet but was pushed last.
  const split = shop.state.packetGroups.find((group) => group.packet === packet)
  await app.reads(
    `发起组队 ${timeText(split?.start_time)} 组队成功 国庆采购红包 3名好友瓜分50元红包 有效期：${timeText(until)}`,
    rows.nth(1),
  )
  await tab('组队中').tap()
  await page.getByText('暂无数据').waitFor()
  await tab('组队成功').tap()
  await app.reads('国庆采购红包', rows)
  await tab('组队失败').tap()
  // Group 99 and the group for 药店联盟红包. The first can only be looked at, as its packet is over,
  // while the second can be started anew.
  await expect.poll(() => rows.count()).toBe(2)
  await app.reads(
    /组队失败 药店联盟红包 3名好友瓜分66.60元红包 有效期：\S+ \S+ 重新组队$/,
    rows.filter({ hasText: '药店联盟红包' }),
  )
  await button('去查看').tap()
  // Three are needed and group 99 has one member, so two are missing.
  await app.reads(
    '组队失败 集齐3人可瓜分红包，还差2人 ' +
      `活动开始时间 ${timeText(from)} 活动结束时间 ${timeText(until)} 组队时间 ${timeText(start_time)}`,
    page.getByRole('main'),
  )
  await page.goBack()
  await button('重新组队').tap()
  await page.waitForURL('**/otherpages/hongbao/index/index?hongbao_id=2')
  await page.getByText('66.60元').waitFor()

  const [running] = packets
  // Group times are in whole seconds, while `Date.now()` counts milliseconds.
  const now = Math.floor(Date.now() / 1000)
  if (running)
    shop.state.packetGroups.push({
      group_id: 98,
      packet: running,
      members: [customer],
      shares: [],
      start_time: now,
    })
  await page.goto('/otherpages/hongbao/my_hongbao/my_hongbao')
  await tab('组队中').tap()
  await app.reads(/组队中 双人采购红包 .* 组队中$/, rows)
  await button('组队中').tap()
  await page.getByText('仅差1人，即可瓜分20元现金红包').waitFor()
  await openAs('xinyuan', '/otherpages/hongbao/index/index?hongbao_id=4')
  await page.getByText('来晚了，活动已结束').waitFor()
})

test('a customer looks through blind boxes and the prizes in them', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const main = page.getByRole('main')
  const rows = page.getByRole('listitem')
  const [order] = shop.state.orders.of(customer.member_id)
  const [sent] = shop.state.blindBoxes
  // Gives the first prize an order, so that its row offers 查看状态 and leads to that order.
  if (sent) sent.sent = order
  const [first] = shop.state.boxSales
  // Adds a third kind of box to this customer's list, one that has ended. It also counts as the
  // first of the nine that are sold out further down.
  if (first && cabinets[2]) shop.state.boxSales.push({ ...first, cabinet: cabinets[2] })
  await openAs('kangning', '/otherpages/blindBox/list/list')
  const boxes = page.getByRole('button', { name: /盲盒 ￥/ })
  // The category with a single box comes last on purpose: `boxes.tap()` below fails if more than
  // one element matches.
  for (const [category, count] of [
    ['滋补养生', 1],
    ['全部', 2],
    ['营养保健', 1],
  ] as const) {
    await tab(category).tap()
    await expect.poll(() => boxes.count()).toBe(count)
  }
  await boxes.tap()
  await app.reads('营养保健盲盒 ￥29.90 活动规则', main)
  await button('活动规则').tap()
  const { start_time, end_time } = cabinets[1] ? periodOf(cabinets[1]) : {}
  await app.reads(`开始时间：${timeText(start_time)} 结束时间：${timeText(end_time)}`, popup('活动规则'))
  await popup('活动规则').getByRole('button', { name: '关闭' }).tap()
  // There are two groups of boxes.
  const asked = app.sentTo('/blindbox/api/goods/boxPage')
  // The page opens with group 1. The first change asks for group 2, and the next goes round to 1
  // again.
  for (const group of ['2', '1']) {
    await button('换一组').tap()
    await expect.poll(() => asked.at(-1)).toMatchObject({ blindbox_id: '2', page: group })
  }
  const powder = `**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('乳清蛋白粉')).sku_id}`
  await button('乳清蛋白粉').tap()
  await page.waitForURL(powder)
  await page.goBack()
  await button('查看全部').tap()
  await button('乳清蛋白粉 ￥98.00').waitFor()
  await app.seesPictures()
  await button('乳清蛋白粉 ￥98.00').tap()
  await page.waitForURL(powder)

  // The last of nine boxes has just been sold.
  for (let sold = 1; first && cabinets[2] && sold < 9; sold++) {
    // The count starts at 1 because one box of this cabinet was sold above. Eight more make nine.
    shop.state.boxSales.push({ ...first, cabinet: cabinets[2], member: memberOf('jiren') })
  }
  await page.goto('/otherpages/blindBox/index/index?blindbox_id=3')
  await app.reads('商品库存不足，请等待商家补货')
  await button('换一组').tap()
  await told('没有更多盒子可换了')

  await page.goto('/otherpages/blindBox/my_box/my_box')
  // Of 27 boxes 8 are sold, which leaves 19. Three of those 8 are this customer's.
  await app.reads(
    `养生惊喜盲盒 进行中 盲盒次数：可拆27次，剩余19次 我的次数：已拆3次 结束时间：${timeText(end_time)}`,
    rows.first(),
  )
  await tab('已结束').tap()
  await app.reads('店庆福袋 已结束', rows.first())
  await tab('全部').tap()
  await expect.poll(() => rows.count()).toBe(2)
  await tab('进行中').tap()
  await app.reads(/^养生惊喜盲盒/, rows)
  await button('我的奖品').tap()
  await app.reads('养生惊喜盲盒 进行中 盲盒次数：可拆27次，剩余19次 我的次数：已拆3次 我的奖品 参与人', main)
  await app.reads(`红枣姜茶 ${timeText(shop.state.boxSales[0]?.time)}`, rows.first())
  await button('查看状态').tap()
  await page.waitForURL(`**/pages/order/list/list?order_id=${order?.order_id}`)
  await page.goBack()
  // Others have opened boxes since.
  const winner = shop.state.boxSales.find(({ member }) => member !== customer)
  await tab('参与人').tap()
  await app.reads(
    `${winner?.member.nickname} ${timeText(winner?.time)} 获得${winner?.sku?.goods.name}`,
    rows.first(),
  )
  await rows.first().locator(`img[src*="head/${winner?.member.nickname}"]`).waitFor()
})

test('a customer finds what was won in a game, and reads why others can’t be played', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const rows = page.getByRole('listitem')
  const gift = eggs.awards.find((award) => award.gift)
  record(shop.state, { activity: eggs, member: customer, award: gift })
  await openAs('kangning', '/otherpages/game/record/record?id=2')
  // It comes by itself.
  await app.reads(/^乳清蛋白粉 中奖时间：\S+ \S+$/, rows.first())
  const prizes = [
    ['感冒用药券', '优惠券“感冒用药券”', 'coupon', '/otherpages/member/coupon/coupon'],
    ['100积分', '100个积分', 'points', '/otherpages/member/point/point'],
  ]
  for (const [name, prize, picture, place] of prizes) {
    const row = rows.filter({ hasText: name })
    // Looks up the draw behind each row by game, customer and award, so that the time in the row
    // is compared with the recorded one.
    const won = shop.state.draws.all.find(
      ({ activity, member, award }) => activity.id === 2 && member === customer && award?.name === name,
    )
    await app.reads(`${name} 奖励详情：${prize} 中奖时间：${timeText(won?.time)}`, row)
    await row.locator(`img[src*="/${picture}"]`).waitFor()
    await row.getByRole('button', { name: '查看' }).tap()
    await page.waitForURL(`**${place}`)
    await page.goBack()
  }
  await page.goto('/otherpages/game/turntable/turntable?id=4')
  await page.getByRole('button', { name: '立即抽奖' }).tap()
  await told('等级的客户可参与该活动')
  const wheel = activities.find(({ id }) => id === 4)
  if (wheel) {
    const { from } = wheel
    // `activities` is shared by the tests in this file, so the old value must come back. The
    // restoring is registered before the change and therefore also happens if a later check fails.
    onTestFinished(() => void (wheel.from = from))
    wheel.from = 1
  }
  await page.reload()
  await page.getByText('活动尚未开始').waitFor()
  await page.goto('/otherpages/game/smash_eggs/smash_eggs?id=5')
  await page.getByText('活动尚未开始').waitFor()
  await page.goto('/otherpages/game/cards/cards?id=6')
  await page.getByText('活动已经结束').waitFor()
})

test('a visitor who was invited to a red packet joins its group after the login, and has a sharer', async () => {
  const { page, shop } = app
  const group = shop.state.packetGroups.find(({ packet }) => packet.hongbao_id === 3)
  // Frees a place for the new customer. The group then lacks two, and after the join it lacks one
  // again, as the dialog says.
  group?.members.pop()
  await page.goto(`/otherpages/hongbao/index/index?hid=3&gid=${group?.group_id}&id=103&source_member=102`)
  await popup('瓜分现金红包').getByRole('button', { name: '加入队伍' }).tap()
  await button('立即登录').tap()
  // The invitation must survive the way through the login, or the visitor would come back to a
  // page without a group and a sharer.
  await page.waitForURL('**source_member=102')
  await app.logIn('jiren')
  const refusal = { kind: 'refuse', message: '手慢了，请重试', times: 1 } as const
  // Refuses the first attempt to join. The customer must be able to try again from the page, where
  // the button first opens the invitation.
  shop.state.faults.set('/hongbao/api/hongbao/divide', refusal)
  await popup('瓜分现金红包').getByRole('button', { name: '加入队伍' }).tap()
  await told('手慢了，请重试')
  await page.getByRole('main').getByRole('button', { name: '加入队伍' }).tap()
  await popup('瓜分现金红包').getByRole('button', { name: '加入队伍' }).tap()
  await told('加入成功')
  await app.reads(
    /你已加入\S+的瓜分团 仅差1人即可瓜分现金红包 188元 喊好友一起瓜分/,
    page.getByRole('dialog'),
  )
  expect(group?.members.at(-1)).toBe(memberOf('jiren'))
  await button('喊好友一起瓜分').tap()
  await button('取消分享').tap()
  await app.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await button('分享').tap()
  await told('链接已复制')
  const link = new URL(await page.evaluate(() => navigator.clipboard.readText()))
  // The link keeps the group, but its `id` is now 104, the customer who has just joined, and no
  // longer the 103 that the visitor arrived with.
  expect(Object.fromEntries(link.searchParams)).toMatchObject({ gid: `${group?.group_id}`, id: '104' })
  await page.getByRole('main').getByRole('button', { name: '邀请好友' }).last().tap()
  await button('生成分享海报').tap()
  await page.waitForURL(`**/poster?hongbao_id=3&group_id=${group?.group_id}&inviter_id=104`)
})
