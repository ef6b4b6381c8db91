/*
 * Browser tests that walk through shop pages as a customer, a salesman or a visitor, and compare
 * what is shown with the data the shop is filled from. They share one app, which holds the page,
 * the signed-in members and the shop's state. A test can look into that state, or plant a fault on
 * an API path there to see how a page takes a refusal. Results that arrive after a tap are polled
 * or waited for, because the page changes some time after the tap itself.
 */
import { expect, test } from 'vitest'
import { notices } from '../shop/articles/articles.ts'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { notes } from '../shop/notes/notes.ts'
import { courses } from '../shop/support/courses.ts'
import { timeText, useApp } from './support/app.ts'

const app = useApp()
const { button, told, openAs, memberOf } = app
/**
 * The page is read from app at each call, so the locator belongs to the page in use at that
 * moment.
 */
const heading = (name: string) => app.page.getByRole('heading', { name, exact: true })
/**
 * Ten characters are the length of a date such as 2024-01-31, so the time of day plays no part in
 * the comparison.
 */
const dayText = (seconds?: number) => timeText(seconds).slice(0, 10)

test('a customer can remove followed goods, while a salesman can only look at them', async () => {
  const { page, shop } = app
  const collection = '/otherpages/member/collection/collection'
  await openAs('jiren', collection)
  // With times at 1 the first tap is refused and the second goes through. The fault brings no
  // message of its own, so the page has to show its general one.
  shop.state.faults.set('/api/goodscollect/delete', { kind: 'refuse', times: 1 })
  const remove = page.getByRole('button', { name: /^取消关注 雾化器/ })
  await remove.tap()
  await told('系统繁忙，请稍后再试')
  await remove.tap()
  await told('删除成功')
  await expect.poll(() => remove.count()).toBe(0)
  await page.getByAltText('猜你喜欢').waitFor()

  await openAs('linxiao', `${collection}?member_id=${memberOf('jiren').member_id}&disable=true`)
  await heading('他的关注').waitFor()
  // The goods must be on show before buttons are counted, or a count of zero would also pass on a
  // page that is still loading.
  await page.getByText('一次性使用输液器').waitFor()
  await expect.poll(() => page.getByRole('button', { name: /取消关注|输液器/ }).count()).toBe(0)
})

test('goods that a customer has looked at stay in the history until they are deleted', async () => {
  const { page, shop } = app
  const views = () => shop.state.remembered.viewedBy(memberOf('jiren').member_id)
  // Counted before the visit. The goods are already in the history, so looking at them again moves
  // them to the front without adding an entry: 3 entries stay 3, and deleting one leaves 2.
  const before = views().length
  await openAs('jiren', '/otherpages/member/footprint/footprint')
  await button('布洛芬缓释胶囊').tap()
  await page.waitForURL('**/pages/goods/detail/detail**')
  await expect.poll(() => views()[0]?.sku.goods.name).toBe('布洛芬缓释胶囊')
  await page.goBack()

  await button('管理').tap()
  // Nothing is ticked yet, so this tap has to end in a request to choose something.
  await button('删除').tap()
  await told('请选择要删除的数据！')
  await page.getByRole('checkbox', { name: '布洛芬缓释胶囊' }).check()
  await button('删除').tap()
  await expect.poll(() => button('布洛芬缓释胶囊').count()).toBe(0)
  expect(views()).toHaveLength(before - 1)
  await page.getByRole('checkbox', { name: '全选' }).check()
  await button('删除').tap()
  await page.getByText('暂无浏览过的商品').waitFor()
})

test('a like from the list of notes can be taken back on the note itself, and the list keeps its group', async () => {
  const { page, shop } = app
  shop.state.faults.set('/notes/api/notes/group', { kind: 'refuse', message: '分组已停用', times: 1 })
  await openAs('jiren', '/otherpages/store_notes/note_list/note_list')
  await told('分组已停用')
  // The notes can be read all the same.
  await button('冷链药品是怎样送到您手里的').waitFor()
  // This fault has no times, so it also meets repeated requests, until clear() lifts it.
  shop.state.faults.set('/notes/api/notes/group', { kind: 'refuse', message: '系统繁忙' })
  await page.reload()
  await button('冷链药品是怎样送到您手里的').waitFor()
  // The test does not reload after this, so the tab awaited below has to come from a request the
  // page makes on its own.
  shop.state.faults.clear()
  // The first group is chosen, and shows only its own notes.
  await page.getByRole('tab', { name: '新品推荐', selected: true }).waitFor()
  await expect.poll(() => page.getByRole('article').count()).toBe(2)
  await page.getByRole('tab', { name: '经营指南' }).tap()
  // A locator is looked up anew at each use, so this one still works after leaving the list and
  // coming back.
  const like = button('点赞').first()
  const note = notes[1]
  await app.reads(
    `${note?.note_title} 冷链 可追溯 #掌柜说#${note?.note_abstract} ${dayText(note?.upload_time)} 阅读 294 28`,
    page.getByRole('article').first(),
  )
  // A refused like must leave the count at 28; the next tap brings it to 29.
  shop.state.faults.set('/notes/api/record/add', { kind: 'refuse', times: 1 })
  await like.tap()
  await told('系统繁忙，请稍后再试')
  expect(await like.textContent()).toContain('28')
  await like.tap()
  await expect.poll(() => like.textContent()).toContain('29')
  expect(await like.getAttribute('aria-pressed')).toBe('true')
  await button('冷链药品是怎样送到您手里的').tap()
  // Matches only the like buttons that are pressed. The note has two showing the same state, so
  // one tap on either empties this set.
  const liked = page.getByRole('button', { name: '点赞', pressed: true })
  await liked.first().tap()
  await expect.poll(() => liked.count()).toBe(0)
  // The button at the bottom does the same.
  for (const count of [2, 0]) {
    // The first tap presses both buttons, giving 2, and the second releases both, giving 0.
    await button('点赞').last().tap()
    await expect.poll(() => liked.count()).toBe(count)
  }
  await app.reads(
    `${note?.note_title} ${dayText(note?.create_time)} 冷藏药品装箱前`,
    page.getByRole('article'),
  )
  await app.reads('阅读 294 28', page.getByRole('article'))
  await app.seesPictures()
  // Prices are kept in hundredths: 12850 would be shown as 128.50.
  const { sku_id, price } = mainSku(goodsNamed('益生菌冻干粉'))
  const goods = page.getByRole('button', { name: /^益生菌冻干粉/ })
  await app.reads((price / 100).toFixed(2), goods)
  await goods.tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${sku_id}`)
  // Two steps back: from the goods to the note, then from the note to the list.
  await page.goBack()
  await page.goBack()
  // 28 shows two things: the like was taken back in the list as well, and the chosen group is
  // still open. The first note of the other group has 20.
  await expect.poll(() => like.textContent()).toContain('28')
  await page.getByRole('tab', { name: '新品推荐' }).tap()
  const [medicine] = notes
  const praise = `效期新 整件优惠 #单品介绍#${medicine?.note_abstract}`
  await app.reads(
    `${medicine?.note_title} ${praise} ${dayText(medicine?.create_time)} 阅读 327 20`,
    page.getByRole('article').first(),
  )
  await page.getByRole('button', { name: /^阿莫西林胶囊/ }).tap()
  await button('购买').waitFor()
  await app.reads(
    `${medicine?.note_title} 效期新 整件优惠 ${dayText(medicine?.create_time)} 阿莫西林胶囊是门诊`,
    page.getByRole('article'),
  )
  await app.seesPictures()
  await button('购买').tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('阿莫西林胶囊')).sku_id}`)
})

test('articles can be read, and those that are gone lead back to their lists', async () => {
  const { page, shop } = app
  // No notice has this number, so the page is expected to end up at the list, where the row below
  // is found.
  await page.goto('/otherpages/notice/detail/detail?notice_id=99')
  const [notice] = notices
  const day = dayText(notice?.create_time)
  const row = page.getByRole('button', { name: /^置顶/ })
  await app.reads(`置顶 ${notice?.title} ${day} ${notice?.info}`, row)
  await row.tap()
  await app.reads(`${notice?.title} ${day} 国庆节期间仓库照常出库`, page.getByRole('article'))
  shop.state.faults.set('/api/help/info', { kind: 'refuse', message: '该帮助已下架', times: 1 })
  // Recording has to start before the page is opened, or the request for the list would be missed.
  const asked = app.sentTo('/api/helpclass/lists')
  await page.goto('/otherpages/help/detail/detail?id=1')
  await told('该帮助已下架')
  await app.reads('配送与售后 多久能收到货 怎样申请退货 冷链药品怎样签收')
  expect(asked[0]).toMatchObject({ app_module: 'shop' })
  await button('怎样下单').tap()
  await page.getByText('在首页或分类中找到商品').waitFor()
  await page.goBack()
  // An outside article takes the place of the list.
  await button('药品监管部门查询入口').tap()
  // The address is encoded twice within the link: "://" becomes "%3A%2F%2F" and then
  // "%253A%252F%252F".
  await page.waitForURL(
    `**/otherpages/webview/webview?link=${encodeURIComponent(encodeURIComponent('https://www.nmpa.gov.cn/'))}`,
  )
})

test('an article’s pictures can be enlarged, even in a dead link, a PDF is downloaded, and a number is called', async () => {
  const { page } = app
  // The first picture cannot be loaded but still counts, which is why the preview below opens at 2
  // of 2. The second is 900 wide and has to shrink to fit a width of 375.
  const content =
    '<img src="/lost.png"><a href="javascript:;"><img src="/upload/a.png" alt="说明" width="900"></a>' +
    '<p><a href="/upload/site/aptitude.pdf">企业资质</a></p><p><a href="tel:400-000-0000">热线</a></p>' +
    '<p><a href="/otherpages/notice/list/list">公告</a></p>'
  // Answered in the browser, so this content replaces whatever article the shop holds under that
  // number.
  await page.route('**/api/help/info', (route) =>
    route.fulfill({ json: { code: 0, message: '', data: { title: '公告', content } } }),
  )
  await page.goto('/otherpages/help/detail/detail?id=1')
  // Until the picture is laid out there is no box and the width is undefined, which fails the
  // comparison and makes the poll try again.
  await expect
    .poll(async () => (await page.getByAltText('说明').boundingBox())?.width)
    .toBeLessThanOrEqual(375)
  await page.getByAltText('说明').tap()
  await page.getByRole('dialog', { name: '图片预览，第2张，共2张' }).waitFor()
  await button('关闭预览').tap()
  // Left without await until after the tap: the listener must exist before the download starts,
  // and awaiting it here would block the tap.
  const download = page.waitForEvent('download')
  await page.getByText('企业资质').tap()
  expect((await download).suggestedFilename()).toBe('aptitude.pdf')
  // The list is taken before the tap and fills afterwards. The number is dialled without its
  // dashes.
  const left = await app.left()
  await page.getByText('热线').tap()
  await expect.poll(() => left).toEqual(['tel:4000000000'])
  await page.getByRole('link', { name: '公告' }).tap()
  await page.waitForURL('**/otherpages/notice/list/list')
})

test('a customer downloads an invoice, and gets to a live course through the login', async () => {
  const { page, logIn } = app
  await page.goto('/otherpages/liveList/liveList')
  const course = page.getByRole('button', { name: /感冒用药联合推荐技巧/ })
  await app.reads(`开始时间：${timeText(courses[0]?.start_time)}`, course)
  await app.seesPictures(course)
  await course.tap()
  await button('立即登录').tap()
  // After the login the visitor must arrive at the course first asked for, without choosing it
  // again.
  await logIn('kangning')
  await page.waitForURL('**/otherpages/webview/webview?course_id=1')
  // The live room sits in a frame within a frame, so both have to be entered to find its text.
  await page.frameLocator('iframe').frameLocator('iframe').getByText('直播间').waitFor()
  // From now on the list leads there at once.
  await page.goto('/otherpages/liveList/liveList')
  await course.tap()
  await page.waitForURL('**/otherpages/webview/webview?course_id=1')

  await page.goto('/otherpages/member/invoiceList/invoiceList')
  const download = page.waitForEvent('download')
  await button('下载发票PDF').first().tap()
  expect((await download).suggestedFilename()).toMatch(/^发票\d+\.pdf$/)
  await told('下载成功')
})

test('a shared link leads to the same thing, and names the member where that brings a reward', async () => {
  const { page, context } = app
  // Without these permissions the page could not read the clipboard back in copied().
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const { member_id } = memberOf('jiren')
  const packet = '/otherpages/hongbao/index/index'
  // Each entry holds the address to open and the link expected from sharing it. Where the second
  // is left out, the loop below expects the address itself.
  const links = [
    ['/', '/pages/index/index/index'],
    ['/otherpages/help/list/list'],
    ['/otherpages/notice/detail/detail?notice_id=2'],
    ['/otherpages/help/detail/detail?id=3'],
    ['/otherpages/store_notes/note_detail/note_detail?note_id=2'],
    ['/otherpages/diy/diy/diy?name=GAMES', `/otherpages/diy/diy/diy?name=GAMES&source_member=${member_id}`],
    [`${packet}?hongbao_id=1`, `${packet}?hid=1&id=${member_id}&source_member=${member_id}`],
  ]
  // Waiting for the message ensures that the link has been written before the clipboard is read.
  const copied = async () => {
    await button('分享').tap()
    await told('链接已复制')
    return page.evaluate(() => navigator.clipboard.readText())
  }
  // A visitor has no name to give.
  await page.goto('/otherpages/diy/diy/diy?name=GAMES')
  expect(await copied()).toBe(page.url())

  for (const [address = '', shared = address] of links) {
    await openAs('jiren', address)
    // The app may not know the member yet.
    await expect.poll(copied).toBe(new URL(shared, page.url()).href)
  }
})
