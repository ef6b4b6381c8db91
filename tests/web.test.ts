import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()

test('an outside page is shown with its host, and can’t move on to where the login is stored', async () => {
  const { page, context } = app
  await page.goto('/otherpages/web/web')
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

  await page.goto('/otherpages/web/web?src=http://shop.test/a?b=1&c=2')
  await page.getByRole('heading', { name: 'shop.test' }).waitFor()
  await page.frameLocator('iframe').frameLocator('iframe').getByRole('button').tap()
  await expect.poll(() => page.frames().at(-1)?.url()).toBe('chrome-error://chromewebdata/')
  expect(reached).toBe(false)
})
