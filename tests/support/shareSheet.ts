import type { Page } from 'playwright-core'

/** Gives the phone a share sheet, until the page reloads. The title of what is shared shows at the end of the page. */
export const addShareSheet = (page: Page) =>
  page.evaluate(() => {
    const share = ({ title }: ShareData) => Promise.resolve(void document.body.append(`分享了“${title}”`))
    Object.assign(navigator, { canShare: () => true, share })
  })
