/*
 * Drives the address book and the address editor in a browser page, then checks what the user
 * reads against what the shop's state holds. The helpers from useApp do the tapping and reading,
 * and sentTo collects the fields of requests from the moment it is called. Refusals are put into
 * shop.state.faults before the tap that meets them, with times set to 1 so that the next attempt
 * goes through. The state is read without waiting, so a visible sign of success has to be awaited
 * first.
 */
import { expect, test } from 'vitest'
import { useApp } from './support/app.ts'

const app = useApp()
const { button, field, openAs, memberOf, told } = app
const book = '/otherpages/member/address/address'
const editor = '/otherpages/member/address_edit/address_edit'
const checkout = '/copyPage/order/payment/payment'

/**
 * Compares the pathname alone, so a query such as ?type=2 makes no difference.
 */
const arrived = (path: string) => app.page.waitForURL((url) => url.pathname === path)
const card = (name: string) => app.page.getByRole('article', { name, exact: true })
/**
 * Type 2 is the separate list for local delivery.
 */
const addresses = (username: string, type = 1) =>
  app.shop.state.addresses.of(memberOf(username).member_id, type)

test('a customer adds the first address of each kind, and a refused one can be sent again', async () => {
  const { page, shop } = app
  const sent = app.sentTo('/api/memberaddress/add')
  await openAs('xinyuan', book)
  await page.getByText('暂无可用地址').waitFor()
  await button('新增地址').tap()
  await page.getByRole('heading', { name: '新增收货地址' }).waitFor()
  // A landline number isn't accepted here. Both messages must come from the one tap, so the form
  // may not stop at the first mistake.
  await field('联系电话').fill('0571-8888 8888')
  await button('保存').tap()
  await page.getByText('请输入姓名').waitFor()
  await page.getByText('请输入正确的手机号').waitFor()

  // Ten characters three times plus two make 32, just over the limit of 30.
  await field('姓名').fill('欣源医药连锁有限公司'.repeat(3) + '王欣')
  await page.getByText('请输入姓名').waitFor({ state: 'detached' })
  // The spaces are dropped on the way: the shop ends up with 13800000102.
  await field('联系电话').fill('138 0000 0102')
  await field('详细地址').fill('示例路 2 号')
  // Coming back from a different app leaves the form as it is.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await button('请选择省市区县').tap()
  // Confirming without a choice takes the region the picker opens with, 北京市-北京市-东城区.
  await button('确定').tap()
  await button('保存').tap()
  await page.getByText('姓名长度不能大于30位').waitFor()
  await field('姓名').fill(' 王欣 ')
  shop.state.faults.set('/api/memberaddress/add', { kind: 'refuse', message: '地址已达上限', times: 1 })
  await button('保存').tap()
  await page.getByText('地址已达上限').waitFor()
  // A second tap doesn't save it twice.
  await button('保存').dblclick()
  await card('王欣').getByText('北京市-北京市-东城区示例路 2 号').waitFor()
  await expect.poll(() => button('新增地址').count()).toBe(0)
  // toMatchObject also compares the length of an array, so a second copy from the double tap would
  // fail here. The first address becomes the default one unasked.
  expect(addresses('xinyuan')).toMatchObject([{ name: '王欣', mobile: '13800000102', is_default: 1 }])

  expect(sent.at(-1)).toMatchObject({
    name: '王欣',
    is_default: '1',
    type: '1',
    province_id: '110000',
    city_id: '110100',
    district_id: '110101',
    full_address: '北京市-北京市-东城区',
    community_id: '0',
  })

  // Those for local delivery are in a list of their own.
  await page.goto(`${book}?type=2`)
  await button('新增地址').tap()
  await field('姓名').fill('王新')
  await field('联系电话').fill('13800000102')
  await field('电话').fill('0571-88888888')
  await field('详细地址').fill('示例路 3 号')
  await button('请选择省市区县').tap()
  await button('确定').tap()
  await button('保存').tap()
  await card('王新').getByText('13800000102').waitFor()
  await expect.poll(() => card('王欣').count()).toBe(0)
  expect(addresses('xinyuan', 2)).toMatchObject([{ name: '王新', telephone: '0571-88888888' }])
})

test('a customer changes, chooses and deletes addresses', async () => {
  const { page, shop } = app
  // Copies keep the old values for the last comparison, even if the shop changes its objects in
  // place.
  const before = addresses('kangning').map((address) => ({ ...address }))
  // The phone still has the route of a checkout that isn't open any more.
  const back = JSON.stringify(checkout)
  // An init script runs before the page's own scripts, so it has to be registered before openAs
  // loads the app.
  await page.addInitScript((text) => localStorage.setItem('addressBack', text), back)
  await openAs('kangning', book)
  // The default address can't be deleted. 周康宁 gets the button once 周大宁 has taken over as default.
  await expect.poll(() => card('周康宁').getByRole('button', { name: '删除' }).count()).toBe(0)
  await app.reads(
    '周小宁 13800000101 西藏自治区-日喀则市-江孜县示例大道 3 号仓库 默认地址 编辑 删除',
    card('周小宁'),
  )
  await card('周小宁').getByRole('button', { name: '编辑' }).tap()
  await page.getByRole('heading', { name: '编辑收货地址' }).waitFor()
  await field('姓名').fill('周大宁')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // The choice begins with the present region.
  await button('西藏自治区-日喀则市-江孜县').tap()
  await button('确定').tap()
  await field('联系电话').fill('0571-88888888')
  await button('保存').tap()
  await page.getByText('请输入正确的手机号').waitFor()
  // The old number goes back in, so that in the end the name and the default flag are the
  // differences from before[1].
  await field('联系电话').fill(before[1]?.mobile ?? '')
  await button('保存').tap()
  await card('周大宁').getByRole('button', { name: '默认地址', pressed: false }).tap()
  await told('修改默认地址成功')
  await card('周大宁').getByRole('button', { name: '默认地址', pressed: true }).waitFor()
  // A default address that is changed stays the default one.
  const changed = app.sentTo('/api/memberaddress/edit')
  await card('周大宁').getByRole('button', { name: '编辑' }).tap()
  await button('保存').tap()
  await arrived(book)
  expect(changed).toMatchObject([{ name: '周大宁', is_default: '1' }])
  // The refusal has no message, so the app shows its own 删除失败. The card must survive that for the
  // second round.
  shop.state.faults.set('/api/memberaddress/delete', { kind: 'refuse', times: 1 })
  for (const outcome of ['删除失败', '删除成功']) {
    await card('周康宁').getByRole('button', { name: '删除' }).tap()
    await button('确定').tap()
    await told(outcome)
  }
  await card('周康宁').waitFor({ state: 'detached' })
  expect(addresses('kangning')).toEqual([{ ...before[1], name: '周大宁', is_default: 1 }])
  expect(new URL(page.url()).pathname).toBe(book)
})

test('a checkout gets its address even if the customer has to log in first', async () => {
  const { page, shop, logIn } = app
  for (const local of addresses('kangning', 2)) {
    // A copy under a different name gives the customer a second local address that isn't the
    // default yet.
    shop.state.addresses.add(local.member_id, { ...local, name: '周小宁', is_default: 0 })
  }
  await page.goto(`${book}?back=${encodeURIComponent(checkout)}&local=1&type=2`)
  await button('暂不登录').tap()
  await button('登录').tap()
  await button('立即登录').tap()
  await logIn('kangning')
  await arrived(book)
  // A choice that the shop refuses doesn't lead back.
  const refusal = { kind: 'refuse', message: '超出配送范围', times: 1 } as const
  shop.state.faults.set('/api/memberaddress/setdefault', refusal)
  await card('周小宁').getByRole('button', { name: '默认地址' }).tap()
  await told('超出配送范围')
  await card('周小宁').getByRole('button', { name: '编辑' }).tap()
  await field('姓名').fill('周一宁')
  // The customer has moved.
  await page.getByRole('button', { name: /^浙江省-/ }).tap()
  await button('宁波市').tap()
  // The districts depend on the city, so the new ones must be there before the choice is
  // confirmed.
  await button('海曙区').waitFor()
  await button('确定').tap()
  await button('浙江省-宁波市-海曙区').waitFor()
  await button('保存').tap()
  // Saving the edited address also chooses it: it becomes the default and leads back to the
  // checkout, which the refused tap didn't do.
  await arrived(checkout)
  const moved = { full_address: '浙江省-宁波市-海曙区', city_id: 330200, district_id: 330203 }
  expect(addresses('kangning', 2)).toMatchObject([
    { is_default: 0 },
    { name: '周一宁', is_default: 1, ...moved },
  ])
})

test('a place from a map becomes a local address, even for an agent, who serves no customers', async () => {
  const { page } = app
  // The latitude comes first in latng. The coordinates give the region, and the name becomes the
  // detailed address.
  await openAs('quanguo', `${editor}?name=${encodeURIComponent('示例大厦')}&latng=30.25,120.13`)
  await page.getByText('浙江省-杭州市-西湖区').waitFor()
  await expect.poll(() => field('详细地址').inputValue()).toBe('示例大厦')
  await field('姓名').fill('陈全')
  await field('联系电话').fill('13800000016')
  await button('保存').tap()
  await told('添加成功')
  expect(addresses('quanguo', 2)).toMatchObject([
    { address: '示例大厦', district_id: 330106, latitude: 30.25, longitude: 120.13 },
  ])
})
