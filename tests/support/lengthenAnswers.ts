import type { Page } from 'playwright-core'

/** As long as some names of businesses are. */
export const longName = '示例市康宁大药房连锁有限公司城东新区第一分店'

const names = /^((goods|sku|store|coupon|spec|topic|bl|blindbox|nick|real)_?name|manufactor|attr_factory)$/

function lengthen(field: string, value: unknown) {
  if (typeof value !== 'string') return value
  if (/price|money|balance/.test(field)) return value.replace(/^\d+(?=\.\d\d$)/, '123456')
  return names.test(field) && value ? value.padEnd(40, longName) : value
}

/** From now on, the shop's answers have the highest prices and the longest names. */
export const lengthenAnswers = (page: Page) =>
  page.route('**/api/**', async (route) => {
    const response = await route.fetch()
    const json: unknown = JSON.parse(await response.text(), lengthen)
    await route.fulfill({ response, json })
  })
