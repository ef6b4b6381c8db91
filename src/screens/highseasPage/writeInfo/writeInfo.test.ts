/*
 * Drives the visit form as a salesman would, by tapping its labels, and checks what reaches
 * addVisitInfo and when the camera or a question opens. The phone's position comes from a stubbed
 * geolocation, and replies come from the answers given to openScreen. Notices and modals are read
 * from the state that the dialogs share, so a test has to wait for one step to settle before it
 * taps again.
 */
import { h, nextTick, ref } from 'vue'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { modals, notice } from '@/platform/dialogs/dialogs'
import { openScreen } from '@tests/openScreen'
import Visit from './writeInfo.vue'

beforeEach(() => {
  // The notice is shared by the tests, so one that is left from an earlier test would be taken for
  // this one's.
  notice.shown = false
  onTestFinished(() => localStorage.clear())
})

test('only 保存 sends a visit, and each correction removes its own error', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05T12:34') })
  onTestFinished(() => void vi.useRealTimers())
  const screen = openScreen(Visit, '/highseasPage/writeInfo/writeInfo?member_id=23', {})
  const errors = () =>
    [...screen.page.querySelectorAll('.form-row__error')].map(({ textContent }) => textContent.trim())
  await screen.tap('保存')
  await expect.poll(errors).toEqual(['请选择拜访方式', '请选择拜访时间'])
  await screen.tap('电话拜访')
  expect(errors()).toEqual(['请选择拜访时间'])
  await screen.tap('拜访时间')
  // A visit that is still to come can't be recorded.
  await screen.control('2026')
  expect(screen.text()).not.toContain('2027')
  // Nothing is picked in either step, so the visit gets the time that the picker opens with, which
  // is the faked 12:34.
  await screen.tap('下一步')
  await screen.tap('确定')
  await expect.poll(errors).toEqual([])
  // This position is never found, so the search doesn't end and its button stays disabled. The
  // visit must still be saved meanwhile, and without a place.
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition: () => undefined } })
  await screen.tap('拜访地点')
  await expect.poll(async () => (await screen.control('拜访地点')).matches(':disabled')).toBe(true)
  await screen.tap('拍摄照片')
  expect(screen.sentTo('/addVisitInfo')).toEqual([])
  await screen.tap('保存')
  await expect
    .poll(() => screen.sentTo('/addVisitInfo'))
    .toMatchObject([
      { member_id: '23', visit_phone: '1', visit_door: '0', visit_time: '2026-03-05 12:34:00' },
    ])
})

test('a salesman who looks for the place again isn’t asked for another photo', async () => {
  const answers = { getAddress: { code: 0, message: '获取地址成功', data: '示例路 2 号' } }
  const screen = openScreen(Visit, '/highseasPage/writeInfo/writeInfo?member_id=23', answers)
  let latitude = 30.27
  // The latitude is read at each call, so changing the variable later moves the phone for the next
  // search.
  const getCurrentPosition = (found: (position: object) => void) =>
    found({ coords: { latitude, longitude: 120.14 } })
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
  await screen.tap('拍摄照片')
  // The stubbed navigator has no userActivation, so the camera can't be opened straight after the
  // search, and the question comes first.
  const question = await vi.waitUntil(() => modals.at(-1))
  question.answer(true)
  const camera = () => document.querySelector('input[type=file]')
  await expect.poll(() => camera()?.getAttribute('capture')).toBe('environment')
  await screen.shows('示例路 2 号 重新获取')
  camera()?.dispatchEvent(new Event('cancel'))
  await expect.poll(camera).toBeNull()
  await expect.poll(() => notice.shown && notice.mask).toBe(false)

  latitude = 30.26
  answers.getAddress.data = '示例路 9 号'
  await expect.poll(async () => (await screen.control('拜访地点')).matches(':disabled')).toBe(false)
  await screen.tap('拜访地点')
  await screen.shows('示例路 9 号 重新获取')
  // The address appears before the action has ended, and a camera or a question would only open
  // after it. Looking before the button is enabled again would prove nothing.
  await expect.poll(async () => (await screen.control('拜访地点')).matches(':disabled')).toBe(false)
  expect([camera(), modals.length]).toEqual([null, 0])
  expect(screen.sentTo('getAddress')).toMatchObject([{ lat: '30.27' }, { lat: '30.26' }])
})

test('a customer can be phoned and visited, and each way can be taken back', async () => {
  const { tap, sentTo } = openScreen(Visit, '/highseasPage/writeInfo/writeInfo?member_id=23', {
    addVisitInfo: { code: -1, message: '拜访已关闭' },
  })
  await tap('拜访时间')
  await tap('下一步')
  await tap('确定')
  // Joins the two flags, phone first: '01' is a visit at the door only, '11' is both ways.
  const sent = () =>
    sentTo('addVisitInfo').map(({ visit_phone, visit_door }) => `${visit_phone}${visit_door}`)
  const all: string[] = []
  // A tap switches its way on or off, and the others stay: door on gives 01, phone on gives 11,
  // door off again gives 10.
  for (const [way, ways] of [
    ['上门拜访', '01'],
    ['电话拜访', '11'],
    ['上门拜访', '10'],
  ] as const) {
    await tap(way)
    await expect.poll(() => notice.shown).toBe(false)
    await tap('保存')
    await expect.poll(sent).toEqual([...all, ways])
    all.push(ways)
    await expect.poll(() => notice.title).toBe('拜访已关闭')
    // The next round waits for the notice to be gone before it saves.
    notice.shown = false
  }
})

test('after a reload, a visit is still as the salesman has entered it', async () => {
  const isOpen = ref(true)
  const setup = () => () => isOpen.value && h(Visit)
  const address = '/highseasPage/writeInfo/writeInfo?member_id=23'
  const { tap, shows, sentTo } = openScreen({ setup }, address, {
    getAddress: { code: 0, message: '获取地址成功', data: '示例路 2 号' },
  })
  const getCurrentPosition = (found: (position: object) => void) =>
    found({ coords: { latitude: 30.27, longitude: 120.14 } })
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
  await tap('拜访地点')
  await shows('示例路 2 号 重新获取')
  for (const name of ['上门拜访', '拜访时间', '下一步', '确定']) await tap(name)
  // Copied while the screen is still open, so that whatever closing it removes can be put back, as
  // if the page had been reloaded instead.
  const kept = { ...localStorage }
  isOpen.value = false
  await nextTick()
  // Only a user who leaves gives up the visit.
  Object.assign(localStorage, kept)
  isOpen.value = true
  await shows('示例路 2 号 重新获取')
  await tap('保存')
  await expect
    .poll(() => sentTo('addVisitInfo'))
    .toMatchObject([{ visit_phone: '0', visit_door: '1', lat_lon: '30.27,120.14', address: '示例路 2 号' }])
})

test('a salesman whose photo had to wait for the phone’s place is asked to take it once that is known', async () => {
  const { tap, shows, control } = openScreen(Visit, '/highseasPage/writeInfo/writeInfo?member_id=23', {
    getAddress: { code: 0, message: '获取地址成功', data: '示例路 2 号' },
  })
  let hasSignal = false
  // Code 2 is what browsers report when the position is unavailable, as opposed to refused. The
  // wish for a photo outlasts this failure.
  const getCurrentPosition = (found: (position: object) => void, fail: (error: object) => void) =>
    hasSignal ? found({ coords: { latitude: 30.27, longitude: 120.14 } }) : fail({ code: 2 })
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } })
  await tap('拍摄照片')
  await expect.poll(() => notice.shown && notice.title).toBe('获取位置失败')
  await expect.poll(async () => (await control('拜访地点')).matches(':disabled')).toBe(false)
  hasSignal = true
  // This tap only asks for the place, yet the question about the photo follows, because the
  // earlier tap on the camera button is still remembered.
  await tap('拜访地点')
  await shows('示例路 2 号 重新获取')
  const question = await vi.waitUntil(() => modals.at(-1))
  expect(question.content).toBe('已获取定位，请拍摄照片')
  question.answer(false)
})
