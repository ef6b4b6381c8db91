/*
 * Opens the customer centre with stubbed answers and checks the card offer, the header, the
 * entries for a role, and gifts. The show helper supplies a plain customer, and a test overrides
 * the answers it is about. Answers can be values, functions that change the data when asked, or
 * promises that the test resolves later. Some cases clear localStorage first, because the screen
 * shows what it remembers before the shop has answered.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { topScreen } from '@/platform/screens'
import { wait } from '@/platform/wait'
import { appState } from '@/services/appState'
import { openPopup } from '@/ui/popups/openPopup'
import TextSheet from '@/ui/popups/text-sheet.vue'
import { openPopups } from '@tests/openPopups'
import { openScreen } from '@tests/openScreen'
import CustomerCentre from './CustomerCentre.vue'

/**
 * The test's answers are spread last, so they win over the defaults. An overridden member/info
 * replaces the whole record and must repeat the name and staff_type.
 */
function show(answers: Parameters<typeof openScreen>[2]) {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  return openScreen(CustomerCentre, '/pages/member/index/index', {
    'member/info': { member_id: 7, nickname: '康宁大药房', staff_type: 0 },
    'diyview/memberindex': {},
    ...answers,
  })
}

test.each([
  ['without a card', { member_level_type: 0 }, '铂金采购卡', '开通铂金采购卡，立省更多'],
  ['with a card', { member_level_type: 1 }, '铂金采购卡', undefined],
  ['whose shop has no cards', { member_level_type: 0 }, '', undefined],
])('a customer %s is offered what fits', async (_, member, level_name, text) => {
  // A card remembered from an earlier test would be offered here although this one expects a
  // different text or none.
  localStorage.removeItem('firstCard')
  const { page, shows } = show({
    'member/info': { member_id: 7, nickname: '康宁大药房', staff_type: 0, ...member },
    'membercard/firstcard': { level_name },
    'order/num': { waitpay: 3 },
  })
  // Once the number of orders shows, the screen has loaded, so a missing offer isn't just a late
  // one.
  await shows('3待付款')
  await expect.poll(() => page.querySelector('.centre-offer__text')?.textContent).toBe(text)
  page.querySelector<HTMLElement>('.centre-offer')?.click()
  // The shop of cards begins with the one that was offered.
  expect(topScreen.value.query).toEqual(text ? { level_name } : {})
})

// In the custom style, the dark header colour is taken over for the buttons and the light one
// falls back to the primary colour. The default style ignores bgColor and keeps its own picture.
test.each([
  ['custom', '#1a3c6e', '#1a3c6e'],
  ['custom', '#ffe9d2', 'var(--color-primary)'],
  ['default', '#1a3c6e', 'var(--color-primary)'],
])('below a header of the style "%s" in %s, buttons are %s', async (topStyle, bgColor, colour) => {
  const { page } = show({ 'diyview/memberindex': { topStyle, bgColor, bgImg: 'upload/a.png' } })
  const header = () => page.querySelector<HTMLElement>('.member-header')?.style
  await expect
    .poll(() => header()?.backgroundImage)
    .toContain(topStyle === 'default' ? 'member_bg.png' : 'a.png')
  expect(header()?.backgroundColor !== '').toBe(topStyle === 'custom')
  const centre = page.querySelector<HTMLElement>('.customer-centre')
  expect(centre?.style.getPropertyValue('--header-colour')).toBe(colour)
})

// The staff_type decides the role: 0 has money and personal details, 1 has a tab for the customers
// served, and 2 has no tabs. The order entries are there for the three of them.
test.each([
  ['a customer', 0, true, '个人信息'],
  ['a salesman', 1, false, '代客信息'],
  ['an agent', 2, false, undefined],
])('%s sees what belongs to that role', async (_, staff_type, hasMoney, tab) => {
  const { page, shows } = show({ 'member/info': { member_id: 7, nickname: '林晓', staff_type } })
  await shows('林晓')
  await expect.poll(() => page.querySelector('[role=tab]')?.textContent.trim()).toBe(tab)
  expect(page.querySelector('.asset-strip') !== null).toBe(hasMoney)
  expect(page.querySelector('.order-entries')).not.toBeNull()
})

test('a customer who has received a gift sees it in the account at once', async () => {
  const customer = { member_id: 7, nickname: '康宁大药房', staff_type: 0, point: 20 }
  const coupons = { code: 0, data: 3 }
  const { shows } = show({
    'member/info': customer,
    'coupon/num': coupons,
    'birthdaygift/api/Config/Config': { flag: 1, id: 5, point: '100' },
    'birthdaygift/api/Config/receive': () => {
      customer.point = 120
      coupons.data = 4
      return { code: 0 }
    },
  })
  await shows('120 积分 4 优惠券')
  await shows('生日贺礼 100积分')
})

test('a customer finds the document of the first sale in a tab of its own', async () => {
  const data = { member_id: 7, nickname: '康宁大药房', staff_type: 0 }
  const qualifications_url = { url: 'upload/101.pdf', modify_time: '2026-11-18 09:30:00' }
  // The document stands beside data and not within it, so the whole answer is given here,
  // including its code.
  const { tap, shows } = show({ 'member/info': { code: 0, data, qualifications_url } })
  await tap('首营资料')
  await shows('最后更新时间 2026-11-18 09:30:00')
})

test('two gifts are both received, and shown one after the other', async () => {
  // What the phone knows of an earlier test's member would be greeted.
  localStorage.removeItem('userInfo')
  const festival = { flag: 1, festival_id: 9, activity_name: '迎新采购节', award_list: { point: '5' } }
  const { page, tap, text, sentTo } = show({
    'birthdaygift/api/Config/Config': { flag: 1, id: 5, point: '100' },
    'birthdaygift/api/Config/receive': { code: 0 },
    'scenefestival/api/config/config': [festival],
    'scenefestival/api/config/receive': { code: 0 },
  })
  // A popup that waits may already be in the page, hidden by its style, so just the visible ones
  // are counted.
  const open = () =>
    [...page.querySelectorAll<HTMLElement>('[role=dialog]')]
      .filter(({ style }) => style.display !== 'none')
      .map(({ ariaLabel }) => ariaLabel)
  await expect.poll(() => open().length).toBe(1)
  const [first] = open()
  await tap('关闭')
  // Which gift comes first isn't fixed. The one seen before closing and the one seen after it are
  // sorted together, so either order passes.
  await expect.poll(() => [first, ...open()].sort()).toEqual(['生日贺礼', '迎新采购节'].sort())
  expect(text()).toContain('迎新采购节Dear康宁大药房')
  // The two addresses differ in the capital C: this one receives the birthday gift, and the next
  // one the gift of the festival.
  expect(sentTo('Config/receive')).toMatchObject([{ id: '5' }])
  expect(sentTo('config/receive')).toMatchObject([{ festival_id: '9' }])
})

test('a gift doesn’t cover what the customer is just reading', async () => {
  let arrive = (_gift: object) => {}
  const { page, sentTo } = show({
    'birthdaygift/api/Config/Config': new Promise((resolve) => (arrive = resolve)),
    'birthdaygift/api/Config/receive': { code: 0 },
  })
  void openPopup(TextSheet, { label: '说明', text: '全场包邮' })
  const sheet = await vi.waitUntil(() => openPopups()[0])
  arrive({ flag: 1, id: 5, point: '100' })
  const gift = () => page.querySelector<HTMLElement>('[role=dialog][aria-label=生日贺礼]')
  const isShown = () => Boolean(gift()) && gift()?.style.display !== 'none'
  // The request to receive shows that the gift has arrived. The short wait then gives it time to
  // appear, without which the next check would pass too early.
  await expect.poll(() => sentTo('Config/receive').length).toBe(1)
  await wait(20)
  expect(isShown()).toBe(false)
  // Closing the sheet is what lets the waiting gift appear; nothing else changes in between.
  sheet.close()
  await expect.poll(isShown).toBe(true)
})

test('the card that was offered last time shows at once, until the shop offers a different one', async () => {
  onTestFinished(() => localStorage.removeItem('firstCard'))
  localStorage.setItem('firstCard', JSON.stringify({ level_name: '白银采购卡' }))
  // The shop's answer is held back, so the first offer can come only from localStorage.
  let arrive = (_card: object) => {}
  const { shows } = show({
    'member/info': { member_id: 7, nickname: '康宁大药房', staff_type: 0, member_level_type: 0 },
    'membercard/firstcard': new Promise((resolve) => (arrive = resolve)),
  })
  await shows('开通白银采购卡')
  arrive({ level_name: '铂金采购卡' })
  await shows('开通铂金采购卡')
})

test('a customer who has looked at one reward of a gift comes back to the others', async () => {
  localStorage.removeItem('userInfo')
  const gift = { flag: 1, id: 5, point: '100', coupon_list: [{ type: 'reward', money: '20.00' }] }
  const { page, tap, comeBack, sentTo } = show({
    'birthdaygift/api/Config/Config': gift,
    'birthdaygift/api/Config/receive': () => {
      // Once received, the gift is no longer offered, so a new question on the way back finds
      // none. The popup has to survive that answer.
      gift.flag = 0
      return { code: 0 }
    },
  })
  await tap('立即查看')
  await expect.poll(() => topScreen.value.path).toBe('/otherpages/member/point_detail/point_detail')
  const asked = () => sentTo('Config/Config').length
  const before = asked()
  comeBack()
  // A further request proves that the return made the screen ask again, and the wait lets its
  // answer take effect before the popup is checked.
  await expect.poll(asked).toBeGreaterThan(before)
  await wait(20)
  const popup = page.querySelector<HTMLElement>('[role=dialog][aria-label=生日贺礼]')
  // An empty display means visible. If the popup were gone, this would be undefined and fail.
  expect(popup?.style.display).toBe('')
  expect(popup?.textContent).toContain('20元优惠券')
})
