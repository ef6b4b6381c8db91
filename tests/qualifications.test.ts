/*
 * Follows certificates between the customer who uploads them and the salesman who audits them, and
 * covers the invitation codes and the screen that stores a single picture. The tests act through
 * the screens and compare the result with the records in shop.state, which they also change
 * directly to set up failures or another person's edits. A certificate goes through a picture, its
 * details, a submission and a decision, and the helpers below take the first two of these steps.
 * Many checks are about what survives a failed request, an ended login or an attempt to leave.
 */
import { expect, test } from 'vitest'
import { saleControlFor } from '../shop/goods/salesControl.ts'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, memberOf, openAs, told } = app
const upload = '/subcontractingPages/qualificationUpload/qualificationUpload'
const audit = '/subcontractingPages/qualificationAudit/qualificationAudit'
const invitation = '/subcontractingPages/qrcodeInvitation/qrcodeInvitation'

/**
 * Playwright matches a role's name by substring unless told otherwise, so a card whose name holds
 * more than the certificate's is found as well. Two cards that both contain the text would make a
 * tap fail.
 */
const card = (name: string) => app.page.getByRole('article', { name })

const picture = {
  name: 'licence.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

async function choosePicture(name: RegExp, within = app.page.locator('body')) {
  // The wait has to begin before the tap, or the event could be missed. It is awaited further
  // down, because awaiting it here would block the tap that causes it.
  const chooser = app.page.waitForEvent('filechooser')
  await within.getByRole('button', { name }).tap()
  // Slow phones take a while to open the album, and their users touch the page again.
  await app.page.touchscreen.tap(180, 20)
  await (await chooser).setFiles(picture)
}

/** Chooses a date, which begins with today. */
async function chooseDate(label: string, year?: string) {
  const { page } = app
  await page.getByRole('button', { name: label }).tap()
  const wheels = page.getByRole('dialog', { name: label })
  // Without a year the wheels stay where they are, and confirming them takes today. With '2028'
  // the month and day remain today's.
  if (year) await wheels.getByRole('button', { name: year }).tap()
  await wheels.getByRole('button', { name: '确定' }).tap()
}

/** Fills in the details of a certificate. Dated ones are valid for today only. */
async function enterDetails(name: string) {
  const { page } = app
  // A card may offer its number, its dates or both, and either button opens the same dialog, so
  // the first one will do.
  await card(name)
    .getByRole('button', { name: /证件编号|有效期/ })
    .first()
    .tap()
  const dialog = page.getByRole('dialog', { name })
  const save = dialog.getByRole('button', { name: '保存' })
  // isVisible answers at once instead of waiting. Without this line, the checks below could run
  // before the dialog is there and skip fields that it does have.
  await save.waitFor()
  const number = dialog.getByLabel('证件编号')
  if (await number.isVisible()) await number.fill('示例-0001')
  const agent = dialog.getByLabel('受托人姓名')
  if (await agent.isVisible()) await agent.fill('吴小源')
  if (await dialog.getByRole('button', { name: '开始时间' }).isVisible()) {
    // Saving without dates has to keep the dialog open and mark two rows, the start and the end.
    await save.tap()
    await expect.poll(() => dialog.locator('.form-row--wrong').count()).toBe(2)
    for (const label of ['开始时间', '结束时间']) await chooseDate(label)
  }
  await save.tap()
  await dialog.waitFor({ state: 'hidden' })
}

test('a customer uploads certificates, a salesman audits them, and the customer sees the result', async () => {
  const { page, shop } = app
  await openAs('xinyuan', upload)
  const required = ['营业执照', '药品经营许可证', '采购委托书']
  for (const name of required) {
    await choosePicture(/点击上传/, card(name))
    await told('资质上传成功')
    await app.endBrowser()
  }
  await expect.poll(() => button('提交').isEnabled()).toBe(true)
  const ended = { json: { code: -10009, message: '登录失效' } }
  // One answer says that the login has ended, and later requests reach the shop again. After
  // logging in, the customer is back at the certificates and can submit them.
  await page.route('**/getMemberQualification*', (route) => route.fulfill(ended), { times: 1 })
  await button('提交').tap()
  await button('确定').tap()
  await app.logIn('xinyuan')
  await button('提交').tap()
  await page.getByText('请填写营业执照的证件编号').waitFor()
  await button('确定').tap()
  const later = '食品经营许可证'
  for (const name of [...required, later]) await enterDetails(name)
  await button('提交').tap()
  await told('提交成功')
  await card('采购委托书').getByText('待审核').waitFor()
  // The Swedish format is year-month-day, as in the stored dates, and it uses the local time zone.
  // toISOString would give the UTC day, which differs for some hours around midnight.
  const today = new Date().toLocaleDateString('sv')
  const dated = { long_term: 0, expiration_start_date: today, expiration_end_date: today }
  // toMatchObject lets the records have further fields, but the lists must be equally long. The
  // three entries therefore also prove that the food licence, which got details but no picture,
  // isn't stored.
  expect(shop.state.qualifications.of(memberOf('xinyuan'))).toMatchObject([
    { identify: 'business_license', card_no: '示例-0001', long_term: 1 },
    { identify: 'drug_license', card_no: '示例-0001', ...dated },
    {
      identify: 'purchase_authorization',
      ...dated,
      custom: [{ key: 'agent_name', value: '吴小源' }, { key: 'agent_mobile' }],
    },
  ])
  // This certificate has no picture yet, so it wasn't sent.
  await card(later).getByText('示例-0001').waitFor()
  await button('返回').tap()
  await page.getByText('未上传照片的资质信息无法提交').waitFor()
  await button('留在此页').tap()

  // Gets another customer's waiting certificates out of the way.
  await openAs('linxiao', audit)
  const { qualifications } = shop.state
  for (const record of qualifications.of(memberOf('baihe'))) record.status = 1
  // The loop has changed the shop's state behind the screen's back, so the list has to be loaded
  // again.
  await page.reload()
  await card('药品经营许可证').getByRole('button', { name: '通过' }).tap()
  // Passing a drug licence asks for its scopes, and the two chosen here are stored as 1 and 2. The
  // business licence below needs a plain confirmation instead.
  await button('中药饮片').tap()
  await button('中成药').tap()
  await button('确定').tap()
  await told('审核成功')
  // The records follow the order of the submission, so index 1 is the drug licence.
  expect(qualifications.of(memberOf('xinyuan'))[1]?.scopes).toEqual([1, 2])
  await card('营业执照').getByRole('button', { name: '通过' }).tap()
  await page.getByRole('dialog', { name: '确认通过吗？' }).getByRole('button', { name: '确定' }).tap()
  await card('营业执照').waitFor({ state: 'detached' })
  await card('采购委托书').getByRole('button', { name: '拒绝' }).tap()
  await page.getByRole('textbox').fill('公章不清晰')
  await button('确定').tap()
  await page.getByText('暂无可审核的资质~').waitFor()

  await openAs('xinyuan', upload)
  await app.reads(/\* 必传资质 .* 非必传资质/)
  await card('药品经营许可证').getByText('审核通过').waitFor()
  await card('采购委托书').getByText('审核拒绝，公章不清晰').waitFor()
  // Two certificates are approved and one is rejected at this point, which isn't enough for the
  // customer to see prices.
  expect(saleControlFor(qualifications, memberOf('xinyuan')).view_price).toBe(false)

  await choosePicture(/重新上传/, card('采购委托书'))
  await told('资质上传成功')
  // A new picture alone doesn't change the status. The card shows the rejection until the
  // certificate is submitted, and the approved drug licence isn't sent back to waiting by that.
  await card('采购委托书').getByText('审核拒绝').waitFor()
  await button('提交').tap()
  await card('采购委托书').getByText('待审核').waitFor()
  await card('药品经营许可证').getByText('审核通过').waitFor()
})

test('a customer whose certificates can’t be loaded or sent reads why, and the uploaded ones stay', async () => {
  const { page, shop } = app
  // The first request for the configuration is refused and the second succeeds, which is why one
  // tap on the retry button is enough.
  shop.state.faults.set('/api/qualification/getqualificationconfig', { kind: 'refuse', times: 1 })
  await openAs('xinyuan', upload)
  await page.getByText('系统繁忙').waitFor()
  await expect.poll(() => button('提交').isDisabled()).toBe(true)
  await button('重试').tap()
  await button('提交').tap()
  await page.getByText('请上传营业执照').waitFor()
  await button('确定').tap()

  const licence = card('营业执照')
  // After either kind of failure the card has to offer the first upload again, since the next
  // round and the line after the loop look for the same button.
  for (const kind of ['refuse', 'rubbish'] as const) {
    shop.state.faults.set('/api/upload/headimg', { kind, times: 1 })
    await choosePicture(/点击上传/, licence)
    await told('资质上传失败')
  }
  await choosePicture(/点击上传/, licence)
  await told('资质上传成功')

  // The complaint has moved on from the business licence to the next missing certificate, so the
  // upload has counted.
  await button('提交').tap()
  await page.getByText('请上传药品经营许可证').waitFor()
  await button('确定').tap()
  // The pattern also fits the address of this screen, which ends in the same word. It is set once
  // the screen is open, and a reload after it would be aborted as well.
  await page.route('**/qualificationUpload', (route) => route.abort())
  await button('提交').tap()
  await told('网络异常')
  await licence.getByText('点击重新上传').waitFor()
  await expect.poll(() => button('提交').isEnabled()).toBe(true)
})

test('an expired certificate is renewed with new dates, and photos aren’t lost by going back', async () => {
  const { page, shop } = app
  await openAs('kangning', '/pages/member/index/index')
  await page.getByRole('tab', { name: /资质管理/ }).tap()
  await button('资质上传').tap()
  const licence = card('医疗器械经营许可证')
  const again = '审核通过 点击重新上传'
  await app.reads(
    `*已过期，急需上传新证件并更新资质信息 ${again} 医疗器械经营许可证 示例详情 *证件编号：示例-QX1010001 有效期：2020-06-01 - 2025-05-31`,
    licence,
  )
  await app.reads(
    `注：请下载模板，打印填写并加盖公章后拍照上传 ${again} 采购委托书 下载模板 有效期：2026-01-01 - 2028-12-31`,
    card('采购委托书'),
  )
  await page.getByText('林顾问 400-000-0000').waitFor()
  // The list is asked for before the tap and compared after it, because it fills as the app hands
  // addresses to the phone.
  const called = await app.left()
  await button('拨打客服电话').tap()
  await expect.poll(() => called).toEqual(['tel:4000000000'])
  // The upper edge of the button has to lie within the window without any scrolling. A button
  // without a box gives undefined, which fails the comparison.
  expect((await button('提交').boundingBox())?.y).toBeLessThan(page.viewportSize()?.height ?? 0)
  // Only this one has expired.
  expect(await page.getByText('已过期').count()).toBe(1)
  await card('营业执照').getByRole('button', { name: '示例详情' }).tap()
  await page.getByRole('dialog').getByText('经营范围较长时').waitFor()
  await button('关闭').tap()
  await button('查看营业执照').tap()
  const shown = page.getByRole('dialog', { name: '图片预览' }).locator('img').first()
  // The file name is percent-encoded in src, so it has to be decoded before the Chinese name can
  // be found.
  await expect.poll(async () => decodeURI((await shown.getAttribute('src')) ?? '')).toContain('营业执照')
  await button('关闭预览').tap()
  // What the customer has typed and dropped isn't kept.
  await licence.getByRole('button', { name: /证件编号/ }).tap()
  await page.getByLabel('证件编号', { exact: true }).fill('示例-0002')
  await button('关闭').tap()
  await button('离开').tap()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await licence.getByText('证件编号：示例-QX1010001').waitFor()
  // A new licence may be valid for a while only.
  await card('营业执照').getByRole('button', { name: '有效期：长期' }).tap()
  await page.getByRole('radio', { name: '效期' }).tap()
  // The period runs from today to the same day in 2028, which is why the card is matched by the
  // year of its end alone.
  await chooseDate('开始时间')
  await chooseDate('结束时间', '2028')
  await button('保存').tap()
  await card('营业执照')
    .getByText(/有效期：[\d-]+ - 2028-/)
    .waitFor()
  await button('返回').tap()
  await page.getByText('修改的资质信息尚未提交').waitFor()
  await button('留在此页').tap()
  const template = page.waitForEvent('download')
  await button('下载模板').tap()
  expect((await template).suggestedFilename()).toContain('采购委托书')
  // The upload's answer is held back so that the customer goes back while it is under way.
  // Awaiting asked makes sure that the request has left first, and the release then lets the
  // upload finish on the same screen.
  const stored = await app.holdAnswer('/api/upload/headimg')
  await choosePicture(/重新上传/, licence)
  await stored.asked
  await page.goBack()
  stored.release()
  await told('资质上传成功')

  // The button on the screen and the browser's own way back take different paths through the app,
  // and both have to ask before a picture is dropped.
  for (const leave of [() => button('返回').tap(), () => page.goBack()]) {
    await leave()
    await page.getByText('已上传的照片尚未提交').waitFor()
    await button('留在此页').tap()
  }
  // The licence has a new picture but its dates still end in 2025, so the submission is stopped
  // and nothing is sent. The shop's record keeps status 1 until the later submission, as checked
  // below.
  await button('提交').tap()
  await page.getByText('证件已过期，请更新有效期').waitFor()
  await button('确定').tap()
  await licence.getByRole('button', { name: /有效期/ }).tap()
  const dialog = page.getByRole('dialog', { name: '医疗器械经营许可证' })
  await dialog.getByText('证件已过期，请核对').waitFor()
  await chooseDate('结束时间', '2028')
  await expect.poll(() => dialog.getByText('证件已过期').count()).toBe(0)
  await dialog.getByRole('button', { name: '关闭' }).tap()
  await page.getByText('填写的资质信息尚未保存').waitFor()
  await button('留在此页').tap()
  await dialog.getByRole('button', { name: '保存' }).tap()
  await dialog.waitFor({ state: 'hidden' })
  const [device] = shop.state.qualifications.of(memberOf('kangning')).filter(({ id }) => id === 4)
  expect(device?.status).toBe(1)
  // Meanwhile the salesman has renewed a different certificate.
  const [business] = shop.state.qualifications.of(memberOf('kangning'))
  // This changes the live record in the shop, not the copy that the screen has loaded. A
  // submission that sent the old picture back would overwrite the renewed one.
  Object.assign(business ?? {}, { image: 'upload/renewed.jpg' })
  await app.loseAnswer('/qualificationUpload')
  await button('提交').tap()
  await licence.getByText('待审核').waitFor()
  // Both edits have to survive: the salesman's picture, and the customer's change from an
  // unlimited period to one that ends in 2028.
  expect(business).toMatchObject({
    image: 'upload/renewed.jpg',
    long_term: 0,
    expiration_end_date: expect.stringMatching(/^2028/),
  })
  // Nothing is left unsent, so this time the way back is free of questions.
  await button('返回').tap()
  await page.waitForURL('**/pages/member/index/index')
})

test('a salesman audits one certificate at a time, and can repeat a refused decision', async () => {
  const { page, shop } = app
  shop.state.faults.set('/api/qualification/qualificationaudit', { kind: 'refuse', times: 1 })
  await openAs('linxiao', audit)
  await page.getByText('系统繁忙').waitFor()
  await button('重试').tap()
  // Splits a card into its visible lines. The + joins blank lines into one break, so that spacing
  // between the parts doesn't add empty entries.
  const texts = async (name: string) => (await card(name).innerText()).split(/\n+/)
  await expect
    .poll(() => texts('药品经营许可证'))
    .toEqual([
      '百合药店 药品经营许可证',
      '证件编号：示例-AA1030001',
      '有效期至：2024-03-01 - 2029-02-28',
      '拒绝',
      '通过',
    ])
  expect(await texts('采购委托书')).toContain('受托人姓名：周小宁')
  // The salesman has to see the whole certificate.
  const scan = card('采购委托书').locator('img')
  // With contain the picture is scaled to fit its box, whereas cover would cut off its edges.
  expect(await scan.evaluate((image) => getComputedStyle(image).objectFit)).toBe('contain')
  await card('采购委托书').getByRole('button', { name: '查看' }).tap()
  const shown = page.getByRole('dialog', { name: '图片预览' }).locator('img').first()
  expect(decodeURI((await shown.getAttribute('src')) ?? '')).toContain('采购委托书')
  await button('关闭预览').tap()
  // Without its scopes, a certificate isn't even asked about.
  const unknown = { kind: 'refuse', message: '经营范围加载失败', times: 1 } as const
  // Paths are in lower case where faults are set, while holdAnswer below gets the spelling of the
  // request itself.
  shop.state.faults.set('/api/qualification/getbusinessscope', unknown)
  await card('药品经营许可证').getByRole('button', { name: '通过' }).tap()
  await told('经营范围加载失败')
  const { asked, release } = await app.holdAnswer('/api/qualification/getBusinessScope')
  await card('药品经营许可证').getByRole('button', { name: '通过' }).tap()
  await asked
  // While the scopes are loading for one certificate, the buttons of another are locked, so two
  // decisions can't overlap.
  await expect.poll(() => card('营业执照').getByRole('button', { name: '拒绝' }).isDisabled()).toBe(true)
  release()
  // A salesman who cancels has decided nothing.
  for (const next of ['营业执照', '药品经营许可证']) {
    await button('取消').tap()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
    await card(next).getByRole('button', { name: '通过' }).tap()
  }
  await button('中成药').tap()

  const path = '/api/qualification/qualificationauditpass'
  shop.state.faults.set(path, { kind: 'refuse', message: '该客户已停用', times: 1 })
  await button('确定').tap()
  await told('该客户已停用')
  // The dialog and the chosen scope have to outlast the refusal, because the second attempt
  // chooses nothing again.
  await button('确定').tap()
  await told('审核成功')
  const decided = shop.state.qualifications.of(memberOf('baihe'))
  // The decision must touch the drug licence alone. The business licence was opened and cancelled
  // above, and still waits with status 0.
  expect(decided.map(({ identify, status, scopes }) => [identify, status, scopes])).toEqual([
    ['business_license', 0, []],
    ['drug_license', 1, [2]],
    ['purchase_authorization', 0, []],
  ])

  await card('营业执照').getByRole('button', { name: '拒绝' }).tap()
  await page.getByRole('textbox').fill('作废')
  await button('取消').tap()
  await card('采购委托书').getByRole('button', { name: '拒绝' }).tap()
  // The reason typed for the business licence was cancelled, and mustn't turn up in the rejection
  // of another certificate.
  await expect.poll(() => page.getByRole('textbox').inputValue()).toBe('')

  const rejection = '/api/qualification/qualificationauditreject'
  shop.state.faults.set(rejection, { kind: 'refuse', message: '请填写原因', times: 1 })
  await button('确定').tap()
  await told('请填写原因')
  // The decision arrives, its answer doesn't.
  await page.route('**/qualificationAuditReject', async (route) => {
    // The fetch carries the rejection out in the shop, and the page then gets an error page
    // instead of the reply. Aborting the route would leave the shop without the decision.
    await route.fetch()
    await route.fulfill({ status: 502, body: '<h1>502 Bad Gateway</h1>' })
  })
  await button('确定').tap()
  await told('提交成功')
  await card('采购委托书').waitFor({ state: 'detached' })
  await page.getByRole('dialog').waitFor({ state: 'detached' })
})

test('a customer invites with a code, and a salesman with a QR code', async () => {
  const { page, context } = app
  // Copying and the readText below both use the browser's clipboard, and reading it needs a
  // permission.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openAs('kangning', invitation)
  // The digits may stand in elements of their own, so a space is allowed between them.
  await app.reads(/您的邀请码 1 ?0 ?1 点击即可复制/)
  await button('101 点击即可复制').tap()
  await told('内容已复制')
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('101')
  expect(await page.getByAltText('邀请二维码').getAttribute('src')).toContain('m-101')

  // The address claims that this is no salesman, but the account decides: the QR code is shown,
  // and the code for copying isn't.
  await openAs('linxiao', `${invitation}?ifSalesman=false`)
  await page.getByText('您的邀请二维码').waitFor()
  await expect.poll(() => page.getByText('点击即可复制').count()).toBe(0)
  await page.getByRole('button', { name: '点击预览保存' }).tap()
  const download = page.waitForEvent('download')
  await button('保存图片').tap()
  expect((await download).suggestedFilename()).toContain('salesman_id-15')
})

test('a certificate’s picture is stored once for the screen that has asked for it', async () => {
  const { page } = app
  await openAs('kangning', '/tosubcontract/modify_face/modify_face?id=7')
  await page.evaluate(() => {
    // One id is a number and the other a string. The screen gets its id from the address as text,
    // and still has to recognise the entry with the number 7 as its own.
    const known = [
      { id: 7, imgurl: 'upload/old.png' },
      { id: '8', imgurl: 'upload/other.png' },
    ]
    localStorage.setItem('imgurl_key_qua', JSON.stringify(known))
  })
  await choosePicture(/点击上传/)
  const shown = page.getByAltText('已上传的证件')
  await shown.waitFor()
  const first = await shown.getAttribute('src')
  await page.goBack()
  await page.getByText('已上传的照片尚未保存').waitFor()
  await button('留在此页').tap()
  await choosePicture(/重新上传/)
  await expect.poll(() => shown.getAttribute('src')).not.toBe(first)
  await button('确认保存').tap()
  await page.waitForURL((url) => !url.pathname.includes('modify_face'))
  const stored: unknown = await page.evaluate(() => JSON.parse(localStorage.getItem('imgurl_key_qua') ?? ''))
  // Two pictures were uploaded for id 7, but one entry is left. It replaces the old one and moves
  // to the end, and the entry of id 8 is untouched.
  expect(stored).toEqual([
    { id: '8', imgurl: 'upload/other.png' },
    { id: '7', imgurl: expect.stringMatching(/^upload\/picture\/\w+\.png$/) },
  ])
})
