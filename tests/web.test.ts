/*
 * Opens outside pages inside the app and checks what they may do there, how they are named to the
 * user, and how the user gets out of them again. Route handlers on the browser context answer for
 * the outside hosts, so they have to be registered before the step that first asks such a host.
 * The outside page sits two frames deep, which is why the tests reach it through two frameLocator
 * calls. The tests take the page, the context and the shop's state from the one app of useApp.
 */
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

test('an outside page can’t cover the name of its host, or move on to where the login is stored', async () => {
  const { page, context } = app
  await page.goto('/otherpages/web/web')
  // Resolved against the page just opened, so it has the app's own origin. Browsers keep
  // localStorage per origin, so a document from there could read what the app has stored.
  const ownPage = new URL('/stolen.html', page.url()).href
  let reached = false
  await context.route(ownPage, (route) => {
    reached = true
    return route.fulfill({ body: '' })
  })
  await context.route('http://shop.test/**', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<button onclick="location = '${ownPage}'">Go</button>`,
    }),
  )

  // The address isn't encoded, so "&c=2" reads as a second parameter of the app's own address. The
  // link below must still lead to the whole of it, c=2 included.
  await page.goto('/otherpages/web/web?src=http://shop.test/a?b=1&c=2')
  await page.getByRole('heading', { name: 'shop.test' }).waitFor()
  const opened = context.waitForEvent('page')
  await page.getByRole('link', { name: '无法显示？在浏览器中打开' }).tap()
  await (await opened).waitForURL('http://shop.test/a?b=1&c=2')
  await (await opened).close()
  const go = page.frameLocator('iframe').frameLocator('iframe').getByRole('button')
  // Filling the screen would hide the heading that names the host.
  expect(await go.evaluate(() => document.fullscreenEnabled)).toBe(false)
  await go.tap()
  // The last frame is the innermost one. Chrome shows this address in a frame whose navigation it
  // has blocked.
  await expect.poll(() => page.frames().at(-1)?.url()).toBe('chrome-error://chromewebdata/')
  expect(reached).toBe(false)
})

test('the title of an outside page shows the end of a long host name, which says whose page it is', async () => {
  const { page, context } = app
  const owner = 'shop.test'
  // Eight times nine characters come first, so the owner starts at offset 72, where the range
  // below begins.
  const host = `${'bank.com-'.repeat(8)}${owner}`
  await context.route(`http://${host}/**`, (route) => route.fulfill({ body: '' }))
  await page.goto(`/otherpages/web/web?src=http://${host}/`)
  const title = page.getByRole('heading', { name: host })
  const showsOwner = () =>
    title.evaluate((heading, start) => {
      const [text] = heading.querySelector('bdi')?.childNodes ?? []
      const range = new Range()
      range.selectNodeContents(text ?? heading)
      range.setStart(text ?? heading, start)
      const [end, whole] = [range.getBoundingClientRect(), heading.getBoundingClientRect()]
      // The right edge may be one pixel off, as widths can be fractions of a pixel.
      return end.left >= whole.left && end.right <= whole.right + 1
    }, host.indexOf(owner))
  await expect.poll(showsOwner).toBe(true)
})

test('an outside page works as in a browser: it asks and remembers its user, saves files, opens other pages and sends forms', async () => {
  const { page, context } = app
  await context.route('http://shop.test/**', (route) =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: `<button onclick="localStorage.user = confirm('同意吗？')">登录</button>
        <a href="/a.txt" download>下载</a><a href="/help" target="_blank">帮助</a>
        <form action="/sent"><button>提交</button></form><script>document.write(localStorage.user ?? '')</script>`,
    }),
  )
  // Without a listener, Playwright dismisses dialogs, and confirm would give false.
  page.on('dialog', (question) => void question.accept())
  await page.goto('/otherpages/web/web?src=http://shop.test/')
  const outside = page.frameLocator('iframe').frameLocator('iframe')
  await outside.getByRole('button', { name: '登录' }).tap()
  const saved = page.waitForEvent('download')
  await outside.getByRole('link', { name: '下载' }).tap()
  await saved
  const opened = context.waitForEvent('page')
  await outside.getByRole('link', { name: '帮助' }).tap()
  await (await opened).waitForURL('http://shop.test/help')
  await outside.getByRole('button', { name: '提交' }).tap()
  await expect.poll(() => page.frames().at(-1)?.url()).toBe('http://shop.test/sent?')
  // The same handler answers /sent, whose script writes what localStorage holds. So "true" shows
  // that the answer to the question has outlived the change of page.
  await outside.getByText('true').waitFor()
})

test('a link to the app itself opens its screen instead of a frame', async () => {
  const { page } = app
  await page.goto('/otherpages/notice/list/list')
  const link = encodeURIComponent(page.url())
  // Encoded twice in all: parsing the query takes off one layer, and the screen still gets an
  // encoded address.
  await page.goto(`/otherpages/webview/webview?link=${encodeURIComponent(link)}`)
  await page.waitForURL('**/otherpages/notice/list/list')
})

test('the video of a live course can fill the screen', async () => {
  await app.openAs('kangning', '/otherpages/webview/webview?course_id=1')
  const video = app.page.frameLocator('iframe').frameLocator('iframe').getByText('直播间')
  expect(await video.evaluate(() => document.fullscreenEnabled)).toBe(true)
})

test('one press of the back key leaves the first screen, even after links were followed in an outside page', async () => {
  const { page, context, shop } = app
  await context.route('http://shop.test/*', (route) => {
    // The page /0 links to /1, that one to /2, and so on, so each tap adds a step to the history.
    const next = Number(new URL(route.request().url()).pathname.slice(1)) + 1
    return route.fulfill({ contentType: 'text/html', body: `<a href="/${next}">${next}</a>` })
  })
  const advert = {
    imageUrl: 'upload/advert/560x700/a.jpg',
    link: { wap_url: 'http://shop.test/0' },
    count: '1',
  }
  shop.state.layouts.set('DIYVIEW_INDEX', { global: { popWindow: advert } })
  // Gives the history an entry before the app, where the last step back can land.
  await page.goto('/_shop')
  await page.goto('/')
  await page.getByRole('button', { name: '查看活动' }).tap()
  const outside = page.frameLocator('iframe').frameLocator('iframe')
  // So many that the way back would take too long if each of them cost two seconds, as steps without an event do.
  for (const next of ['1', '2', '3', '4', '5', '6']) await outside.getByRole('link', { name: next }).tap()
  await outside.getByRole('link', { name: '7' }).waitFor()

  await app.button('返回').first().tap()
  await app.button('关闭').tap()
  await expect.poll(() => page.evaluate(() => history.state.screens.length)).toBe(1)
  await page.goBack()
  expect(page.url()).toContain('/_shop')
})
