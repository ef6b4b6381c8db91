/*
 * Opens `DiyPage` as a screen and checks what a customer sees when its layout loads, loads again,
 * fails or recovers. `openScreen` takes a table of answers by request path; several tests change
 * an entry and then start another load with `comeBack` or the pull-down handlers. Waiting for a
 * text with `shows` before the next step makes sure that the first load has finished.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { chooseStore, chosenStore } from '@/features/stores/chosenStore'
import { noStore } from '@/features/stores/contract'
import { topScreen, useScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { noLink } from '@/services/link'
import { noBottomNav } from '@/services/siteConfig'
import { openScreen } from '@tests/openScreen'
import DiyPage from './diy-page.vue'

const address = '/otherpages/diy/diy/diy?name=a'
const Page = () => h(DiyPage, { host: { name: 'a' } })
/**
 * The layout is JSON text inside the answer, so it has to be parsed apart from the answer itself.
 */
const layout = (...value: object[]) => ({ value: JSON.stringify({ global: {}, value }) })

test('what a composed screen shows stays while it loads again', async () => {
  const answers: Record<string, object> = {
    'diyview/info': layout({ controller: 'Text', list: [{ title: '春节放假' }] }),
  }
  const { page, shows, comeBack, sentTo } = openScreen(Page, address, answers)
  await shows('春节放假')
  const text = page.querySelector('.diy-text')
  // An answer that never comes keeps the second load pending while the page is looked at.
  answers['diyview/info'] = new Promise<object>(() => undefined)
  comeBack()
  await expect.poll(() => sentTo('diyview/info').length).toBe(2)
  await nextTick()
  // `toBe` compares the element itself: a block drawn anew with the same words would fail.
  expect(page.querySelector('.diy-text')).toBe(text)
})

test('a customer who comes back from choosing a store reads about that one', async () => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  onTestFinished(chosenStore.remove)
  // Any id but 2 gets the other store, also in the request made before a store is chosen.
  const { shows, comeBack } = openScreen(Page, address, {
    'diyview/info': layout({ controller: 'StoreInfo' }),
    'store/info': ({ store_id }: Record<string, string>) =>
      store_id === '2'
        ? { store_id: 2, store_name: '城北提货点' }
        : { store_id: 3, store_name: '滨江提货点' },
  })
  await shows('滨江提货点')
  chooseStore({ ...noStore, store_id: 2 })
  comeBack()
  await shows('城北提货点')
})

test.each([
  ['a tab', true, 1],
  ['any other screen', false, 0],
])('without its layout, %s has this way to the tabs: %s', async (_, tab, count) => {
  // `appState` is shared by the tests, so its list is put back afterwards.
  const before = appState.tabbarList
  onTestFinished(() => void (appState.tabbarList = before))
  appState.tabbarList = {
    ...noBottomNav,
    list: [{ text: '首页', iconPath: '', selectedIconPath: '', link: noLink }],
  }
  const Tab = {
    setup() {
      // Marks the screen as a tab before `Page` is drawn, as `setup` runs ahead of the render
      // function it returns.
      Object.assign(useScreen(), { window: { tab } })
      return Page
    },
  }
  const { page, shows } = openScreen(Tab, address, { 'diyview/info': { code: -1, message: '页面正在更新' } })
  await shows('页面正在更新')
  expect(page.querySelectorAll('[aria-label=底部导航]').length).toBe(count)
})

test('when a layout arrives after a failure, the shop’s settings are asked for again, too', async () => {
  const init = vi.spyOn(appState, 'init').mockResolvedValue()
  const answers: Record<string, object> = { 'diyview/info': { code: -1, message: '页面正在更新' } }
  const { shows, comeBack } = openScreen(Page, address, answers)
  await shows('页面正在更新')
  // The failed load alone doesn't ask for the settings; the layout that arrives after it does.
  expect(init).not.toHaveBeenCalled()
  answers['diyview/info'] = layout({ controller: 'Text', list: [{ title: '春节放假' }] })
  comeBack()
  await shows('春节放假')
  await expect.poll(() => init.mock.calls.length).toBe(1)
})

test('the background picture of a page that isn’t a tab stays behind its blocks', async () => {
  const global = { topNavbg: true, bgUrl: 'upload/a.png', bgColor: '#1f2d3d' }
  const value = [{ controller: 'Text', list: [{ title: '春节放假' }] }]
  const { page, shows } = openScreen(Page, address, {
    'diyview/info': { value: JSON.stringify({ global, value }) },
  })
  await shows('春节放假')
  const pictured = [...page.querySelectorAll<HTMLElement>('*')].filter(({ style }) =>
    style.backgroundImage.includes('a.png'),
  )
  // Exactly one element may carry the picture; a second one with it would make this list longer.
  expect(pictured.map(({ classList }) => classList[0])).toEqual(['diy-page__content'])
  // The picture may be light although the colour below it is dark.
  expect(pictured[0]?.style.getPropertyValue('--ground-text')).toBe('initial')
})

test('a pull at the top loads a page again', async () => {
  const answers = { 'diyview/info': layout({ controller: 'Text', list: [{ title: '春节放假' }] }) }
  const { shows } = openScreen(Page, address, answers)
  await shows('春节放假')
  answers['diyview/info'] = layout({ controller: 'Text', list: [{ title: '照常发货' }] })
  // Runs each pull-down handler of the top screen directly, since no gesture is made here.
  for (const refresh of topScreen.value.events.pullDownRefresh) refresh()
  await shows('照常发货')
})
