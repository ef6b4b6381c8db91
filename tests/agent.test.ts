/*
 * Drives a shop's pages in a browser, mostly as a salesman who acts for the customer bound to him,
 * and compares what they show with the shop's own data. The tests read expected texts from
 * `app.shop.state` and also write to it, for example to change a binding without the open page
 * knowing. Answers are held, lost, refused or aborted so that such a change falls between two
 * steps of the page. Order matters throughout: recorders, routes and faults are set up before the
 * tap or the navigation that sends the request, and counts or lists to compare with are taken
 * before the action. Text in the page and values in the state that arrive late are polled or
 * waited for.
 */
import type { Locator, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { erpUidOf } from '../shop/account/erp.ts'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { attributesOf } from '../shop/goods/description.ts'
import { standingOf } from '../shop/member/levels/levels.ts'
import { useApp } from './support/app.ts'
import { isClear } from './support/clear.ts'

const app = useApp()

/**
 * Takes the last unpaid order in the member's list, whatever its settlement, and gives undefined
 * if there is none, which is why callers write `order?.`. It reads the state at the moment of the
 * call, so it belongs inside a test.
 */
const unpaidBy = (username: string) =>
  app.shop.state.orders.of(app.memberOf(username).member_id).findLast(({ status }) => status === 'unpaid')

test('a salesman chooses a customer and orders for this customer from the variety list', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('linxiao')
  await app.openAs('linxiao', '/tosubcontract/valet/team/team')
  // These are the pinyin initials of 济仁诊所, so the search has to match more than the written name.
  await page.getByRole('searchbox').fill('jrzs')
  // Once the other customer's button is gone, the definitions read below can only belong to the
  // customer that was searched for.
  await app.button('切换到康宁大药房').waitFor({ state: 'detached' })
  const customer = app.memberOf('jiren')
  const { full_address, address } = shop.state.addresses.defaultOf(customer.member_id, 1) ?? {}
  // The order counts: `allInnerTexts` gives the definitions as they stand in the page, and
  // `toEqual` compares the whole list.
  const facts = [erpUidOf(customer), 'jiren', customer.mobile, `${full_address} ${address}`]
  expect(await page.getByRole('definition').allInnerTexts()).toEqual(facts)
  await isClear(page)
  await app.button('切换到济仁诊所').tap()
  await page.waitForURL('**/pages/member/index/index')
  await page.getByText('济仁诊所').waitFor()

  await page.goto('/tosubcontract/varieties/list/list?keyword=荆翘清感颗粒')
  const sku = mainSku(goodsNamed('荆翘清感颗粒'))
  const { attr_factory, attr_specs } = attributesOf(sku)
  const medicine = `库存： ${shop.state.stock.of(sku)} ${attr_factory} 规格：${attr_specs}`
  await app.reads(`荆翘清感颗粒 ￥28.50 建议零售价：￥45.90 ${medicine}`, page.getByRole('article'))
  await page.locator('img[src*="/goods/荆翘清感颗粒"]').waitFor()
  const plus = app.button('增加：荆翘清感颗粒')
  // The cart is kept under the salesman's own id, not the customer's. `expect.poll` calls this
  // again on each attempt, and `[2]` means one line with two pieces, where `[1, 1]` would be two
  // lines.
  const cart = () => shop.state.carts.linesOf(member_id).map(({ num }) => num)
  await plus.tap()
  await app.told('加入购物车成功')
  await plus.tap()
  await expect.poll(cart).toEqual([2])

  // Only one request is refused, so the third tap fails and later ones work. The stepper has to
  // show 2 afterwards, not 3.
  shop.state.faults.set('/api/cart/edit', { kind: 'refuse', message: '库存不足', times: 1 })
  await plus.tap()
  await app.told('库存不足')
  await page.locator('.cart-steps').getByText('2', { exact: true }).waitFor()

  await page.goto('/pages/goods/cart/cart')
  await app.button('结算(2)').tap()
  await app.button('代客提交').tap()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  // The order came from the salesman's cart, yet the customer is its buyer and the salesman is
  // only noted beside him.
  expect(shop.state.orders.all.at(-1)).toMatchObject({
    buyer: app.memberOf('jiren'),
    salesman: app.memberOf('linxiao'),
    status: 'paid',
  })
})

test('the variety list shows what its link and a search ask for, and offers only what the customer may buy', async () => {
  const { page } = app
  const list = '/tosubcontract/varieties/list/list'
  // Recording starts before the page opens, because the very first request has to carry all four
  // parameters of the link.
  const asked = app.sentTo('/api/FenxiaoAgent/goodsListSc')
  const link = { keyword: '颗粒', category_id: '2', coupon: '7', goods_id_arr: '5,6' }
  await app.openAs('linxiao', `${list}?${new URLSearchParams(link)}`)
  await expect.poll(() => asked[0]).toMatchObject(link)

  await page.goto(list)
  // A locator is looked up anew at each use, so this one can be counted again after every search.
  const additions = page.getByRole('button', { name: /^增加：/ })
  await additions.first().waitFor()
  const words = page.getByPlaceholder('请输入您要搜索的商品')
  // The customer's licence doesn't cover the first, and the second is only sold together with other goods.
  for (const name of ['甘精胰岛素注射液', '鼻炎康片']) {
    await words.fill(name)
    await words.press('Enter')
    // Waiting for the one heading first makes sure that the count below is taken from the new
    // results and not from the former list.
    await expect.poll(() => page.getByRole('heading', { level: 2 }).allInnerTexts()).toEqual([name])
    expect(await additions.count()).toBe(0)
  }
  // The buttons come back with the full list, which shows that the zero above was due to these two
  // goods.
  await app.button('清空').tap()
  await additions.first().waitFor()
  await words.fill('铝碳酸镁咀嚼片')
  await words.press('Enter')
  // This product asks for a specification first, so its button opens a dialog. Going back then
  // leads to the list again, where the next search is typed.
  await app.button('选规格：铝碳酸镁咀嚼片').tap()
  await page.getByRole('dialog').getByText('铝碳酸镁咀嚼片').first().waitFor()
  await page.goBack()
  await words.fill('荆翘清感颗粒')
  await words.press('Enter')
  await app.button('荆翘清感颗粒').tap()
  await page.waitForURL(`**/goods/detail/detail?sku_id=${mainSku(goodsNamed('荆翘清感颗粒')).sku_id}`)

  const screen = page.locator('.screen').last()
  // Scrolls anew on each poll, since the height can grow while goods or pictures load. `isVisible`
  // answers at once without waiting, so one call might come too early.
  async function scrollDown() {
    await screen.evaluate((element) => element.scrollTo(0, element.scrollHeight))
    return app.button('回到顶部').isVisible()
  }
  await expect.poll(scrollDown).toBe(true)
  await app.button('回到顶部').tap()
  // Polled because the way back to the top may take a moment.
  await expect.poll(() => screen.evaluate(({ scrollTop }) => scrollTop)).toBe(0)
})

test('the customer picker shows the salesman’s own customers, finds them by name, and marks the chosen one', async () => {
  const { page, shop } = app
  const customer = app.memberOf('kangning')
  // The keys are parameters of the page's link, spelled as the page takes them. They make 康宁大药房
  // the chosen customer from the start.
  const chosen = { memeber_id: String(customer.member_id), memeber_text: customer.nickname }
  const asked = app.sentTo('/staff/api/salesman/myTeamList')
  await app.openAs(
    'linxiao',
    `/otherpages/selectMember/selectMember?${new URLSearchParams({ type: 'salseman', ...chosen })}`,
  )
  // `evaluate` below fails if this matches more than one button, so the test also notices when two
  // customers are marked.
  const mark = page.getByRole('button', { pressed: true })
  const { member_level_name } = standingOf(shop.state, customer)
  const kind = `客户等级： ${member_level_name} 客户类型： ${customer.member_label_name}`
  const region = shop.state.addresses.defaultOf(customer.member_id, 1)?.full_address
  await app.reads(`康宁大药房 ${customer.mobile} 账号： kangning ${kind} 客户地区： ${region}`, mark)
  await isClear(page)
  // Compares computed colours, so that the choice can be seen and isn't only announced through
  // `aria-pressed`.
  const ground = (part: Locator) => part.evaluate((button) => getComputedStyle(button).backgroundColor)
  const other = page.getByRole('main').getByRole('button', { pressed: false }).first()
  expect(await ground(mark)).not.toBe(await ground(other))
  // The button is in view, however many customers there are.
  expect((await app.button('确定').boundingBox())?.y).toBeLessThan(page.viewportSize()?.height ?? 0)
  await page.getByPlaceholder('请输入客户名称/账号').fill('济仁')
  // The chosen customer doesn't match the new keyword and has to leave the list, and no other may
  // be marked in his place.
  await mark.waitFor({ state: 'detached' })
  await page.getByRole('button', { name: '济仁诊所' }).waitFor()
  expect(asked.at(-1)).toMatchObject({ type: '1', keyword: '济仁' })

  // The national agent chooses among all who have ordered.
  const found = app.sentTo('/api/goodssku/getOrderCustomer')
  await app.openAs('quanguo', '/otherpages/selectMember/selectMember')
  await page.getByPlaceholder('请输入客户姓名/账号/电话').fill('济仁')
  // Takes the last request, as the page may already have asked for the list before the keyword was
  // typed.
  await expect.poll(() => found.at(-1)).toMatchObject({ keyword: '济仁' })
})

test('when a salesman switches to a different customer, nothing of the former one is left in any tab', async () => {
  const { page, context, shop } = app
  const { member_id } = app.memberOf('linxiao')
  const sku = mainSku(goodsNamed('荆翘清感颗粒'))
  shop.state.carts.put(member_id, sku, 2)
  await app.openAs('linxiao', '/pages/goods/category/category')
  // Looked up only after the switch. The same page shows prices for the first customer, so this
  // text can only come from loading it again for the new one.
  const refusal = page.getByText('资质认证后可见').first()
  await page.getByText('￥').first().waitFor()
  // Both tabs share one browser context and thus one login and storage. Nothing is tapped in the
  // second tab, so the new name at the end has to reach it from the first.
  const other = await context.newPage()
  await other.goto('/pages/member/index/index')
  await other.getByText('康宁大药房').waitFor()
  await page.bringToFront()

  await app.button('我的').tap()
  await app.button('切换绑定').tap()
  // The same choice is made three times: the shop refuses it, the network drops it, then it
  // succeeds. After each failure the button must still work. The fault is keyed by the lower-case
  // path, while the route further down matches the path as the browser sends it.
  shop.state.faults.set('/staff/api/salesmanagent/changemember', {
    kind: 'refuse',
    message: '该客户不属于您',
    times: 1,
  })
  await app.button('切换到新源诊所').tap()
  await app.told('该客户不属于您')
  // This choice never reaches the shop.
  await page.route('**/changeMember', (route) => route.abort(), { times: 1 })
  await app.button('切换到新源诊所').tap()
  await app.told('网络异常')
  await app.button('切换到新源诊所').tap()
  // The exact match keeps out longer texts that merely contain the name.
  await other.getByText('新源诊所', { exact: true }).waitFor()
  await app.button('分类').tap()
  await refusal.waitFor()

  // On a different phone, the salesman goes back to the first customer.
  shop.state.staff.bindings.set(member_id, app.memberOf('kangning').member_id)
  // Only the shop knows of the change so far, so the page has to find it out while opening this
  // screen, and say so.
  await app.button('我的').tap()
  await app.told('客户已切换为“康宁大药房”')

  // The HTTP status stays 200, the default of `fulfill`. Only the body says that the login has
  // ended.
  const ended = { json: { code: 8888, message: '登录已失效' } }
  // The open page might still ask, and use up this answer.
  await page.goto('about:blank')
  await page.route('**/api/member/info*', (route) => route.fulfill(ended), { times: 1 })
  await page.goto('/pages/member/index/index')
  await app.button('确定').tap()
  // The binding changes between the lost login and the new one. The message appears only if the
  // phone still remembers 康宁大药房 across the login.
  shop.state.staff.bindings.set(member_id, app.memberOf('xinyuan').member_id)
  await app.logIn('linxiao')
  await app.told('客户已切换为“新源诊所”')
})

test('what a salesman does for one customer never affects a different one', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('linxiao')
  /** As if on the salesman's other phone. */
  const bind = (username: string) =>
    shop.state.staff.bindings.set(member_id, app.memberOf(username).member_id)
  // Lists the pictures of 济仁诊所's certificates, read anew on each call, so that a copy from before
  // the upload can be compared with the state after it.
  const paper = () => shop.state.qualifications.of(app.memberOf('jiren')).map(({ image }) => image)
  await app.openAs('linxiao', '/pages/member/index/index')

  const type = page.getByLabel('客户类型')
  // Changes the customer at the moment the request leaves, then drops the request. The page gets
  // no answer, and when it looks again it finds a different customer.
  const lose = (route: Route) => {
    bind('jiren')
    return route.abort()
  }
  await page.route('**/changeMemberType', lose, { times: 1 })
  // The new customer is of this type already.
  await type.selectOption('诊所')
  await app.told('客户已切换为“济仁诊所”')
  // Success must not be announced, although the type now shown equals the one asked for. Proving
  // this takes the full second of the timeout on every run.
  await expect(page.getByText('修改成功').waitFor({ timeout: 1000 })).rejects.toThrow()
  bind('kangning')
  await page.reload()
  await page.getByText('康宁大药房', { exact: true }).waitFor()

  // The shop carries the change out but its answer gets lost. The page still has to report
  // success, which it can tell from the customer's type.
  await app.loseAnswer('/changeMemberType')
  await type.selectOption('连锁药店')
  await app.told('修改成功')
  // The screen still shows 康宁大药房 while the shop already has 济仁诊所, so the next choice was meant for
  // the former and must change neither.
  bind('jiren')
  await type.selectOption('医药公司')
  await app.told('客户已切换')
  await page.getByText('济仁诊所', { exact: true }).waitFor()
  expect(['kangning', 'jiren'].map((name) => app.memberOf(name).member_label_name)).toEqual([
    '连锁药店',
    '诊所',
  ])

  bind('kangning')
  // The hold has to be in place before the tap. `asked` resolves when the request is on its way,
  // and `release` lets the answer through.
  const switched = await app.holdAnswer('/changeMember')
  await app.button('切换绑定').tap()
  await app.button('切换到济仁诊所').tap()
  await switched.asked
  // Going back while the switch is under way must not leave the picker. The page moves on only
  // when the answer has come.
  await page.goBack()
  expect(page.url()).toContain('/valet/team/team')
  switched.release()
  await page.waitForURL('**/pages/member/index/index')

  await page.getByRole('tab', { name: /资质管理/ }).tap()
  await app.button('资质上传').tap()
  const before = paper()
  // Not awaited here: the chooser opens only through the tap below, and awaiting it first would
  // wait for ever.
  const chooser = page.waitForEvent('filechooser')
  await page
    .getByRole('article', { name: '营业执照' })
    .getByRole('button', { name: /重新上传/ })
    .tap()
  await (await chooser).setFiles('public/icon-192.png')
  await app.told('资质上传成功')
  // The picture was uploaded for 济仁诊所, but the certificate is only handed in with 提交. By then a
  // different customer is bound, so 济仁诊所's papers must stay as they were.
  bind('kangning')
  await app.button('提交').tap()
  await app.told('客户已切换')
  await page.getByText('营业执照').waitFor()
  expect(paper()).toEqual(before)

  // When the next screen opens, the phone still remembers the former customer, and the shop is slow to name the new one.
  await page.goto('about:blank')
  bind('jiren')
  const customer = await app.holdAnswer('/getAgent*')
  await page.goto('/promotionpages/bargain/detail/detail?bargain_id=1')
  await customer.asked
  // This has to be the shop's live array, since its length is compared again after each refused
  // attempt.
  const { launches } = shop.state.bargains
  const begun = launches.length
  // Tries to start a bargain while the page still believes in the former customer. The argument is
  // the name of the new one, which the message has to give. The popup must close and no launch may
  // be added.
  async function isRefused(nickname: string) {
    await page.getByRole('button', { name: /^去砍价/ }).tap()
    const popup = page.getByRole('dialog')
    await popup.getByRole('button', { name: '立即抢购' }).tap()
    await app.told(`客户已切换为“${nickname}”`)
    await popup.waitFor({ state: 'detached' })
    expect(launches).toHaveLength(begun)
  }
  await isRefused('济仁诊所')
  customer.release()
  // The phone also asks by itself, and must not learn of the next customer that way.
  await page.waitForLoadState('networkidle')
  bind('kangning')
  await isRefused('康宁大药房')
})

test('a salesman reads what a customer’s certificates have to look like, and makes the validity of one unlimited', async () => {
  const { page, shop } = app
  const customer = app.memberOf('jiren')
  shop.state.staff.bindings.set(app.memberOf('linxiao').member_id, customer.member_id)
  const [licence] = shop.state.qualifications.of(customer)
  // Starts with a limited validity, so that making it unlimited is a real change from 0 to 1.
  const days = { expiration_start_date: '2024-03-01', expiration_end_date: '2099-02-28' }
  // Alters the shop's own record in place. The same object is read again after the submission.
  Object.assign(licence ?? {}, { long_term: 0, ...days })
  await app.openAs('linxiao', '/subcontractingPages/qualificationUpload/qualificationUpload')
  // The pattern also fixes the order: the licence and the letter of authority come under the
  // required ones, the permit for medical devices under the optional ones.
  await app.reads(/\* 必传资质.*营业执照.*采购委托书.*非必传资质.*医疗器械经营许可证/)
  const card = (name: string) => page.getByRole('article', { name })
  /** Waits until the card shows the whole scanned certificate. */
  async function isScanned(name: string) {
    // `naturalWidth` stays 0 until a picture has loaded, so a broken image fails here. With
    // `contain` the whole certificate is fitted into its frame, where `cover` would cut off its
    // edges.
    const picture = card(name).locator('img[src*="/licence/"]')
    await expect
      .poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth))
      .toBeGreaterThan(0)
    expect(await picture.evaluate((image) => getComputedStyle(image).objectFit)).toBe('contain')
  }
  await isScanned('营业执照')
  await card('药品经营许可证').getByText('注：诊所和医院请上传《医疗机构执业许可证》').waitFor()
  const chooser = page.waitForEvent('filechooser')
  await card('营业执照')
    .getByRole('button', { name: /重新上传/ })
    .tap()
  // Closes the chooser as a user would who picks no file.
  await (await chooser).element().dispatchEvent('cancel')
  await card('营业执照').getByRole('button', { name: '示例详情' }).tap()
  const examples = page.getByRole('dialog', { name: '示例详情' })
  // Nothing was chosen, so nothing has failed.
  expect(await page.getByText('资质上传失败').count()).toBe(0)
  await examples.getByAltText('营业执照示例').tap()
  await app.button('关闭预览').tap()
  await examples.getByRole('button', { name: '关闭' }).tap()

  // Opens a certificate's form by tapping one line of its card, by default the one with the
  // validity. `dates` is a locator, so its count follows the form as it changes.
  async function edit(name: string, line = /有效期/) {
    await card(name).getByRole('button', { name: line }).tap()
    const form = page.getByRole('dialog', { name })
    return { form, dates: form.getByRole('button', { name: /^(开始|结束)时间/ }) }
  }
  // A letter of authority has no number.
  const letter = await edit('采购委托书')
  await letter.form.getByLabel('受托人姓名').waitFor()
  expect(await letter.form.getByLabel('证件编号').count()).toBe(0)
  expect(await card('采购委托书').getByText('证件编号').count()).toBe(0)
  await letter.form.getByRole('button', { name: '关闭' }).tap()

  // Most certificates always run out.
  const dated = await edit('药品经营许可证', /证件编号/)
  await dated.form.getByRole('radio', { name: '长期' }).tap()
  // Both date buttons must remain, whereas for the business licence further down they disappear
  // after the same tap.
  expect(await dated.dates.count()).toBe(2)
  await dated.form.getByRole('button', { name: '关闭' }).tap()

  // The errors go with the first correction.
  const added = await edit('食品经营许可证')
  await added.form.getByRole('button', { name: '保存' }).tap()
  const wrong = added.form.locator('.form-row--wrong')
  // Two rows are marked as wrong after saving the empty form. Setting the start time alone has to
  // clear both marks, not just its own.
  await expect.poll(() => wrong.count()).toBe(2)
  await isClear(page, '.bottom-sheet')
  await added.dates.first().tap()
  await page.getByRole('dialog', { name: '开始时间' }).getByRole('button', { name: '确定' }).tap()
  await expect.poll(() => wrong.count()).toBe(0)
  await added.form.getByRole('button', { name: '关闭' }).tap()
  // A date has been entered, so closing the form asks for confirmation first.
  await app.button('离开').tap()

  const { form, dates } = await edit('营业执照')
  await form.getByRole('radio', { name: '长期' }).tap()
  await expect.poll(() => dates.count()).toBe(0)
  await form.getByRole('button', { name: '保存' }).tap()
  await card('营业执照').getByText('有效期：长期').waitFor()
  // Saving the form only has to change the card. The shop's record is checked after this
  // submission.
  await app.button('提交').tap()
  await app.told('提交成功')
  expect(licence?.long_term).toBe(1)

  // The shop approves it again. A decision only counts once the salesman has confirmed it and the shop has agreed.
  await page.goto('/subcontractingPages/qualificationAudit/qualificationAudit')
  const renewed = card('济仁诊所 营业执照')
  await renewed.getByText('有效期至：长期').waitFor()
  await isScanned('济仁诊所 营业执照')
  await renewed.getByRole('button', { name: '通过' }).tap()
  await page.getByRole('dialog', { name: '确认通过吗？' }).getByRole('button', { name: '取消' }).tap()
  // `as const` keeps `kind` a literal type, which would otherwise widen to `string` in a variable.
  const refusal = { kind: 'refuse', message: '该客户已停用', times: 1 } as const
  shop.state.faults.set('/api/qualification/qualificationauditreject', refusal)
  await renewed.getByRole('button', { name: '拒绝' }).tap()
  await page.getByRole('textbox', { name: '拒绝原因' }).fill('公章不清晰')
  await app.button('确定').tap()
  await app.told('该客户已停用')
  // The refusal is used up, so the second attempt succeeds. The reason isn't typed again, and
  // finding it in the record shows that the form kept it.
  await app.button('确定').tap()
  await renewed.waitFor({ state: 'detached' })
  expect(shop.state.qualifications.of(customer)[0]).toMatchObject({ status: -1, refuse_reason: '公章不清晰' })

  // The salesman sees which scopes are chosen.
  await card('百合药店 药品经营许可证').getByRole('button', { name: '通过' }).tap()
  await app.button('中成药').tap()
  await isClear(page, '.confirm-popup')
})

test('an address is only saved for the customer whose name the salesman saw before typing it', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('linxiao')
  const bind = (username: string) =>
    shop.state.staff.bindings.set(member_id, app.memberOf(username).member_id)
  // Gives the names in the addresses of 康宁大药房 first and 济仁诊所 second, read anew on each call, so
  // one comparison shows both that the right customer got the address and that the other didn't.
  const names = () =>
    ['kangning', 'jiren'].map((username) =>
      shop.state.addresses.of(app.memberOf(username).member_id, 1).map(({ name }) => name),
    )
  async function fill(name: string) {
    await app.field('姓名').fill(name)
    await app.field('联系电话').fill('13800000101')
    await app.field('详细地址').fill('示例路 9 号')
    // The region picker is confirmed as it opens, without choosing anything in it.
    await app.button('请选择省市区县').tap()
    await app.button('确定').tap()
  }
  await app.openAs('linxiao', '/pages/member/index/index')
  await page.getByText('康宁大药房', { exact: true }).waitFor()

  bind('jiren')
  // The phone remembers 康宁大药房 from the screen before. With this answer held, the form is filled in
  // while the page doesn't yet know of 济仁诊所.
  const customer = await app.holdAnswer('/getAgent*')
  await page.goto('/otherpages/member/address_edit/address_edit')
  await fill('周大宁')
  customer.release()
  await app.told('客户已切换为“济仁诊所”')
  await app.button('保存').tap()
  await page.getByText('此页是为“康宁大药房”打开的，现在的客户是“济仁诊所”').waitFor()
  await app.button('确定').tap()
  expect(names()).toEqual([['周康宁', '周小宁'], ['孙济仁']])
  // The binding matches the form's customer again, so the same form can now be saved without
  // typing anything anew.
  bind('kangning')
  await app.button('保存').tap()
  await page.waitForURL('**/address/address')
  expect(names()).toEqual([['周康宁', '周小宁', '周大宁'], ['孙济仁']])

  // If the salesman hears of the new customer before typing, the address is for this customer.
  await page.goto('about:blank')
  bind('jiren')
  await page.goto('/otherpages/member/address_edit/address_edit')
  await app.told('客户已切换为“济仁诊所”')
  await fill('孙小仁')
  await app.button('保存').tap()
  await page.waitForURL('**/address/address')
  expect(names()[1]).toEqual(['孙济仁', '孙小仁'])

  // Without any customer, the address would be the salesman's own.
  await page.goto('/otherpages/member/address_edit/address_edit')
  await fill('孙大仁')
  // The form was opened for 济仁诊所, so saving has to stop here too, and the salesman's own list must
  // stay empty.
  shop.state.staff.bindings.delete(member_id)
  await app.button('保存').tap()
  await page.getByText('此页是为“济仁诊所”打开的，现在未绑定客户').waitFor()
  expect(shop.state.addresses.of(member_id, 1)).toEqual([])
})

test('an address isn’t saved before the salesman could read whose it is', async () => {
  const { page, shop } = app
  const names = () => shop.state.addresses.of(app.memberOf('kangning').member_id, 1).map(({ name }) => name)
  const before = names()
  // Without `times`, this fault lasts until `clear` is called, so the page can't learn the
  // customer's name before the first attempt to save.
  shop.state.faults.set('/staff/api/salesmanagent/getagent', { kind: 'rubbish' })
  await app.openAs('linxiao', '/otherpages/member/address_edit/address_edit')
  await app.field('姓名').fill('周大宁')
  await app.field('联系电话').fill('13800000101')
  await app.field('详细地址').fill('示例路 9 号')
  await app.button('请选择省市区县').tap()
  await app.button('确定').tap()
  await app.button('保存').tap()
  await app.told('网络异常')
  shop.state.faults.clear()
  // Three attempts are needed: the first fails because the customer is unknown, the second only
  // names him and saves nothing, and the third saves.
  await app.button('保存').tap()
  await app.told('现在的客户是“康宁大药房”，请核对后重试')
  expect(names()).toEqual(before)
  await app.button('保存').tap()
  await page.waitForURL('**/address/address')
  expect(names()).toEqual([...before, '周大宁'])
})

test('no order is made if the salesman’s customer changes while the shop calculates it', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('linxiao')
  shop.state.carts.put(member_id, mainSku(goodsNamed('荆翘清感颗粒')), 2)
  const before = shop.state.orders.all.length
  await app.openAs('linxiao', '/pages/goods/cart/cart')
  await app.button('结算(2)').tap()
  await app.button('代客提交').tap()
  await app.button('确认支付').waitFor()
  // Set up only once the checkout is ready, so that the answer held is the one to the calculation
  // started by 确认支付, not the one that opened the page.
  const sums = await app.holdAnswer('/api/ordercreate/calculate')
  await app.button('确认支付').tap()
  await sums.asked
  shop.state.staff.bindings.set(member_id, app.memberOf('jiren').member_id)
  sums.release()
  await app.told('客户已切换为“济仁诊所”')
  // This is the contact in 济仁诊所's address, so the checkout has also been loaded again for the new
  // customer.
  await page.getByText('孙济仁').waitFor()
  expect(shop.state.orders.all).toHaveLength(before)
})

test('a salesman who is paying sees the result even if a different customer is chosen in another tab', async () => {
  const { page, context, shop } = app
  shop.state.carts.put(app.memberOf('linxiao').member_id, mainSku(goodsNamed('荆翘清感颗粒')), 2)
  await app.openAs('linxiao', '/pages/goods/cart/cart')
  await app.button('结算(2)').tap()
  await app.button('代客提交').tap()
  const info = await app.holdAnswer('/api/pay/info')
  await app.button('确认支付').tap()
  // The customer may only change after the page has begun to ask for the payment, when the order
  // already exists. An earlier change would prevent the order, as in the test before.
  await info.asked

  const other = await context.newPage()
  await other.goto('/tosubcontract/valet/team/team')
  await other.getByRole('button', { name: '切换到济仁诊所', exact: true }).tap()
  await app.told('客户已切换为“济仁诊所”')
  info.release()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(shop.state.orders.all.at(-1)?.buyer.nickname).toBe('康宁大药房')
})

test('a salesman without a customer can choose one from the checkout', async () => {
  const { page, shop } = app
  const { member_id } = app.memberOf('linxiao')
  await app.openAs('linxiao', '/tosubcontract/valet/team/team')
  // The shop removes the binding although its answer never arrives, and the page still has to move
  // on to the member screen.
  await app.loseAnswer('/changeMember')
  await app.button('清除绑定').tap()
  await page.waitForURL('**/pages/member/index/index')
  expect(shop.state.staff.bindings.has(member_id)).toBe(false)
  shop.state.carts.put(member_id, mainSku(goodsNamed('荆翘清感颗粒')), 2)
  await page.goto('/pages/goods/cart/cart')
  await app.button('结算(2)').tap()
  await page.getByText('请先绑定客户').waitFor()
  await app.button('切换绑定').tap()
  await app.button('切换到济仁诊所').tap()
  // Compares the path alone, so a query in the address does no harm. The globs used elsewhere have
  // to match the address to its end.
  await page.waitForURL((url) => url.pathname === '/pages/member/index/index')
  await page.goto('/pages/goods/cart/cart')
  await app.button('结算(2)').tap()
  await app.button('代客提交').waitFor()
})

test('a salesman’s ticked orders stay ticked when the customer changes, but not when the list is filtered', async () => {
  const { page, context, shop } = app
  await app.openAs('linxiao', '/tosubcontract/customerorder/list/list?status=waitpay')
  const tick = page.getByRole('checkbox').first()
  await tick.check()
  // The button is in view, however many orders there are.
  expect((await app.button('合并付款').boundingBox())?.y).toBeLessThan(page.viewportSize()?.height ?? 0)
  const tab = await context.newPage()
  await tab.goto('/tosubcontract/valet/team/team')
  await tab.getByRole('button', { name: '切换到济仁诊所', exact: true }).tap()
  await app.told('客户已切换为“济仁诊所”')
  // The news of a different customer may load the list again, and the tick has to survive that.
  await expect.poll(() => tick.isChecked()).toBe(true)
  const customer = page.getByText('客户：同德堂大药房')
  const other = page.getByText('客户：康宁大药房').first()
  await customer.waitFor()
  await other.waitFor()
  await app.button('筛选').tap()
  await page.getByPlaceholder('请输入客户名称/电话').fill('同德')
  await app.button('确定').tap()
  await other.waitFor({ state: 'detached' })
  await customer.waitFor()
  // Orders that are out of sight aren't paid.
  await expect.poll(() => app.button('合并付款').count()).toBe(0)

  // `expect.fail` never returns, so `buyer` can't be undefined from here on.
  const buyer =
    shop.state.members.find(({ nickname }) => nickname === '同德堂大药房') ?? expect.fail('no buyer')
  // The last unpaid order in the state is expected in the first card, so the list has to begin
  // with the newest.
  const order = shop.state.orders.of(buyer.member_id).findLast(({ status }) => status === 'unpaid')
  const [line] = order?.lines ?? []
  if (!order || !line) throw new Error('no order')
  const { attr_factory, attr_specs, attr_validity } = attributesOf(line.sku)
  // The state counts in cents: 2850 becomes ￥28.50.
  const money = (cents: number) => `￥${(cents / 100).toFixed(2)}`
  const goods = `${line.sku.goods.name} ${attr_specs} 厂家：${attr_factory} 规格：${attr_specs} 效期：${attr_validity}`
  const card = page.getByRole('article').first()
  await app.reads(
    `订单号：${order.order_no} 待付款 ${goods} ${money(line.charges[0]?.price ?? 0)} ×${line.num}`,
    card,
  )
  // Counts pieces, not lines: two lines with 2 and 3 pieces make 5.
  const count = order.lines.reduce((sum, { num }) => sum + num, 0)
  await app.reads(
    `共${count}件商品 实付款：${money(order.money.pay_money)} 结算方式 ${order.settlement.name}`,
    card,
  )
  await app.reads(`ERPID：${erpUidOf(buyer)} 客户：同德堂大药房`, card)
  await page.getByRole('article').getByRole('button').first().tap()
  await page.getByText('郑同德').waitFor()
  // The filter has to outlast the visit to the order's details. Its name is also expected in the
  // request further down, though it isn't typed again.
  await page.goBack()
  await customer.waitFor()

  const asked = app.sentTo('/api/FenxiaoAgent/getAgentOrderList')
  await app.button('筛选').tap()
  // Choosing last year for the start sets it apart from the end, which is confirmed as the picker
  // offers it and has to be today.
  const lastYear = String(new Date().getFullYear() - 1)
  for (const name of ['开始时间', '结束时间']) {
    await page.getByRole('button', { name: `${name} 点击选择` }).tap()
    const picker = page.getByRole('dialog', { name })
    if (name === '开始时间') await picker.getByRole('button', { name: lastYear }).tap()
    await picker.getByRole('button', { name: '确定' }).tap()
  }
  await page.getByPlaceholder('请输入ERPID/CODE').fill('8001')
  await page.getByPlaceholder('请输入订单号').fill('DD')
  await app.button('确定').tap()
  // The Swedish locale writes a local date as year-month-day, such as 2026-03-05, the form in
  // which the request carries it.
  await expect
    .poll(() => asked.at(-1))
    .toMatchObject({
      order_status: 'waitpay',
      start_time: expect.stringMatching(`^${lastYear}-`),
      end_time: new Date().toLocaleDateString('sv'),
      erpUidCode: '8001',
      nicknameMobile: '同德',
      order_no: 'DD',
    })
  await app.button('筛选').tap()
  await app.button('重置').tap()
  await app.button('确定').tap()
  await other.waitFor()
  // Resetting the filter shows the former orders again, but a tick that was dropped must not
  // return with them.
  await expect.poll(() => page.getByRole('checkbox', { checked: true }).count()).toBe(0)
})

test('a salesman reads when and where the visits to customers were signed in', async () => {
  const { page, shop } = app
  const salesman = app.memberOf('linxiao')
  // Months count from 0, so 2 is March, and the state keeps seconds, not milliseconds. The late
  // hour exposes a shift of the time zone: one hour further east it is already 00:30 on 6 March.
  const time = new Date(2026, 2, 5, 23, 30).getTime() / 1000
  shop.state.wallets.book(salesman, {
    account: 'point',
    amount: 5,
    from_type: 'signin',
    type_tag: 0,
    create_time: time,
  })
  await app.openAs('linxiao', '/tosubcontract/history/history')
  await page.getByRole('article').filter({ hasText: '2026-03-05' }).getByText('浙江省').waitFor()
})

test('somebody else pays an order through the link that its buyer has shared', async () => {
  const { page, context } = app
  // This is the shop's own order object, so its status can be checked after the payment without
  // looking it up again.
  const order = unpaidBy('kangning')
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.openAs('kangning', '/pages/order/list/list?status=waitpay')
  // As in browsers that guard the clipboard.
  await page.evaluate(() => {
    // Makes the modern way of copying fail, so the page needs a different one. `readText` still
    // works, and the next page load undoes the replacement.
    navigator.clipboard.writeText = () => Promise.reject(new Error())
  })
  const card = page.getByRole('article').filter({ hasText: order?.order_no })
  await card.getByRole('button', { name: '代支付' }).tap()
  await app.button('分享').tap()
  await app.told('链接已复制')
  const address = await page.evaluate(() => navigator.clipboard.readText())

  await app.openAs('jiren', address)
  // The payer is a different member but sees the address of the buyer, to whom the goods go.
  const receiver = app.shop.state.addresses.defaultOf(app.memberOf('kangning').member_id, 1)
  await app.reads(`${receiver?.name} ${receiver?.mobile} 收货地址：${receiver?.full_address}`)
  await app.reads(`实付金额： ￥${((order?.money.pay_money ?? 0) / 100).toFixed(2)} 立即支付`)
  await isClear(page)
  await app.button('立即支付').tap()
  await app.told('此处无法支付，请在手机客户端中打开')

  // The script runs before a page's own scripts, but only on later loads, so the address is opened
  // again below. With this object the page takes itself to be inside the mobile app, where payment
  // is possible.
  await context.addInitScript(() =>
    Object.assign(window, { appShell: { versionCode: 100, wechatCode: async () => 'code' } }),
  )
  await page.goto(address)
  await app.button('立即支付').tap()
  await page.getByText(`支付金额${((order?.money.pay_money ?? 0) / 100).toFixed(2)}元`).waitFor()
  await app.button('确认支付').tap()
  await app.button('成功').tap()
  await page.getByText('支付成功').waitFor()
  expect(order?.status).toBe('paid')

  await app.button('查看订单').tap()
  await page.waitForURL(`**/generation/detail/detail?order_id=${order?.order_id}`)
  await page.getByText('该订单已支付').waitFor()
  await expect.poll(() => app.button('立即支付').count()).toBe(0)
})

test('a member who wants to pay somebody else’s order reads that it is already paid', async () => {
  const { page, context, shop } = app
  await context.addInitScript(() =>
    Object.assign(window, { appShell: { versionCode: 100, wechatCode: async () => 'code' } }),
  )
  const order = unpaidBy('kangning')
  await app.openAs('jiren', `/tosubcontract/generation/detail/detail?order_id=${order?.order_id}`)
  await app.button('立即支付').tap()
  await app.button('确认支付').waitFor()
  // Settles the order in the shop while the payer still has the confirmation open, so the next tap
  // comes too late.
  shop.state.payments.settle(order?.out_trade_no ?? '')
  await app.button('确认支付').tap()
  await page.getByRole('alert').getByText('订单已支付或已关闭').waitFor()
  await expect.poll(() => app.button('立即支付').count()).toBe(0)
})

test('a member who is asked to pay an order can pay it instead of uploading vouchers, even if it is settled outside the app', async () => {
  const { orders } = app.shop.state
  // Unlike `unpaidBy`, this needs an order whose settlement has no `is_pay`, the kind for which
  // the page might offer vouchers.
  const order = orders
    .of(app.memberOf('kangning').member_id)
    .find(({ status, settlement }) => status === 'unpaid' && !settlement.is_pay)
  await app.openAs('jiren', `/tosubcontract/generation/detail/detail?order_id=${order?.order_id}`)
  // Waiting for the pay button first makes the zero below meaningful, as a page that hasn't loaded
  // has no voucher button either.
  await app.button('立即支付').waitFor()
  await expect.poll(() => app.page.getByText('上传凭证').count()).toBe(0)
})
