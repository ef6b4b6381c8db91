import type { Member } from '../account/members.ts'
import { mainSku, type Goods } from '../catalogue/catalogue.ts'
import { sum } from '../orders/bill.ts'
import type { Order, OrderLine } from '../orders/order.ts'
import { unitsLeft } from '../orders/refund/refund.ts'
import type { ShopState } from '../state.ts'
import { isIn, isSold, lastMonths, moneyOf, monthsBetween, orderTime, salesOf } from './sales.ts'

/** The types of tasks as the app knows them by number. */
export const taskTypes = {
  1: '月销售总额任务',
  2: '月度单品销售额',
  3: '月度单品销售数量',
  4: '月度客户扩展',
  5: '月度订单',
} as const
type TaskType = keyof typeof taskTypes

/**
 * What every salesman who serves customers should reach in a month. For the leader of a team, the targets of its
 * salesmen add up.
 */
export interface Task {
  task_id: number
  type: TaskType
  /** As in 2026-03. */
  month: string
  /** Only for tasks about a single goods item. */
  goods?: Goods
  /** In cents, customers, orders or units. */
  target: number
  /** In cents. */
  reward: number
}

export const isMoney = ({ type }: Task) => type < 3

export const nameOf = ({ type, month, goods }: Task) =>
  `${Number(month.slice(5))}月${goods ? `${goods.name}推广` : taskTypes[type].replace(/^月度?|任务$/g, '')}`

/** The lines of a task's goods that the customer keeps. */
export const linesFor = ({ goods }: Task, { lines }: Order) =>
  lines.filter((line) => line.sku.goods === goods && unitsLeft(line))

/** The units that weren't refunded. */
export const unitsIn = (lines: readonly OrderLine[]) => sum(lines.map(unitsLeft))

/** How much of a task is done with these sales and customers. */
function countFor(task: Task, sales: readonly Order[], customers: readonly Member[]): number {
  const isInMonth = isIn(monthsBetween(task.month))
  const counting = sales.filter((order) => isInMonth(orderTime(order)))
  const lines = counting.flatMap((order) => linesFor(task, order))
  switch (task.type) {
    case 1:
      return moneyOf(counting)
    case 2:
      return moneyOf([{ lines }])
    case 3:
      return unitsIn(lines)
    case 4:
      return customers.filter(({ reg_time }) => isInMonth(reg_time)).length
    case 5:
      return counting.length
  }
}

/** How far a member of staff has got with a task, together with the team. */
export function progressOf(shop: ShopState, staff: Member, task: Task, sales = salesOf(shop, staff)) {
  const { salesmen, won } = shop.staff.visibleTo(staff)
  const serving = salesmen.filter((salesman) => shop.staff.positionOf(salesman).level === 3)
  const target = task.target * serving.length
  const done = countFor(task, sales, won)
  return { target, done, isDone: done >= target }
}

/** The rewards that a salesman has got for the tasks of past months, the newest first. */
export function rewardsOf(shop: ShopState, staff: Member) {
  if (staff.role !== 'salesman') return []
  const sales = salesOf(shop, staff)
  return shop.tasks.flatMap((task) => {
    const { to } = monthsBetween(task.month)
    const isOver = to <= Date.now() / 1000
    return isOver && progressOf(shop, staff, task, sales).isDone ? [{ task, time: to }] : []
  })
}

/** Rounds up to two digits followed by zeros, which are easy to remember. */
function roundUp(amount: number) {
  const unit = 10 ** Math.max(Math.floor(Math.log10(amount || 1)) - 1, 0)
  return Math.max(Math.ceil(amount / unit) * unit, 1)
}

/** The tasks up to now, the newest first. Some ask for more than the best salesman has reached, some for less. */
export function createTaskHistory(shop: ShopState) {
  const salesmen = shop.members.filter(
    (member) => member.role === 'salesman' && shop.staff.positionOf(member).level === 3,
  )
  const people = salesmen.map((salesman) => ({
    sales: salesOf(shop, salesman),
    customers: shop.staff.visibleTo(salesman).won,
  }))
  for (const [back, month] of lastMonths(12).entries()) {
    const goods = popularIn(shop, month)
    const types: TaskType[] = [1, 4, 5, ...goods.map((_, index): TaskType => (index % 2 ? 3 : 2))]
    shop.tasks.push(
      ...types.map((type, index) => {
        const task: Task = {
          task_id: Number(month.replace('-', '')) * 10 + index,
          type,
          month,
          goods: goods[index - 3],
          target: 0,
          reward: 2_000 + 1_000 * ((back + index) % 4),
        }
        const best = Math.max(...people.map(({ sales, customers }) => countFor(task, sales, customers)))
        return { ...task, target: roundUp(best * ((back + index) % 3 ? 0.8 : 1.3)) }
      }),
    )
  }
}

/** The four goods that were ordered most often in a month. */
function popularIn({ orders }: ShopState, month: string): Goods[] {
  const isInMonth = isIn(monthsBetween(month))
  const counts = new Map<Goods, number>()
  for (const order of orders.all.filter((each) => isSold(each) && isInMonth(orderTime(each)))) {
    for (const { sku } of order.lines) {
      if (sku === mainSku(sku.goods)) counts.set(sku.goods, (counts.get(sku.goods) ?? 0) + 1)
    }
  }
  return [...counts]
    .sort(([, one], [, other]) => other - one)
    .slice(0, 4)
    .map(([goods]) => goods)
}
