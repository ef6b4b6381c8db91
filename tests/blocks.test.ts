import { expect, test } from 'vitest'
import { currentRun } from '../shop/catalogue/offers/periods.ts'
import { notes } from '../shop/notes/notes.ts'
import { topics } from '../shop/promotions/topic/offers.ts'
import { timeText, useApp } from './support/app.ts'

const app = useApp()

/** Opens the home screen with only these blocks. */
async function open(...value: object[]) {
  app.shop.state.layouts.set('DIYVIEW_INDEX', { global: {}, value })
  await app.page.goto('/')
}

test('the carousel is as high as its tallest advert, advances by itself and follows links', async () => {
  const list = [
    { imageUrl: 'upload/advert/600x300/a.jpg', title: '第一张' },
    {
      imageUrl: 'upload/advert/600x400/b.jpg',
      title: '第二张',
      link: { wap_url: '/pages/goods/list/list?keyword=钙' },
    },
  ]
  await open({ controller: 'ImageAds', selectedTemplate: 'carousel-posters', list })
  const { page } = app
  await expect.poll(async () => (await page.getByLabel('广告').boundingBox())?.height).toBe(230)
  await page.getByRole('button', { name: '第二张' }).tap()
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
  const roads = [
    { qualifications_url: '{"url":"upload/site/aptitude.pdf"}', told: '下载成功' },
    { qualifications_url: 'upload/site/lost.pdf', told: '下载失败' },
    { qualifications_url: 'upload/site/aptitude.pdf', told: '下载成功' },
    { qualifications_url: '', told: '下载文件不存在，请联系管理员' },
  ]
  const downloads: string[] = []
  page.on('download', (download) => downloads.push(download.suggestedFilename()))
  for (const { qualifications_url, told } of roads) {
    await page.route('**/api/site/info', (route) =>
      route.fulfill({ json: { code: 0, data: { qualifications_url } } }),
    )
    await page.getByRole('button', { name: '下载企业资质' }).tap()
    await app.told(told)
  }
  await expect.poll(() => downloads).toEqual(['aptitude.pdf', 'aptitude.pdf'])

  // A different host may only let the browser itself load its files.
  const qualifications_url = 'https://shop.example.com/lost.pdf'
  await page.route('**/api/site/info', (route) =>
    route.fulfill({ json: { code: 0, data: { qualifications_url } } }),
  )
  await app.context.route(qualifications_url, (route) => route.fulfill({ body: 'licence' }))
  await page.getByRole('button', { name: '下载企业资质' }).tap()
  const opened = app.context.waitForEvent('page')
  await app.button('确定').tap()
  await (await opened).waitForURL(qualifications_url)
})

test('each kind of block leads where its links say', async () => {
  const { page } = app
  const imageUrl = 'upload/advert/710x200/a.jpg'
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
  )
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
  const cornerOf = async (name: string) => {
    const { x = 0, y = 0 } = (await app.button(name).boundingBox()) ?? {}
    return `${y < 370 ? 'top' : 'bottom'} ${x < 188 ? 'left' : 'right'}`
  }
  await expect.poll(() => cornerOf('浮动')).toBe('bottom right')
  expect(await cornerOf('客服')).toBe('top left')
  // The last of five text links is in the second row.
  expect((await app.button('客服热线').boundingBox())?.x).toBeLessThan(300)
  for (const name of names) {
    await app.button(name).tap()
    await page.waitForURL(({ searchParams }) => searchParams.get('keyword') === name)
    await page.goBack()
  }
  const left = await app.left()
  await app.button('客服热线').tap()
  await expect.poll(() => left).toEqual(['tel:4000000000'])
  await app.button('查看大图').tap()
  await app.button('关闭预览').tap()
  await app.button('找药品').tap()
  await page.waitForURL('**/otherpages/goods/search/search')

  // So do the adverts at the top of lists.
  await page.goto('/promotionpages/topics/list/list')
  await app.button('感冒用药').tap()
  await page.waitForURL('**/pages/goods/list/list')
})

test('blocks of notes and campaigns show those that were chosen, and lead to them', async () => {
  const { page } = app
  await open(
    { controller: 'Topic', sources: 'diy', goodsId: ['2'], style: 4, goodsTag: 'default' },
    {
      controller: 'Notes',
      sources: 'diy',
      goodsId: ['2', '3'],
      list: { title: '掌柜笔记' },
      notesLabel: true,
      readNum: true,
      uploadTime: true,
      listMore: { title: '全部笔记' },
      moreTextColor: '#222222',
    },
  )
  const dayOf = (seconds = 0) => timeText(seconds).slice(0, 10)
  const run = topics[1] && currentRun(Date.now() / 1000, topics[1].run)
  await app.reads(`推荐 三高用药备货季 ${dayOf(run?.start)}~${dayOf(run?.end)} 限时折扣`)
  const [, cold] = notes
  const facts = `${cold?.note_abstract} ${dayOf(cold?.upload_time)} 阅读 294`
  await app.reads(`掌柜笔记 全部笔记 ${cold?.note_title} 冷链 可追溯 #掌柜说#${facts}`)
  expect(await page.locator('.shop-picture--default').count()).toBe(0)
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
