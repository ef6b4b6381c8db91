/*
 * Drives the shop's pages in a browser and checks the blocks from which staff compose them: their
 * size, place, colours, words and links. A test stores a layout under DIYVIEW_INDEX in the shop's
 * state before it loads the home screen, so that the load finds it; a test that changes the layout
 * later reloads the page. What the page shows is then read through accessible names, computed
 * styles and bounding boxes. Some expected words and dates come from the same catalogue, notes and
 * topics that the shop itself uses, so a change to that data reaches both sides.
 */
import type { Locator } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { currentRun } from '../shop/catalogue/offers/periods.ts'
import { goodsNamed, mainSku } from '../shop/catalogue/catalogue.ts'
import { setCategory } from '../shop/layouts/layouts.ts'
import { notes } from '../shop/notes/notes.ts'
import { topics } from '../shop/promotions/topic/offers.ts'
import { timeText, useApp } from './support/app.ts'

const app = useApp()

/** Opens the home screen with only these blocks. */
async function open(...value: object[]) {
  // This replaces the whole layout, including the page's own settings, which are left empty here.
  // It has to come before the page loads.
  app.shop.state.layouts.set('DIYVIEW_INDEX', { global: {}, value })
  await app.page.goto('/')
}

test('the carousel is as high as its tallest advert, advances by itself and follows links', async () => {
  const list = [
    { imageUrl: 'upload/advert/600x300/a.jpg', title: '第一张', link: { name: 'PREVIEW' } },
    {
      imageUrl: 'upload/advert/600x400/b.jpg',
      title: '第二张',
      link: { wap_url: '/pages/goods/list/list?keyword=钙' },
    },
  ]
  // The list has its taller picture second, so a carousel that measured just the first one would
  // come out too low.
  await open({ controller: 'ImageAds', selectedTemplate: 'carousel-posters', list })
  const { page } = app
  // Going by the sizes in the paths, a 600x400 picture that is 230 high is 345 wide. At that width
  // the 600x300 one would need just 172.5, so 230 shows that the taller one decides.
  await expect.poll(async () => (await page.getByLabel('广告').boundingBox())?.height).toBe(230)
  await app.button('第一张').tap()
  await app.button('关闭预览').tap()
  // Nothing here swipes. The tap waits until the second advert can be hit, which happens once the
  // carousel has moved on.
  await page.getByRole('button', { name: '第二张' }).tap()
  // The address is checked as a parsed URL because the keyword is percent-encoded in the raw one.
  await page.waitForURL(
    (url) => url.pathname === '/pages/goods/list/list' && url.searchParams.get('keyword') === '钙',
  )
})

test("the shop's licences are downloaded, and failures are reported", async () => {
  await open({
    controller: 'ImageAds',
    list: [{ imageUrl: 'upload/advert/a.jpg', link: { name: 'DOWNLOAD_APTITUDE' } }],
  })
  const { page } = app
  await page.route('**/lost.pdf', (route) => route.fulfill({ status: 404 }))
  // The site's answer comes in several forms: JSON text with a url inside, a plain path, or
  // nothing. The second file is the one that answers 404 above.
  const roads = [
    { qualifications_url: '{"url":"upload/site/aptitude.pdf"}', told: '下载成功' },
    { qualifications_url: 'upload/site/lost.pdf', told: '下载失败' },
    { qualifications_url: 'upload/site/aptitude.pdf', told: '下载成功' },
    { qualifications_url: '', told: '下载文件不存在，请联系管理员' },
  ]
  const downloads: string[] = []
  // The listener is there before the first tap, since a download that has already begun isn't
  // announced again.
  page.on('download', (download) => downloads.push(download.suggestedFilename()))
  for (const { qualifications_url, told } of roads) {
    // Playwright asks the route that was added last first, so each round's answer replaces the one
    // before without removing it.
    await page.route('**/api/site/info', (route) =>
      route.fulfill({ json: { code: 0, data: { qualifications_url } } }),
    )
    await page.getByRole('button', { name: '下载企业资质' }).tap()
    await app.told(told)
  }
  // Four taps leave two files: neither the 404 nor the empty address may save anything.
  await expect.poll(() => downloads).toEqual(['aptitude.pdf', 'aptitude.pdf'])

  // A different host may only let the browser itself load its files.
  const qualifications_url = 'https://shop.example.com/lost.pdf'
  await page.route('**/api/site/info', (route) =>
    route.fulfill({ json: { code: 0, data: { qualifications_url } } }),
  )
  // The file opens in a new tab, whose first request a route of the page wouldn't catch. The route
  // therefore belongs to the whole context.
  await app.context.route(qualifications_url, (route) => route.fulfill({ body: 'licence' }))
  await page.getByRole('button', { name: '下载企业资质' }).tap()
  // The wait starts before the tap and is awaited after it. Started later, it could miss a tab
  // that opens at once.
  const opened = app.context.waitForEvent('page')
  await app.button('确定').tap()
  await (await opened).waitForURL(qualifications_url)
})

test('each kind of block leads where its links say', async () => {
  const { page } = app
  const imageUrl = 'upload/advert/710x200/a.jpg'
  // Makes the title the keyword of its own link, so the address that a tap leads to tells which
  // block was hit.
  const to = (title: string) => ({ title, link: { wap_url: `/pages/goods/list/list?keyword=${title}` } })
  await open(
    { controller: 'Search', title: '找药品', textColor: '#222222' },
    {
      controller: 'ImageAds',
      list: [
        { imageUrl, ...to('广告') },
        { imageUrl, link: { name: 'PREVIEW' } },
      ],
    },
    { controller: 'GraphicNav', textColor: '#222222', list: [to('导航'), to('导航二')] },
    { controller: 'Notice', list: [to('公告')] },
    { controller: 'RubikCube', list: [{ imageUrl, ...to('魔方') }] },
    {
      controller: 'TextNav',
      list: [
        to('链接'),
        ...['二', '三', '四'].map((number) => to(`链接${number}`)),
        { title: '客服热线', link: { mobile: '400-000-0000' } },
      ],
    },
    { controller: 'Text', list: [to('正文')] },
    {
      controller: 'Title',
      ...to('标题'),
      leftText: '左侧',
      leftLink: to('左侧').link,
      rightText: '右侧',
      rightLink: to('标题 右侧').link,
    },
    {
      controller: 'FloatBtn',
      bottomPosition: 4,
      list: [{ imageUrl, link: { name: '浮动', ...to('浮动').link } }],
    },
    { controller: 'FloatBtn', bottomPosition: 1, list: [{ link: { name: 'KEFU', ...to('客服').link } }] },
    { controller: 'MakeTel', bottomPosition: 2, list: [{ imageUrl, tel: '400-000-0001' }] },
    { controller: 'MakeTel', bottomPosition: 3, list: [{ imageUrl, tel: '400-000-0002' }] },
  )
  // The names of the buttons to tap, each of which is also the keyword in its link. The right part
  // of the title block is called “标题 右侧”, so its link above carries both words.
  const names = [
    '广告',
    '导航二',
    '公告',
    '魔方',
    '链接',
    '正文',
    '标题',
    '左侧',
    '标题 右侧',
    '浮动',
    '客服',
  ]
  // Tells in which quarter of the screen a button lies, split at 188 across and 370 down. A button
  // without a box counts as 0, 0 and so as top left, which is why the first check below waits for
  // another corner.
  const cornerOf = async (name: string) => {
    const { x = 0, y = 0 } = (await app.button(name).boundingBox()) ?? {}
    return `${y < 370 ? 'top' : 'bottom'} ${x < 188 ? 'left' : 'right'}`
  }
  // The four corners show what bottomPosition means: 1 is top left, 2 top right, 3 bottom left and
  // 4 bottom right.
  await expect.poll(() => cornerOf('浮动')).toBe('bottom right')
  expect(await cornerOf('客服')).toBe('top left')
  expect(await cornerOf('拨打电话 400-000-0001')).toBe('top right')
  expect(await cornerOf('拨打电话 400-000-0002')).toBe('bottom left')
  // The last of five text links is in the second row.
  expect((await app.button('客服热线').boundingBox())?.x).toBeLessThan(300)
  // Going back after each tap brings the home screen with the next button into view again.
  for (const name of names) {
    await app.button(name).tap()
    await page.waitForURL(({ searchParams }) => searchParams.get('keyword') === name)
    await page.goBack()
  }
  // The list is taken before the tap and the same array is polled afterwards, so it is filled
  // while the page tries to leave. The number loses its dashes on the way: 400-000-0000 becomes
  // tel:4000000000.
  const left = await app.left()
  await app.button('客服热线').tap()
  await expect.poll(() => left).toEqual(['tel:4000000000'])
  // This is the second advert, whose PREVIEW link opens the picture on top of the page instead of
  // leading elsewhere.
  await app.button('查看大图').tap()
  await app.button('保存图片').waitFor()
  await app.button('关闭预览').tap()
  await app.button('找药品').tap()
  await page.waitForURL('**/otherpages/goods/search/search')

  // So do the adverts at the top of lists.
  await page.goto('/promotionpages/topics/list/list')
  await app.button('感冒用药').tap()
  await page.waitForURL('**/pages/goods/list/list')
})

test('a page and its blocks have the colours that the shop’s staff have chosen', async () => {
  const { page, shop } = app
  // Written just as getComputedStyle gives colours back, so that they can be compared as plain
  // strings.
  const [textColor, backgroundColor, bgColor] = ['rgb(1, 2, 3)', 'rgb(250, 251, 252)', 'rgb(200, 210, 220)']
  const look = { textColor, backgroundColor }
  // Maps each controller to the class of its outermost element. The controller's name also serves
  // as the block's title, by which its text is found later.
  const blocks = {
    Search: '.diy-search',
    GraphicNav: '.diy-graphic-nav',
    TextNav: '.diy-text-nav',
    Text: '.diy-text',
    Title: '.diy-title',
  }
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: { bgColor, bgUrl: 'upload/app/index/home_bg.png' },
    value: Object.keys(blocks).map((controller) => ({
      controller,
      ...look,
      title: controller,
      list: [{ title: controller }],
    })),
  })
  await page.goto('/')
  // Reads the styles inside the browser and returns plain strings, as a live style object can't be
  // handed over to the test.
  const styleOf = (part: Locator) =>
    part.evaluate((element) => {
      const { color, backgroundColor: ground, backgroundImage } = getComputedStyle(element)
      return { color, ground, picture: backgroundImage }
    })
  // The text colour is read where the text is, but the background from the block's own element,
  // because backgrounds aren't inherited and the text's element would report its own.
  for (const [name, block] of Object.entries(blocks)) {
    await expect
      .poll(() => styleOf(page.getByText(name, { exact: true })))
      .toMatchObject({ color: textColor })
    expect(await styleOf(page.locator(block))).toMatchObject({ ground: backgroundColor })
  }
  // The page's colour and its picture are on different elements: the colour on the outer one, the
  // picture on the content within it.
  expect(await styleOf(page.locator('.diy-page'))).toMatchObject({ ground: bgColor })
  expect((await styleOf(page.locator('.diy-page__content'))).picture).toContain('home_bg.png')

  // The home screen can have the picture behind its title instead.
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: { bgUrl: 'upload/app/index/home_bg.png', topNavbg: true },
    value: [{ controller: 'Text' }],
  })
  await page.reload()
  await expect.poll(async () => (await styleOf(page.locator('.navbar'))).picture).toContain('home_bg.png')
  // With topNavbg the picture moves rather than being shown twice, so the content must have none
  // left.
  expect((await styleOf(page.locator('.diy-page__content'))).picture).toBe('none')
})

test('narrow cards of promotions have their prices, and what is special about them', async () => {
  // The full text of the second card in each block. It becomes a regular expression with both ends
  // fixed, so a missing or an extra word fails. The dots in the prices then match any character.
  const cards = {
    Groupbuy: '一次性医用口罩 蓝色 50只 ￥7.50 ￥9.80',
    Pintuan: '川贝枇杷膏 150ml 2人团 ￥19.90',
    Pinfan: '菊花决明子茶 5g×30袋 3人团 返50积分 ￥15.90',
    Bargain: '护腰带 M码 ￥29.90 已砍289件',
    Presale: '智能分药盒 七格 ￥68.00',
  }
  // Every controller appears in two styles, with the style's number in the title. “Groupbuy1” is
  // therefore the name of the narrow block that is read below.
  const value = Object.keys(cards).map((controller) => ({
    controller,
    goodsCount: 2,
    list: [1, 2].map((style) => ({ style, title: `${controller}${style}` })),
  }))
  app.shop.state.layouts.set('DIYVIEW_INDEX', { global: {}, value })
  await app.openAs('jiren', '/')
  for (const [controller, card] of Object.entries(cards)) {
    const block = app.page.getByRole('region', { name: `${controller}1` })
    await app.reads(new RegExp(`^${card}$`), block.locator('.promotion-card').nth(1))
  }

  // In the third style, only groups lead to all their goods.
  const wide = value.map((block) => ({ ...block, style: 3 }))
  app.shop.state.layouts.set('DIYVIEW_INDEX', { global: {}, value: wide })
  await app.page.reload()
  // Waits for all five frames first. Otherwise the links could be read while some blocks are still
  // loading, and a missing link would prove nothing.
  await expect.poll(() => app.page.locator('.block-frame').count()).toBe(5)
  expect(await app.page.locator('.block-frame__more').allInnerTexts()).toEqual(['更多拼团', '更多拼团'])
})

test('goods of a flash sale and at wholesale prices go into the cart from their blocks', async () => {
  const { page, shop } = app
  // From second 0 to second 86,400 of the day, so the sale is on at whatever time the test runs.
  const allDay = { id: 1, seckill_start_time: 0, seckill_end_time: 86_400 }
  // The answer carries the current time in seconds, while Date.now() counts milliseconds.
  await page.route(/seckill\/lists/, (route) =>
    route.fulfill({ json: { code: 0, timestamp: Date.now() / 1000, data: { list: [allDay] } } }),
  )
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: { openBottomNav: true },
    value: [
      { controller: 'Seckill', style: 2, goodsCount: 1 },
      { controller: 'Wholesale', style: 2, goodsCount: 1 },
    ],
  })
  await app.openAs('jiren', '/')
  const { member_id } = app.memberOf('jiren')
  // The sheet's button has the same words as those on the cards, so it is looked up inside the
  // dialog.
  const sheet = page.getByRole('dialog', { name: '加入购物车' })
  for (const [name, price] of [
    ['布洛芬混悬液', '￥12.64'],
    ['阿莫西林胶囊', '￥7.02 ~'],
  ] as const) {
    await page.getByRole('button', { name: new RegExp(`^加入购物车.*${name}`) }).tap()
    await app.reads(price, sheet)
    await sheet.getByRole('button', { name: '加入购物车' }).tap()
    await app.told('加入购物车成功')
    // The next round opens a sheet with the same name. If the old one were still there, its price
    // could be read instead.
    await sheet.waitFor({ state: 'detached' })
    expect(shop.state.carts.linesOf(member_id).map(({ sku }) => sku.goods.name)).toContain(name)
    // The cart's own button counts them at once.
    await app.button(`${shop.state.carts.countOf(member_id)} 购物车`).waitFor()
  }
  await app.button('阿莫西林胶囊').tap()
  await page.waitForURL(`**/pages/goods/detail/detail?sku_id=${mainSku(goodsNamed('阿莫西林胶囊')).sku_id}`)
})

test('goods that were refused at first can be loaded again', async () => {
  const { page, shop } = app
  // With times set to 1 the shop refuses once, so the retry gets a real answer.
  const refusal = { kind: 'refuse', message: '分组已停用', times: 1 } as const
  shop.state.faults.set('/api/goodssku/pagecomponents', refusal)
  shop.state.layouts.set('DIYVIEW_INDEX', {
    global: {},
    value: [{ controller: 'GoodsList', sources: 'diy', goodsId: [goodsNamed('枸杞子').goods_id], style: 1 }],
  })
  await app.openAs('jiren', '/')
  await page.getByText('分组已停用').waitFor()
  await page.getByRole('button', { name: '重试' }).tap()
  await page.getByRole('heading', { name: '枸杞子' }).waitFor()

  setCategory(shop.state.layouts, '3', '3')
  // A different address serves the category page. The copy keeps this fault separate from the
  // object that the first one was given.
  shop.state.faults.set('/api/goodssku/page', { ...refusal })
  await page.goto('/pages/goods/category/category')
  await page.getByRole('button', { name: /分组已停用.*重试/ }).tap()
  // The error has to go away as well; goods that appear beside a leftover error wouldn't be
  // enough.
  await page.getByRole('button', { name: /分组已停用/ }).waitFor({ state: 'detached' })
  await page.locator('.quick-card').first().waitFor()
})

test('a cube has its pictures in the chosen places, or the shop’s own text with its links', async () => {
  const { page } = app
  const cube = (selectedTemplate: string, size: number) => ({
    controller: 'RubikCube',
    selectedTemplate,
    list: Array.from({ length: size }, () => ({ imageUrl: 'upload/advert/350x200/a.jpg' })),
  })
  // The quotes are escaped, so the shop's text must be unescaped before it is parsed as HTML.
  // Parsed as it stands, the address would contain the quotes themselves and lead nowhere.
  const link = '<a href=&quot;/pages/goods/list/list?keyword=钙&quot;>补钙专场</a>'
  await open(
    cube('row-of-three', 3),
    cube('row-of-four', 4),
    cube('large-left', 3),
    cube('large-top', 3),
    cube('', 4),
    { controller: 'RubikCube', selectedTemplate: 'custom-rubik-cube', diyHtml: `<p>${link}</p>` },
  )
  /** How many pictures are beside each other in each row of the cubes. A large picture counts where it begins. */
  const rows = () =>
    page.locator('.diy-rubik-cube').evaluateAll((cubes) =>
      cubes.map((cube) => {
        // Counts the cells that share a top edge, rounded to whole pixels. For “large-left” the
        // large picture and the first small one begin at the same height and the other small one
        // lower down, which gives “2,1”.
        const tops = [...cube.children].map((cell) => Math.round(cell.getBoundingClientRect().top))
        return [...new Set(tops)].map((top) => tops.filter((other) => other === top).length).join()
      }),
    )
  // One entry for each of the first five blocks. The sixth has the shop's own text instead of
  // cells and isn't counted, and an empty template puts four pictures into two rows of two.
  await expect.poll(rows).toEqual(['3', '4', '2,1', '1,2', '2,2'])
  await page.getByRole('link', { name: '补钙专场' }).tap()
  await page.waitForURL(({ searchParams }) => searchParams.get('keyword') === '钙')
})

test('blocks of notes and campaigns show those that were chosen, and lead to them', async () => {
  const { page } = app
  // The staff have withdrawn one of the notes since.
  const publish = (status: number) => void Object.assign(notes[3] ?? {}, { status })
  // The note is changed in place in the list that the shop reads, so the change would outlast this
  // test. The next line undoes it even if the test fails.
  publish(0)
  onTestFinished(() => publish(1))
  await open(
    { controller: 'Topic', sources: 'diy', goodsId: ['2'], style: 4, goodsTag: 'default' },
    { controller: 'Topic', sources: 'diy', goodsId: ['3'], style: 3, goodsTag: 'default' },
    {
      controller: 'Topic',
      sources: 'diy',
      goodsId: ['4'],
      style: 1,
      goodsTag: 'diy',
      tagImg: { imageUrl: 'upload/entry/领券.png' },
    },
    {
      controller: 'Notes',
      sources: 'diy',
      goodsId: ['2', '3', '4'],
      // Only limits notes that nobody has chosen.
      goodsCount: 1,
      list: { title: '掌柜笔记' },
      notesLabel: true,
      readNum: true,
      uploadTime: true,
      listMore: { title: '全部笔记' },
      moreTextColor: '#222222',
    },
  )
  // The day is the first ten characters of the time's text. A missing time counts as 0, which
  // keeps the types simple.
  const dayOf = (seconds = 0) => timeText(seconds).slice(0, 10)
  // The campaign's dates depend on today, so they are worked out with the shop's own function
  // instead of being written down.
  const run = topics[1] && currentRun(Date.now() / 1000, topics[1].run)
  await app.reads(`推荐 三高用药备货季 ${dayOf(run?.start)}~${dayOf(run?.end)} 限时折扣`)
  const next = topics[2] && currentRun(Date.now() / 1000, topics[2].run)
  await app.reads(`新品 道地药材节 活动时间:${dayOf(next?.start)}~${dayOf(next?.end)} 立即查看 家庭急救箱`)
  await page.locator('.topic-card', { hasText: '家庭急救箱' }).locator('img[src*="entry/领券"]').waitFor()
  const [, cold, list] = notes
  const facts = `${cold?.note_abstract} ${dayOf(cold?.upload_time)} 阅读 294`
  await app.reads(`掌柜笔记 全部笔记 ${cold?.note_title} 冷链 可追溯 #掌柜说#${facts}`)
  // Three notes were chosen and one is withdrawn, which leaves two. The goodsCount of 1 doesn't
  // cut them down further.
  expect(await page.locator('.note-card').count()).toBe(2)
  // The staff have hidden how many have read this one.
  await app.reads(
    new RegExp(`${dayOf(list?.create_time)}$`),
    page.getByRole('article').filter({ hasText: list?.note_title }),
  )
  await app.seesPictures()
  // Each name need only be a part of a button's name, since a card's button also contains its
  // other words. The addresses are likewise compared in part.
  const places = {
    三高用药备货季: '/promotionpages/topics/detail/detail?topic_id=2&title=',
    首营资料准备清单: '/otherpages/store_notes/note_detail/note_detail?note_id=3',
    全部笔记: '/otherpages/store_notes/note_list/note_list',
  }
  for (const [name, place] of Object.entries(places)) {
    await page.getByRole('button', { name }).tap()
    await expect.poll(() => page.url()).toContain(place)
    await page.goBack()
  }
  expect(await page.getByRole('button', { name: /^(秋冬呼吸健康|阿莫西林胶囊)/ }).count()).toBe(0)
})
