/*
 * Opens the screens about money, points, commission and chat in a browser and checks how they look
 * rather than what they calculate. The tests take their page and shop from one shared app. Where
 * needed, a test first prepares what the shop holds or answers, then opens a page as a member, and
 * from there goes from address to address. Each screen is handed to a shared check or has its
 * boxes measured inside the page. Measurements go through expect.poll, which repeats them until
 * they hold or the time is up, since a layout may still be settling.
 */
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'
import { areClear, isClear } from './support/clear.ts'
import { differ } from './support/differ.ts'
import { isOpaque } from './support/isOpaque.ts'
import { isUncovered } from './support/isUncovered.ts'
import { misfits } from './support/misfits.ts'

const app = useApp()
const { button, field, openAs } = app
const member = '/otherpages/member'
const fenxiao = '/otherpages/fenxiao'

test('on a small phone, customers can read and tap everything about their money', async () => {
  const { page, shop } = app
  // The address of the detail screen needs the id of a withdrawal that was refused. The shop must
  // therefore hold one for this member, as otherwise the address would end in the word undefined.
  const refused = shop.state.withdrawals
    .of(app.memberOf('kangning').member_id)
    .find(({ status }) => status === 'refused')
  await openAs('kangning', '/')
  await areClear(page, {
    [`${member}/balance/balance`]: '销退金额',
    [`${member}/balance_detail/balance_detail`]: '申请提现',
    [`${member}/withdrawal/withdrawal`]: '已拒绝',
    [`${member}/withdrawal_detail/withdrawal_detail?id=${refused?.id}`]: '拒绝原因',
    [`${member}/account/account`]: '默认',
    [`${member}/account_edit/account_edit?id=1`]: '银行名称',
    [`${member}/apply_withdrawal/apply_withdrawal`]: '手续费',
    '/otherpages/recharge/order_list/order_list': '充值成功',
    '/otherpages/recharge/list/list': '其他金额',
  })
  // No address is opened before this tap, so it relies on the page that the last entry above
  // leaves open. An entry added after the recharge list would break this step.
  await button('其他金额').tap()
  // The sheet is measured only once its own button has appeared.
  await button('充值').waitFor()
  await isClear(page, '.bottom-sheet')
})

test('on a small phone, customers can read and tap everything about their points, cards and invited friends', async () => {
  const { page } = app
  await openAs('kangning', '/')
  await areClear(page, {
    [`${member}/point/point`]: '每日签到',
    [`${member}/point_detail/point_detail`]: '积分商城兑换',
    [`${member}/signin/signin`]: '签到规则',
    [`${member}/invite_friends/invite_friends`]: '春晖大药房',
    [`${member}/card_buy/card_buy`]: '立即开通',
    [`${member}/card/card`]: '您还没有客户卡',
  })
  // The walk above ended at another screen, so the sign-in screen is opened again before its popup
  // can be brought up.
  await page.goto(`${member}/signin/signin`)
  await button('立即签到').tap()
  await button('知道了').waitFor()
  await isClear(page, '.prompt-popup')
})

test('on a small phone, the whole poster is in view together with the button that saves it', async () => {
  const { page } = app
  await openAs('kangning', `${member}/invite_friends/invite_friends`)
  await button('立即邀请').tap()
  await button('生成分享海报').tap()
  await page.getByAltText('邀请海报').waitFor()
  // The window shrinks only after the poster has appeared. The height of 560 is the same number
  // that areInView compares with, so the two must change together.
  await page.setViewportSize({ width: 375, height: 560 })
  // Boxes are measured from the top left of the window. A button at 500 with a height of 44 ends
  // at 544 and is in view, while one at 530 ends at 574 and is not. A box is null as long as its
  // element is invisible, and then the result is null, which does not pass for true either.
  const areInView = async () => {
    const poster = await page.getByAltText('邀请海报').boundingBox()
    const save = await button('保存图片').boundingBox()
    return poster && save && poster.y > 0 && save.y + save.height < 560
  }
  await expect.poll(areInView).toBe(true)
  await isClear(page, '.bottom-sheet')
})

test('on a small phone, distributors can read and tap everything about their commission, orders and team', async () => {
  await openAs('kangning', '/')
  await areClear(app.page, {
    [`${fenxiao}/index/index`]: '累计佣金',
    [`${fenxiao}/order/order`]: '查看物流',
    [`${fenxiao}/team/team`]: '仁和堂药店',
    [`${fenxiao}/bill/bill`]: '账单编号',
    [`${fenxiao}/withdraw_list/withdraw_list`]: '实际到账金额',
    [`${fenxiao}/withdraw_apply/withdraw_apply`]: '最小提现金额',
    [`${fenxiao}/goods_list/goods_list`]: '佣金',
    [`${fenxiao}/follow/follow`]: '赚',
    [`${fenxiao}/municipal/municipal?member_id=104`]: '下级分销商',
    [`${fenxiao}/relation/relation?member_id=104`]: '合计佣金',
  })
  // The filter drawer has to be opened here, as a walk through plain addresses does not reach it.
  // One state is chosen before the check, so that the drawer is also seen with a choice made.
  await app.page.goto(`${fenxiao}/order/order`)
  await button('筛选').tap()
  await button('已发货').tap()
  await isClear(app.page, '.filter-drawer')
})

test('on a small phone, distributors can read and tap everything about their level, an order and their poster', async () => {
  const { page } = app
  await openAs('kangning', `${fenxiao}/level/level`)
  await page.getByText('操作进度').waitFor()
  await isClear(page)
  // The line that joins the levels runs behind their numbers.
  const numbers = page.locator('.fenxiao-level__track span')
  // Counting starts at zero, so this is the second number.
  await expect.poll(() => isUncovered(numbers.nth(1))).toBe(true)
  await areClear(page, {
    [`${fenxiao}/promote_code/promote_code`]: '长按图片',
    [`${fenxiao}/order/order`]: '合计佣金',
  })
  await page.goto(`${fenxiao}/promote_code/promote_code`)
  // Until the picture has loaded, its box may be lower than it will be, and the hint below would
  // stand too high. Waiting for decode keeps the measurement further down from passing too early.
  await page.getByAltText('推广海报').evaluate((picture: HTMLImageElement) => picture.decode())
  // The hint how to save the poster is in view without scrolling.
  await page.setViewportSize({ width: 375, height: 480 })
  const hint = async () => (await page.getByText('长按图片').boundingBox())?.y
  // The hint has to begin at least 24 pixels above the lower edge of the window, 480 less 456,
  // which leaves room for a line of text. If the hint has no box, its place is undefined and the
  // poll goes on.
  await expect.poll(hint).toBeLessThan(456)
  await page.goto(`${fenxiao}/order/order`)
  await page.locator('.fenxiao-order .pictured-goods button').first().tap()
  await page.getByText('返佣详情').waitFor()
  await isClear(page)
})

test('on a small phone, customers can read and tap everything when they apply as distributors', async () => {
  await openAs('baihe', `${fenxiao}/apply/apply`)
  await button('重新申请').tap()
  await button('展开更多').waitFor()
  await isClear(app.page)
  await expect.poll(() => misfits(app.page)).toEqual([])
  await field('证件照').tap()
  await button('点击上传').waitFor()
  // The upload needs a real picture, and a screenshot is a PNG held in memory, so no file has to
  // be kept for it. It is taken before the tap that asks for a file.
  const buffer = await app.page.screenshot()
  await isClear(app.page)
  // The wait for the file chooser starts before the tap and is awaited only after it. Were it
  // started after the tap, the event could already have passed.
  const chooser = app.page.waitForEvent('filechooser')
  await button('点击上传').tap()
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer })
  await app.page.getByAltText('已上传的证件').waitFor()
  await isClear(app.page)
  // The applicant checks whether the whole certificate is there.
  await expect.poll(() => misfits(app.page)).toEqual([])
  await button('确认保存').tap()
  // This alternative text is one character longer than the one awaited after the upload, so the
  // picture in the upload step cannot end the wait. With exact, a longer text does not count
  // either.
  await app.page.getByAltText('已上传的证件照', { exact: true }).waitFor()
  await isClear(app.page)
})

test('on a small phone, customers can read and tap everything in the chat', async () => {
  const { page, shop } = app
  const customer = app.memberOf('jiren')
  const [order] = shop.state.orders.of(customer.member_id)
  // The three messages are stored before the room is opened, so that the first view already holds
  // an order, a picture and a long link.
  shop.state.chats.tell(customer, { order_id: order?.order_id ?? 0 })
  shop.state.chats.tell(customer, { image: 'upload/licence/营业执照.jpg' })
  // The eight repeats make 80 digits in a row, without a space where the line could break.
  shop.state.chats.tell(customer, { text: `https://example.com/${'0123456789'.repeat(8)}` })
  await openAs('jiren', '/otherpages/chat/room/room')
  await button('查看订单').waitFor()
  await isClear(page)
  // Of a wide logo, only the symbol is shown.
  const misshapen = async () => (await misfits(page)).filter((name) => !name.includes('logo'))
  await expect.poll(misshapen).toEqual([])
  await field('消息内容').fill('谢谢')
  await button('发送').tap()
  await page.getByRole('article', { name: '我' }).getByText('谢谢').waitFor()
  await isClear(page)
  // Each reply is on one line, and the others can be reached by a swipe.
  const replies = page.locator('.chat-input__reply span')
  // A range around the text yields a rectangle for each line that the text takes up, whereas the
  // element itself could have a single box however often its text wraps. A reply that wraps once
  // is counted as 2.
  const lineCounts = () =>
    replies.evaluateAll((found) =>
      found.map((reply) => {
        const text = new Range()
        text.selectNodeContents(reply)
        return text.getClientRects().length
      }),
    )
  // Counts of 1, 1 and 1 become a set with only 1 in it, while 1, 2 and 1 leave a 2 behind and
  // fail. With no replies the set is empty, which also fails, so the check cannot pass before they
  // are shown.
  await expect.poll(async () => new Set(await lineCounts())).toEqual(new Set([1]))
  await button('表情').tap()
  await isClear(page)
})

test('on a small phone, customers can read and tap what shows when payouts are closed, an entry is missing or a message fails', async () => {
  const { page, shop } = app
  const { settings } = shop.state.distribution
  // No payouts today.
  const day = (new Date().getDate() % 28) + 1
  // Start and end are the same day, so the period is a single day. On the 5th the screen is
  // expected to name the 6th twice.
  Object.assign(settings, { fenxiao_start: day, fenxiao_end: day })
  shop.state.faults.set('/fenxiao/api/config/withdraw', { kind: 'refuse', code: 1, message: '今日不可提现' })
  const customer = app.memberOf('jiren')
  await openAs('jiren', '/')
  await areClear(page, {
    [`${fenxiao}/withdraw_apply/withdraw_apply`]: `每月${day}号到${day}号可提现`,
    [`${member}/apply_withdrawal/apply_withdrawal`]: '还没有账户去创建',
    [`${member}/account_edit/account_edit`]: '保存',
  })
  // The form is still open from the last entry above, and nothing has been filled in, so saving
  // has to bring up the request for a name.
  await button('保存').tap()
  // A wait in Playwright fails if its locator matches several elements, so one is picked in case
  // the message is there more than once.
  await page.getByText('请输入姓名').last().waitFor()
  await isClear(page)

  const [order] = shop.state.orders.of(customer.member_id)
  await page.goto(`/otherpages/chat/room/room?order_id=${order?.order_id}`)
  await button('发送订单').waitFor()
  await isClear(page)
  // The fault is set only after the room has opened with its order, and it concerns the address
  // for sending alone. The message below then ends in the failed state, with the button to send it
  // again.
  shop.state.faults.set('/servicer/api/chat/say', { kind: 'refuse' })
  await field('消息内容').fill('这个订单什么时候发货？')
  await button('发送').tap()
  await button('发送失败 点击重发').waitFor()
  await button('更多').tap()
  await isClear(page)
})

test('large sums and long names have room on a small phone', async () => {
  const { page } = app
  const [large, commission] = ['12345678.90', '345678.90']
  const account = '无锡惠民康宁大药房连锁有限公司第二十三分店'
  // The callbacks change the answer in place, and they are registered before the first page is
  // opened, so that no screen is filled with the ordinary sums.
  await app.changeAnswer('/api/memberaccount/info*', ({ data }) =>
    Object.assign(data, { balance: large, balance_money: large, point: 12_345_678 }),
  )
  // Here the data is itself the number, so it has to be replaced on the reply. Assigning to a
  // destructured variable would leave the reply as it was.
  await app.changeAnswer('/api/memberaccount/sum', (reply) => (reply.data = 12_345_678))
  await app.changeAnswer('/api/memberwithdraw/info*', ({ data }) => (data.member_info.balance_money = large))
  const whose = { realname: account, mobile: '13800000101', withdraw_type: 'alipay', bank_account: account }
  await app.changeAnswer('/api/memberbankaccount/page', ({ data }) => Object.assign(data.list[0], whose))
  await app.changeAnswer('/fenxiao/api/fenxiao/detail*', ({ data }) => {
    // Only values with exactly two decimals are taken for sums. A value of 12.50 sent as text is
    // replaced, while 3 or a name stays, so numbers of people and ids keep their meaning.
    for (const [name, sum] of Object.entries(data))
      if (/^\d+\.\d\d$/.test(String(sum))) data[name] = commission
    Object.assign(data, { fenxiao_name: account, parent_name: account })
  })
  await openAs('kangning', '/')
  await areClear(page, {
    [`${member}/balance/balance`]: large,
    [`${member}/point/point`]: '12345678',
    [`${member}/apply_withdrawal/apply_withdrawal`]: large,
    [`${member}/account/account`]: account,
    [`${fenxiao}/index/index`]: commission,
    [`${fenxiao}/withdraw_apply/withdraw_apply`]: commission,
  })
})

test('what was earned, reached, chosen or refused differs in its colours from the rest', async () => {
  const { page } = app
  await openAs('kangning', '/')
  const colours = ['color', 'backgroundColor', 'borderColor'] as const
  await page.goto(`${member}/balance_detail/balance_detail`)
  const amount = '.ledger-record__amount'
  // The second selector excludes the first, as every record carries the plain class and would
  // otherwise be compared with itself.
  await differ(page, [`${amount}--gained`, `${amount}:not(${amount}--gained)`], colours)
  await page.goto(`${member}/withdrawal/withdrawal`)
  const status = '.withdrawal-status'
  // The third selector stands for a status without any modifier in its class, so it overlaps with
  // neither of the others.
  await differ(page, [`${status}--paid`, `${status}--refused`, `${status}:not([class*=--])`], colours)
  await page.goto(`${member}/signin/signin`)
  const day = '.sign-in-days li'
  // A bonus day that was already signed would match two of the groups, so it is left out here. The
  // plain days below are those without any class of the sign-in-days parts.
  const bonus = `${day}.sign-in-days__bonus:not(.sign-in-days__signed)`
  await differ(page, [`${day}.sign-in-days__signed`, bonus, `${day}:not([class*=__])`], colours)
  await page.goto('/otherpages/chat/room/room')
  // A message is sent first, so that there is one of the customer's own to set against those of
  // the other side.
  await field('消息内容').fill('在吗')
  await button('发送').tap()
  const said = '.chat-message__text'
  await differ(page, [`.chat-message--own ${said}`, `.chat-message:not(.chat-message--own) ${said}`], colours)
  await page.goto(`${fenxiao}/level/level`)
  const step = '.fenxiao-level__track li'
  await differ(
    page,
    [`${step}.fenxiao-level__reached span`, `${step}:not(.fenxiao-level__reached) span`],
    colours,
  )
  await page.goto('/otherpages/recharge/list/list')
  // One package has to be chosen, as otherwise nothing would carry the chosen class.
  await page.getByRole('button', { name: '3000元' }).tap()
  const offer = '.recharge__package'
  await differ(page, [`${offer}--chosen`, `${offer}:not(${offer}--chosen)`], colours)
})

test.each([
  [
    'customer',
    {
      [`${member}/balance/balance`]: ['.asset-menu .line-icon:last-child'],
      [`${member}/point/point`]: ['.point-tasks__action'],
      [`${member}/balance_detail/balance_detail`]: ['.ledger-record__amount'],
      [`${member}/withdrawal/withdrawal`]: ['.withdrawal-record__amount'],
      [`${member}/account/account`]: ['.payout-account__foot > :last-child'],
      [`${member}/apply_withdrawal/apply_withdrawal`]: [
        '.receiving-account .line-icon:last-child',
        '.payout-amount button',
      ],
      [`${member}/signin/signin`]: ['.sign-in__next'],
      [`${member}/invite_friends/invite_friends`]: ['.invited-friends small'],
      '/otherpages/recharge/order_list/order_list': ['.recharge-record__state', '.recharge-record strong'],
      '/otherpages/recharge/list/list': ['.recharge__records'],
    },
  ],
  [
    'distributor',
    {
      [`${fenxiao}/index/index`]: ['.asset-menu .line-icon:last-child', '.earnings-card .button'],
      [`${fenxiao}/level/level`]: ['.fenxiao-level dd', '.level-progress td'],
      [`${fenxiao}/order/order`]: ['.fenxiao-order__ends > p', '.fenxiao-order footer button'],
      [`${fenxiao}/withdraw_list/withdraw_list`]: [
        '.payout-card__head strong',
        '.payout-card__facts .status-tag',
      ],
    },
  ],
])('the sums, states and arrows that a %s sees stand at the right edge', async (_, screens) => {
  const { page } = app
  await openAs('kangning', '/')
  // Each row of the table above gives a name for the title and a map from addresses to the
  // selectors that are measured there.
  for (const [address, parts] of Object.entries(screens)) {
    await page.goto(address)
    for (const part of parts) {
      await page.locator(part).first().waitFor()
      /** How far the contents of each part end from the right edge of its row. */
      const gaps = () =>
        page.locator(part).evaluateAll((found) =>
          found.map((each) => {
            // The contents are measured instead of the element, whose box may fill its row
            // although the text stands at the left. If a row ends at 359 and its text at 343, the
            // gap is 16 and passes. Text that ends at 120 leaves 239 and fails.
            const contents = new Range()
            contents.selectNodeContents(each)
            const edge = each.parentElement?.getBoundingClientRect().right ?? 0
            return edge - contents.getBoundingClientRect().right
          }),
        )
      // The largest gap counts, so a single part out of place is enough to fail. For an empty list
      // Math.max gives minus infinity, which would pass, and this is why the first part is awaited
      // beforehand.
      await expect.poll(async () => Math.max(...(await gaps())), { message: part }).toBeLessThan(32)
    }
  }
})

test('the filters of long lists, and the button that pays for a card, stay in view', async () => {
  const { page } = app
  await openAs('kangning', '/')
  // As low as with the keyboard open.
  await page.setViewportSize({ width: 375, height: 360 })
  for (const [address, bar, control, content] of [
    [`${member}/balance_detail/balance_detail`, '.ledger-filter', '.moment-choice', '.ledger-record'],
    [`${fenxiao}/order/order`, '.header-filter', '[role=tab]', '.fenxiao-order'],
    [`${fenxiao}/team/team`, '.header-filter', '[role=tab]', '.customer-row'],
    [`${member}/card_buy/card_buy`, '.card-shop__pay', 'button', 'h2'],
  ] as const) {
    await page.goto(address)
    const parts = page.locator(`.screen ${content}`)
    await parts.first().waitFor()
    // The list is scrolled to its end and then back to its start, and the bar must stay uncovered
    // in both places.
    for (const place of [parts.last(), parts.first()]) {
      await place.scrollIntoViewIfNeeded()
      const isInView = () => isUncovered(page.locator(bar).locator(control).first())
      await expect.poll(isInView, { message: address }).toBe(true)
    }
    // The contents scroll past the bar, so they would show through it if its background let them.
    expect(await isOpaque(page.locator(bar)), address).toBe(true)
  }
})

test('figures, choices and steps that belong together stand side by side', async () => {
  const { page } = app
  await openAs('kangning', '/')
  for (const [address, ...parts] of [
    [`${member}/balance/balance`, '.asset-head dl > div', '.button-pair > *'],
    [`${member}/signin/signin`, '.sign-in__totals > div', '.sign-in-days > li'],
    [
      `${member}/invite_friends/invite_friends`,
      '.invite-friends__rewards > li',
      '.invite-friends__steps > li',
    ],
    [`${member}/card_buy/card_buy`, '.card-shop__period'],
    ['/otherpages/recharge/list/list', '.recharge__package'],
    [`${fenxiao}/index/index`, '.fenxiao-centre__sums > *', '.earnings-card .figure-row > *'],
    [`${fenxiao}/level/level`, '.fenxiao-level__track > li'],
    [`${fenxiao}/follow/follow`, '.fenxiao-card'],
  ] as const) {
    await page.goto(address)
    for (const part of parts) {
      // The comparison needs two parts, so the second is awaited, not just the first.
      await page.locator(part).nth(1).waitFor()
      const isBeside = () =>
        page.locator(part).evaluateAll(([first, second]) => {
          // Only the first two parts are compared. Their tops may differ by less than 2 pixels,
          // and the first may reach at most 1 pixel into the second, which allows for rounding. If
          // the second wraps to the next row, its top is lower by a whole row and the check fails.
          const [one, other] = [first, second].map((each) => each?.getBoundingClientRect())
          return one && other && Math.abs(one.top - other.top) < 2 && one.right <= other.left + 1
        })
      await expect.poll(isBeside, { message: part }).toBe(true)
    }
  }
})

test('pictures are large enough to be recognised, and leave room for the texts', async () => {
  const { page, shop } = app
  // The picture message has to exist before the room opens, because the size of a picture in the
  // chat is measured below.
  shop.state.chats.tell(app.memberOf('kangning'), { image: 'upload/licence/营业执照.jpg' })
  await openAs('kangning', '/')
  for (const [address, sizes] of [
    [
      '/otherpages/chat/room/room',
      { '.head-picture': 40, '.chat-message__picture': 135, '.chat-card img': 80 },
    ],
    [`${fenxiao}/order/order`, { '.pictured-goods img': 80 }],
    [`${fenxiao}/follow/follow`, { '.fenxiao-follow__advert': 235, '.fenxiao-card img': 155 }],
    [`${fenxiao}/promote_code/promote_code`, { '.poster-page img': 460 }],
    [`${fenxiao}/index/index`, { '.head-picture': 48 }],
    [`${member}/signin/signin`, { '.head-picture': 56 }],
    [`${member}/invite_friends/invite_friends`, { '.head-picture': 40, '.invite-friends__banner img': 220 }],
  ] as const) {
    await page.goto(address)
    for (const [picture, side] of Object.entries(sizes)) {
      /** The side of a square with the same area, as a share of the side that it should have. */
      const sizeOf = async () => {
        const box = await page.locator(picture).first().boundingBox()
        // Taking the root of the area lets pictures of any shape be compared with one number. A
        // picture of 100 by 64 has the area of a square of 80, so with an expected side of 80 it
        // yields 1. Without a box the result is 0, which is below the lower bound.
        return Math.sqrt((box?.width ?? 0) * (box?.height ?? 0)) / side
      }
      await page.locator(picture).first().waitFor()
      // For a side of 80, the two bounds allow from about 60 to about 106 pixels.
      await expect.poll(sizeOf, { message: picture }).toBeGreaterThan(0.75)
      await expect.poll(sizeOf, { message: picture }).toBeLessThan(1.33)
    }
  }
})

test('cards in a list stand apart from each other and from the edges of the screen', async () => {
  const { page } = app
  await openAs('kangning', '/')
  for (const [address, card] of [
    [`${member}/withdrawal/withdrawal`, '.withdrawal-record'],
    [`${member}/account/account`, '.payout-account'],
    ['/otherpages/recharge/order_list/order_list', '.recharge-record'],
    ['/otherpages/recharge/list/list', '.recharge__package'],
    [`${fenxiao}/order/order`, '.fenxiao-order'],
    [`${fenxiao}/withdraw_list/withdraw_list`, '.detail-block'],
    [`${fenxiao}/goods_list/goods_list`, '.fenxiao-card'],
    [`${fenxiao}/follow/follow`, '.fenxiao-card'],
    [`${member}/point/point`, '.asset-head, .asset-menu, .point-tasks'],
    [`${member}/signin/signin`, '.sign-in__card'],
    ['/otherpages/chat/room/room', '.chat-message > :not(.head-picture)'],
  ] as const) {
    await page.goto(address)
    await page.locator(card).nth(1).waitFor()
    const room = () =>
      page.locator(card).evaluateAll((cards) => {
        const [one, other] = cards.map((each) => each.getBoundingClientRect())
        // With fewer than two cards the answer is 0, which fails, so the poll goes on.
        if (!one || !other) return 0
        // Cards may lie below or beside each other, and the larger distance is the one that
        // applies. For stacked cards from 16 to 359, with 12 pixels between them, the sideways
        // distance is -343 and 12 is kept. At a width of 375 both edges are 16 away, so the result
        // is 12.
        const apart = Math.max(other.top - one.bottom, other.left - one.right)
        return Math.min(apart, one.left, innerWidth - one.right)
      })
    await expect.poll(room, { message: card }).toBeGreaterThan(6)
  }
})
