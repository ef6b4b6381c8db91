import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, memberOf, openAs, told } = app

const popup = (name: string) => app.page.getByRole('dialog', { name })

test('a customer signs in once a day, which brings points and keeps the streak', async () => {
  const { page, shop } = app
  const customer = memberOf('kangning')
  const before = shop.state.wallets.of(customer).point
  shop.state.faults.set('/api/membersignin/signin', { kind: 'refuse', message: '签到人数过多', times: 1 })
  await openAs('kangning', '/otherpages/member/signin/signin')
  await page.getByText('已连续签到 6 天').waitFor()
  await button('立即签到').tap()
  await told('签到人数过多')
  await button('立即签到').tap()
  await popup('签到成功').getByText('+25 积分').waitFor()
  await button('知道了').tap()
  await page.getByText('已连续签到 7 天').waitFor()
  await expect.poll(() => button('今日已签到').isDisabled()).toBe(true)
  expect(shop.state.wallets.of(customer).point).toBe(before + 25)

  await button('返回').tap()
  await page.waitForURL('**/pages/member/index/index')
})

test('a customer sees the invited friends, and invites more with a poster or a link', async () => {
  const { page, context, shop } = app
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openAs('kangning', '/otherpages/member/invite_friends/invite_friends')
  await page.getByText('春晖大药房').waitFor()
  shop.state.faults.set('/memberrecommend/api/memberrecommend/lists', { kind: 'rubbish', times: 1 })
  await button('查看更多').tap()
  await page.getByRole('button', { name: '点击重试' }).tap()
  await page.getByText('安和堂药店').waitFor()
  await page.getByText('没有更多数据了').waitFor()

  await button('立即邀请').tap()
  await button('生成分享海报').tap()
  await page.getByAltText('邀请海报').waitFor()
  const download = page.waitForEvent('download')
  await button('保存图片').tap()
  await download
  await told('保存成功')
  await popup('分享海报').getByRole('button', { name: '关闭' }).tap()

  await button('分享').tap()
  await told('链接已复制')
  const link = await page.evaluate(() => navigator.clipboard.readText())
  await page.evaluate(() => localStorage.removeItem('token'))
  await page.goto(link)
  await expect.poll(() => page.evaluate(() => localStorage.getItem('source_member'))).toBe('"101"')
})

test('gifts are received when they are due, and shown one after the other', async () => {
  const { page, shop } = app
  const customer = memberOf('jiren')
  const before = shop.state.wallets.of(customer).point
  shop.state.faults.set('/scenefestival/api/config/receive', {
    kind: 'refuse',
    message: '礼品已发完',
    times: 1,
  })
  await openAs('jiren', '/pages/member/index/index')
  await told('礼品已发完')
  await popup('生日贺礼').waitFor()
  // The records open above the popup, which is still there afterwards.
  await popup('生日贺礼').getByRole('button', { name: '立即查看' }).first().tap()
  await page.getByText('领取生日贺礼').waitFor()
  expect(shop.state.wallets.of(customer).point).toBe(before + 100)
  await expect.poll(() => popup('迎新采购节').count()).toBe(0)
  await page.goBack()
  await popup('生日贺礼').getByRole('button', { name: '关闭' }).tap()
  // This gift was refused at first, and received when the screen showed again.
  await popup('迎新采购节').getByRole('button', { name: '关闭' }).tap()
  await expect.poll(() => shop.state.wallets.of(customer).point).toBe(before + 160)
  await button(`${before + 160} 积分`).waitFor()
  await popup('迎新采购节').waitFor({ state: 'hidden' })
})
