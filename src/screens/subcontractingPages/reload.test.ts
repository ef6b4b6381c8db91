/*
 * Checks that four screens repeat their first request after a reload, although the shared state
 * they were opened with has changed since. Each row sets this state, opens the screen and waits
 * for the request. The state then gets other values, the screen is unmounted and mounted again,
 * and the second request has to carry the fields of the first.
 */
import { h, nextTick, ref, type Component } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { cashOutTime } from '@/features/staff/cashOutTime'
import { itemTaskInfo, linSalesmanInfo } from '@/features/staff/staffState'
import { noItemTask } from '@/features/staff/taskContract'
import { beginLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import Sales from './businessMyTask/monthlySales.vue'
import ItemTask from './businessMyTask/singleItemTask.vue'
import Payouts from './cashOut/list.vue'
import SalesmanOrders from './order/order.vue'

/**
 * The month 2026-02 becomes 2026-02-01 to 2026-02-28, the days that the first row expects in its
 * request.
 */
const month = (name: string) => cashOutTime.set([`${name}-01`, `${name}-28`])
const task = (goods_id: number) => itemTaskInfo.set({ ...noItemTask, goods_id, task_id: 4 })
const salesman = (salesman_id: number) =>
  linSalesmanInfo.set({ salesman_id, salesman_name: '林晓', headimg: '', parent_salesman_name: '' })

test.each<[string, Component, string, () => void, () => void, string, object]>([
  [
    'orders of a month',
    SalesmanOrders,
    'order/order?needTime=true',
    () => month('2026-02'),
    () => month('2025-02'),
    'SalesmanOrder/page',
    { create_time: '2026-02-01', end_time: '2026-02-28' },
  ],
  [
    'payouts of a month',
    Payouts,
    'cashOut/list?needTime=true',
    () => month('2026-02'),
    () => month('2025-02'),
    'withdrawalList',
    { start_date: '2026-02', end_date: '2026-02', apply_start_time: '2026-02-01' },
  ],
  [
    'orders for a task',
    ItemTask,
    'businessMyTask/singleItemTask',
    () => task(7),
    () => task(8),
    'salesmanTaskGoodsDetail',
    { goods_id: '7' },
  ],
  [
    'sales of a salesman',
    Sales,
    'businessMyTask/monthlySales?task_id=3&time=2026-02',
    () => salesman(17),
    () => salesman(18),
    'salesmanTaskOrder',
    { salesman_id: '17' },
  ],
])(
  'the %s stay the same after a reload, whatever was opened in another tab',
  async (_, view, address, open, openOther, path, fields) => {
    beginLogin('token')
    onTestFinished(() => localStorage.clear())
    open()
    const isOpen = ref(true)
    // Once `isOpen` is false the screen is unmounted and loses what its setup held, as in a
    // reload.
    const setup = () => () => isOpen.value && h(view)
    const { sentTo } = openScreen({ setup }, `/subcontractingPages/${address}`, {
      'member/info': { member_id: 7 },
      [path]: { data: [] },
    })
    await expect.poll(() => sentTo(path)).toMatchObject([fields])
    openOther()
    isOpen.value = false
    // Vue gathers changes until the next tick. Without this wait it would only see that `isOpen`
    // is true again, and the screen would never be unmounted.
    await nextTick()
    isOpen.value = true
    // The lengths of the arrays have to match too, so exactly one more request may follow.
    await expect.poll(() => sentTo(path)).toMatchObject([fields, fields])
  },
)
