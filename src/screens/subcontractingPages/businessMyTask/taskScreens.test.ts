/*
 * Opens the screens about a salesman's tasks and checks the facts they show, the requests they
 * send and where a tap leads. The table covers the plain lists. The longer tests follow a change
 * of month, with a reply held back or refused, the choice of a task type, and the way from tapped
 * goods to their orders. Replies are swapped in `answers` while a screen is open, and the requests
 * are compared as whole lists, so one too many fails as well.
 */
import type { Component } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { openScreen } from '@tests/openScreen'
import { linSalesmanInfo } from '@/features/staff/staffState'
import { topScreen } from '@/platform/screens'
import Tasks from './businessMyTask.vue'
import ItemTasks from './itemTask.vue'
import CustomerTask from './monthlyCustomerTask.vue'
import Sales from './monthlySales.vue'
import AllTasks from './q_businessMyTask.vue'
import ItemTask from './singleItemTask.vue'
import Task from './q_businessMyTaskDetails.vue'

const folder = '/subcontractingPages/businessMyTask'
/**
 * The two differ on purpose: the first has a label and an image but no `attr`, the second has a
 * factory and a blank validity, which must show as “-” like a missing one.
 */
const goods = [
  { goods_id: 7, goods_name: '板蓝根颗粒', goods_label: '处方药', goods_image: 'upload/a.jpg' },
  { goods_id: 8, goods_name: '蓝芩口服液', attr: { attr_factory: '示例药业', attr_validity: ' ' } },
]
const [first, second] = goods

// Each case has a title, the screen, its address within `folder`, the answers by path, and texts
// that must appear. A text runs across neighbouring rows, so it also checks their order.
test.each<[string, Component, string, Record<string, object>, string[]]>([
  [
    'the goods of a task',
    ItemTasks,
    'itemTask',
    {
      salesmanTaskGoodsList: {
        data: [
          { ...first, task_id: 4, name: '推广', fulfil_num: '5', value: '20' },
          { ...second, task_id: 4, name: '推广', fulfil_num: '20', value: '20' },
        ],
      },
    },
    ['推广 5/20 板蓝根颗粒 处方药 推广 20/20 蓝芩口服液'],
  ],
  [
    'the customers won',
    CustomerTask,
    'monthlyCustomerTask',
    {
      salesmanCustomer: {
        data: [
          { username: 'jiren', member_level: 2, member_level_name: '金牌', member_label_name: '诊所' },
          { username: 'kangning', member_level: 1, member_level_name: '普通', reg_time: '2026-03-01' },
        ],
      },
    },
    ['jiren VIP2 客户类型 诊所 注册时间 kangning 客户类型 注册时间 2026-03-01'],
  ],
  [
    'the lines of an order',
    Sales,
    'monthlySales',
    {
      salesmanTaskOrder: {
        data: [
          {
            order_no: 'D1',
            num: 5,
            real_goods_money: '17.30',
            salesmanOrder: [
              { ...first, price: '2.50', num: 2, real_goods_money: '5.00' },
              { ...second, price: '4.10', num: 3, real_goods_money: '12.30' },
            ],
          },
        ],
      },
    },
    [
      '板蓝根颗粒 处方药 厂家：规格：效期：- 单价：￥2.50 x2 支付金额 ￥5.00',
      '蓝芩口服液 厂家：示例药业 规格：效期：- 单价：￥4.10 x3 支付金额 ￥12.30 总数量 5 商品总价 ¥17.30',
    ],
  ],
  [
    'the salesmen with a task',
    Task,
    'q_businessMyTaskDetails?task_id=4',
    {
      getSalesmanTaskDetail: {
        updated_at: '2026-03-31',
        reward_amount: '50.50',
        // The shop also sends these fields for tasks that aren't about goods.
        goods: { goods_name: '', goods_image: '' },
        salesman: [
          { salesman_name: '林晓', value: 20, fulfil_num: 5 },
          { salesman_name: '陈新', value: '10', fulfil_num: 0 },
        ],
      },
    },
    ['任务期限：2026-03 创建', '完成奖励：¥50.50 业务员 林晓 任务量：20 完成量：5 陈新 任务量：10 完成量：0'],
  ],
])('%s each have their own facts', async (_, view, address, answers, texts) => {
  const screen = openScreen(view, `${folder}/${address}`, answers)
  for (const text of texts) await screen.shows(text)
})

// While the new month loads, the tiles of the old one are still visible. Opening one then would
// join an old task with the new month.
test('the tasks of another month can’t be opened before they are shown, and open with that month', async () => {
  // Only `Date` is faked, to fix the current month at 2026年03月. Timers stay real, because polling
  // needs them.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-31T12:00') })
  // Registered at once, so that the real clock returns even if the test fails halfway.
  onTestFinished(() => void vi.useRealTimers())
  const sales = (fulfil_num: string) => ({
    month_sales: { task_id: 1, type_name: '月销售总额任务', fulfil_num, value: '900' },
  })
  // The wide type lets a promise take the place of a plain reply further down.
  const answers: Record<string, object> = {
    'Salesman/info': { salesman_id: 15, salesman_name: '林晓' },
    salesmanCentre: sales('30'),
  }
  const screen = openScreen(Tasks, `${folder}/businessMyTask`, answers)
  await screen.shows('月销售总额任务 ¥30/¥900')
  // The function given to `new Promise` runs at once, so `answer` holds the real resolver before
  // the month is changed. The empty function is only there so that the variable has a value from
  // the start.
  let answer: (data: object) => void = () => undefined
  answers.salesmanCentre = new Promise<object>((resolve) => (answer = resolve))
  await screen.tap('2026年03月')
  await screen.tap('2025')
  await screen.tap('确定')
  await screen.shows('2025年03月')
  // The month already reads 2025年03月, but the reply is still held back: the old tile remains and
  // must be disabled.
  const old = await screen.control('月销售总额任务 ¥30/¥900')
  expect(old.matches(':disabled')).toBe(true)
  // Lets the held reply go. The amount is 7 in place of 30, so the next tap can't find the old
  // tile by mistake.
  answer(sales('7'))
  await screen.tap('月销售总额任务 ¥7/¥900')
  await expect
    .poll(() => topScreen.value)
    .toMatchObject({
      path: `${folder}/monthlySales`,
      query: { task_id: '1', time: '2025-03' },
    })
  // The next screen also needs to know whose tasks to show, and that goes through storage, not
  // through the address.
  expect(linSalesmanInfo.get()).toMatchObject({ salesman_id: 15 })
  // The tasks for single goods have an entry of their own. It must pass on the chosen month as
  // well.
  await screen.tap('月度单品销售任务 查看详情')
  await expect
    .poll(() => topScreen.value)
    .toMatchObject({ path: `${folder}/itemTask`, query: { time: '2025-03' } })
})

// Goes from a month that loads, through one that is refused, to a retry that succeeds. The old
// tile must be gone when the refusal shows, as it would seem to belong to the new month.
test('a month whose tasks can’t be shown says why, and shows nothing of the month before', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-31T12:00') })
  onTestFinished(() => void vi.useRealTimers())
  const extension = { task_id: 2, type_name: '月度客户扩展', fulfil_num: '3', value: '10' }
  const answers: Record<string, object> = {
    'Salesman/info': { salesman_id: 15, salesman_name: '林晓', parent_salesman_name: '赵明远' },
    salesmanCentre: { month_extension: extension },
  }
  const { shows, tap, text, sentTo } = openScreen(Tasks, `${folder}/businessMyTask`, answers)
  // Customers have no currency.
  await shows('林晓 上级：赵明远')
  // Only `month_extension` was sent, so its tile is followed directly by the entry for single
  // goods.
  await shows('月度客户扩展 3/10 月度单品销售任务')
  // A reply with code -1 is a refusal, and its message is what the user must read.
  answers.salesmanCentre = { code: -1, message: '任务正在统计' }
  await tap('2026年03月')
  await tap('2025')
  await tap('确定')
  await shows('任务正在统计')
  expect(text()).not.toContain('月度客户扩展')
  answers.salesmanCentre = { month_order: { ...extension, type_name: '月度订单', fulfil_num: '10' } }
  await tap('重试')
  await shows('月度订单 10/10 月度单品销售任务')
  // A kind of which the salesman has no task doesn't show.
  expect(text()).not.toContain('0/0')
  // The retry has to ask for the chosen month again, not for the current one.
  expect(sentTo('salesmanCentre').map(({ time }) => time)).toEqual(['2026-03', '2025-03', '2025-03'])
})

// A type can be chosen by a tab or in the select of further types. The test moves between the two
// and checks after each step that only one of them shows the choice.
test('the list of tasks follows the chosen type, and all types can be chosen again', async () => {
  const task = { task_id: 1, name: '推广', type_name: '月度订单', reward_amount: '50.50' }
  const times = { updated_at: '2026-03-31', created_at: '2026-02-28 09:00:00' }
  const counts = { task_count: 9, end_count: 7, unfinished_count: 2 }
  const answers = { getSalesmanTask: { ...counts, data: [{ ...task, ...times }] } }
  const screen = openScreen(AllTasks, `${folder}/q_businessMyTask`, answers)
  await screen.shows('任务数：9个 已完成：7个 未完成：2个')
  await screen.shows(
    '推广 任务类型：月度订单 任务期限：2026-03-31 创建时间：2026-02-28 09:00:00 完成奖励：¥50.50',
  )
  /** What the list of further types shows as chosen. */
  const other = () => screen.page.querySelector('.type-filter__more span')?.textContent
  // An array, so that two pressed tabs at once, or none, would be noticed.
  const pressed = () =>
    [...screen.page.querySelectorAll('[aria-pressed=true]')].map((tab) => tab.textContent.trim())
  expect([pressed(), other()]).toEqual([['全部'], '更多'])
  // The counts change to 0, so the next `shows` waits for the reply to the new type.
  answers.getSalesmanTask = { task_count: 0, end_count: 0, unfinished_count: 0, data: [] }
  // Type 4 has no tab: none is pressed, and the select shows its name in place of 更多.
  await screen.enter('更多类型', '4')
  await screen.shows('任务数：0个 已完成：0个 未完成：0个')
  expect([pressed(), other()]).toEqual([[], '月度客户扩展'])
  await screen.tap('月销售总额任务')
  expect([pressed(), other()]).toEqual([['月销售总额任务'], '更多'])
  // The phone's own list follows. Otherwise the type chosen there before couldn't be chosen again.
  expect(await screen.control('更多类型')).toMatchObject({ value: '1' })
  await screen.enter('更多类型', '')
  expect([pressed(), other()]).toEqual([['全部'], '更多'])
  // One day alone is no span.
  await screen.tap('选择开始时间')
  // Confirms with a start but no end. The list of requests below must not grow by a fifth entry.
  await screen.tap('确定')
  await expect
    .poll(() => screen.sentTo('getSalesmanTask').map(({ type }) => type))
    .toEqual(['', '4', '1', ''])
})

// Two goods share one task, and two lines share one order, so neither a task's id nor an order's
// number is enough to tell the rows apart.
test('a task leads to the orders of the goods that were tapped, and all lines of an order show', async () => {
  // Both entries get `task_id` 4 and differ only in their goods.
  const tasks = goods.map((each) => ({ ...each, task_id: 4, name: '推广' }))
  const order = { order_no: 'D1', nickname: '济仁诊所', unit: '盒' }
  const answers = {
    salesmanTaskGoodsList: { data: tasks },
    salesmanTaskGoodsDetail: {
      data: [
        { ...order, num: 2, price: '2.50', real_goods_money: '5.00' },
        { ...order, num: 1, price: '2.40', real_goods_money: '2.40' },
      ],
    },
  }
  const list = openScreen(ItemTasks, `${folder}/itemTask`, answers)
  await list.tap('板蓝根颗粒')
  // The second tap must replace what the first one left, so that the orders of 8 are shown and not
  // those of 7.
  await list.tap('蓝芩口服液')
  await expect.poll(() => topScreen.value.path).toBe(`${folder}/singleItemTask`)
  // Opened without a query: the goods and the task must come from what the list handed over.
  const { shows, sentTo } = openScreen(ItemTask, `${folder}/singleItemTask`, answers)
  await shows('蓝芩口服液 厂家：示例药业 规格：效期：- 订单列表')
  const facts = '济仁诊所 订单编号 D1 订单时间'
  // Both lines have order D1 and the same customer. If rows were told apart by the order number
  // alone, one of them would be lost.
  await shows(`${facts} 订单数量 2盒 商品单价 ¥2.50 商品总价 ¥5.00`)
  await shows(`${facts} 订单数量 1盒 商品单价 ¥2.40 商品总价 ¥2.40`)
  // One request only, for the goods tapped last.
  expect(sentTo('GoodsDetail')).toMatchObject([{ goods_id: '8', task_id: '4' }])
})
