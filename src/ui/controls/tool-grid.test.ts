/*
 * Mounts the tool grid in an app of its own, with reactive tools, and checks the texts of the
 * buttons before and after the counts change, and the address that a tap leads to.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp, h, nextTick, reactive } from 'vue'
import { formatAddress, relaunch, topScreen } from '@/platform/screens'
import ToolGrid, { type Tool } from './tool-grid.vue'

test('each tool leads to its own screen, and shows how much waits there unless there is nothing', async () => {
  relaunch({ path: '/pages/member/index/index', query: {} })
  const orders = '/pages/order/list/list'
  const tools = reactive<Tool[]>([
    { name: '待付款', icon: 'camera', route: orders, parameters: { status: 'waitpay' }, count: 0 },
    { name: '待收货', icon: 'camera', route: orders, parameters: { status: 'waitconfirm' }, count: 12 },
    { name: '售后', icon: 'camera', route: '/otherpages/order/activist/activist' },
  ])
  const app = createApp({ render: () => h(ToolGrid, { tools, title: '我的订单' }) })
  const page = document.createElement('div')
  app.mount(page)
  // The tap changes the screens, which live outside this app, so they are reset along with it.
  onTestFinished(() => {
    app.unmount()
    relaunch({ path: '/', query: {} })
  })
  const buttons = [...page.querySelectorAll('button')]
  const texts = () => buttons.map(({ textContent }) => textContent.replace(/\s/g, ''))
  expect(texts()).toEqual(['待付款', '12待收货', '售后'])
  // Place 0 goes from 0 to 1 and place 1 from 12 to 0, so one number appears and the other goes.
  for (const [place, count] of [1, 0].entries()) Object.assign(tools[place] ?? {}, { count })
  await nextTick()
  expect(texts()).toEqual(['1待付款', '待收货', '售后'])
  buttons[1]?.click()
  expect(formatAddress(topScreen.value)).toBe(`${orders}?status=waitconfirm`)
})
