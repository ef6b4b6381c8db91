/*
 * Answers questions about the monthly tasks: how far a salesman has come, which orders and
 * customers count towards a task, and how the whole staff is doing. A route first settles through
 * the access helpers whose work is meant, then picks the tasks or sales of a month and turns them
 * into records. Progress comes from `progressOf` at each request, and the lists of orders from
 * `salesOf`. Amounts stay in cents until a record is made.
 */
import {
  salesmanCentre,
  salesmanCustomer,
  salesmanTaskDetail,
  salesmanTaskGoodsDetail,
  salesmanTaskGoodsList,
  salesmanTaskOrder,
  salesmanTasks,
} from '../../src/features/staff/taskContract.ts'
import { formatCents } from '../../src/services/money.ts'
import { timeStampTurnTime } from '../../src/services/time.ts'
import type { Member } from '../account/members.ts'
import { mainSku, type Goods } from '../catalogue/catalogue.ts'
import { approvalOf, attributesOf, pictureOf } from '../goods/description.ts'
import { grownLevel, standingOf } from '../member/levels/levels.ts'
import type { OrderLine } from '../orders/order.ts'
import { keptOf, unitsLeft } from '../orders/refund/refund.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import type { ShopState } from '../state.ts'
import { agent, salesmanFor, salesmanInTeam } from './access.ts'
import { daysBetween, isIn, moneyOf, monthsBetween, orderTime, salesOf, staffPageOf } from './sales.ts'
import { isMoney, linesFor, nameOf, progressOf, taskTypes, unitsIn, type Task } from './tasks.ts'

/**
 * Progress and target of a money task are in cents and shown in yuan; those of other tasks are
 * plain counts.
 */
const amountIn = (task: Task, amount: number) => (isMoney(task) ? formatCents(amount) : String(amount))

/** Medicines are sold on prescription or over the counter. */
const labelOf = ({ scope = 0 }: Goods) => (scope === 2 ? 'OTC' : scope > 2 && scope < 10 ? '处方药' : '')

function goodsRecord(goods: Goods, origin: string) {
  const sku = mainSku(goods)
  return {
    goods_id: goods.goods_id,
    goods_image: new URL(pictureOf(sku), origin).href,
    goods_label: labelOf(goods),
    goods_name: goods.name,
    attr: attributesOf(sku),
  }
}

/**
 * An unknown id, or one that isn't a number, ends in a refusal, so callers can rely on having a
 * task.
 */
function taskWith(id: number, { tasks }: ShopState): Task {
  const task = tasks.find(({ task_id }) => task_id === id)
  if (!task) throw new Refusal('任务不存在')
  return task
}

/** A salesman's share of a task for goods has its own id, which combines those of the task and of the salesman. */
const shares = 10_000
/**
 * Task 7 and member 15 give 70015. The detail route divides by 10000 and rounds down to get 7, and
 * takes the remainder to get 15. This works only while member ids are below 10000.
 */
const shareId = ({ task_id }: Task, { member_id }: Member) => task_id * shares + member_id

/** A line without the units that were refunded. */
const saleRecord = (line: OrderLine) => ({
  price: formatCents(line.charges[0]?.price ?? line.sku.price),
  num: unitsLeft(line),
  real_goods_money: formatCents(keptOf(line)),
})

/**
 * Both times are derived from the month: a task for 2026-03 is shown as updated when March begins
 * and created three days earlier at nine, on 26 February.
 */
export const taskRecord = (task: Task) => {
  const { from } = monthsBetween(task.month)
  return {
    task_id: task.task_id,
    name: nameOf(task),
    type_name: taskTypes[task.type],
    updated_at: timeStampTurnTime(from, true),
    created_at: timeStampTurnTime(from - 3 * 86_400 + 9 * 3600),
    reward_amount: formatCents(task.reward),
  }
}

export const taskRoutes = [
  on(salesmanCentre, (call) => {
    const { shop, fields } = call
    const salesman = salesmanFor(call)
    const target = (type: Task['type']) => {
      const task = shop.tasks.find((each) => each.month === fields.time && each.type === type)
      // A month without such a task still yields a record with zeros, so the three targets are
      // present in any case.
      if (!task) return { task_id: 0, type_name: taskTypes[type], fulfil_num: '0', value: '0' }
      const progress = progressOf(shop, salesman, task)
      return {
        task_id: task.task_id,
        type_name: taskTypes[type],
        fulfil_num: amountIn(task, progress.done),
        value: amountIn(task, progress.target),
      }
    }
    return ok({ month_sales: target(1), month_extension: target(4), month_order: target(5) })
  }),

  on(salesmanTaskOrder, (call) => {
    const salesman = salesmanFor(call)
    // A row stands for an order placed in the month. Lines with no units left are dropped from it,
    // and the money leaves out refunded units.
    const orders = salesOf(call.shop, salesman, monthsBetween(call.fields.time))
    return ok(
      staffPageOf(orders, call.fields, (order) => ({
        nickname: order.buyer.nickname,
        salesmanOrder: order.lines.filter(unitsLeft).map((line) => ({
          ...goodsRecord(line.sku.goods, call.origin),
          ...saleRecord(line),
        })),
        num: unitsIn(order.lines),
        real_goods_money: formatCents(moneyOf([order])),
        order_no: order.order_no,
        created_at: timeStampTurnTime(orderTime(order)),
      })),
    )
  }),

  on(salesmanCustomer, (call) => {
    const { shop, fields } = call
    const isInMonth = isIn(monthsBetween(fields.time))
    // `won` instead of `customers` keeps those who have left since. A customer who moved on to
    // another salesman still counts for the former one.
    const { won } = shop.staff.visibleTo(salesmanFor(call))
    const found = won.filter(({ reg_time }) => isInMonth(reg_time))
    return ok(
      staffPageOf(found, fields, (customer) => {
        const { member_level_name } = standingOf(shop, customer)
        const member_level = grownLevel(shop, customer)
        return {
          username: customer.username,
          member_level_name: member_level_name === '普通客户' ? '普通' : member_level_name,
          member_level,
          member_label_name: customer.member_label_name,
          reg_time: timeStampTurnTime(customer.reg_time),
        }
      }),
    )
  }),

  on(salesmanTaskGoodsList, (call) => {
    const { shop, fields, origin } = call
    const salesman = salesmanFor(call)
    // The month is compared as text, as in 2026-03, but the type must be turned into a number
    // first.
    const tasks = shop.tasks.filter(
      ({ month, type }) => month === fields.time && type === Number(fields.type),
    )
    return ok(
      staffPageOf(tasks, fields, (task) => {
        const { done, target } = progressOf(shop, salesman, task)
        // A task without goods adds no goods fields, since spreading undefined adds nothing. The
        // id is that of the salesman's share, which the detail route below takes apart again.
        return {
          ...(task.goods && goodsRecord(task.goods, origin)),
          task_id: shareId(task, salesman),
          name: nameOf(task),
          fulfil_num: amountIn(task, done),
          value: amountIn(task, target),
        }
      }),
    )
  }),

  on(salesmanTaskGoodsDetail, (call) => {
    const id = Number(call.fields.task_id)
    const task = taskWith(Math.floor(id / shares), call.shop)
    // The remainder is a plain member id, not the workbench number with 900 added.
    const orders = salesOf(call.shop, salesmanInTeam(call, id % shares), monthsBetween(task.month))
    // One row for each matching line, so an order can appear several times and the total counts
    // lines, not orders.
    const found = orders.flatMap((order) => linesFor(task, order).map((line) => ({ order, line })))
    return ok(
      staffPageOf(found, call.fields, ({ order, line }) => ({
        nickname: order.buyer.nickname,
        order_no: order.order_no,
        created_at: timeStampTurnTime(orderTime(order)),
        unit: line.sku.goods.unit,
        ...saleRecord(line),
      })),
    )
  }),

  on(salesmanTasks, (call) => {
    const { shop, fields } = call
    const staff = agent(call)
    // A task is placed by the first moment of its month. Days from 2026-03-02 on leave out the
    // task for March, while 2026-03-01 alone includes it.
    const isWithin = isIn(daysBetween(fields.start_time, fields.end_time))
    const tasks = shop.tasks.filter(
      ({ type, month }) =>
        (!fields.type || type === Number(fields.type)) && isWithin(monthsBetween(month).from),
    )
    // Fetched once and handed to `progressOf` for each task, instead of going through all orders
    // every time.
    const sales = salesOf(shop, staff)
    const now = Date.now() / 1000
    // A task has ended when its month is over, reached or not, or as soon as it is done. `to` is
    // the first second of the next month, so a month is over from that second on.
    const end_count = tasks.filter(
      (task) => monthsBetween(task.month).to <= now || progressOf(shop, staff, task, sales).isDone,
    ).length
    // The counts cover all tasks that match the filter, not just the requested page, and the last
    // two add up to `task_count`.
    return ok({
      ...staffPageOf(tasks, fields, taskRecord),
      task_count: tasks.length,
      end_count,
      unfinished_count: tasks.length - end_count,
    })
  }),

  on(salesmanTaskDetail, (call) => {
    const staff = agent(call)
    // This is the task's own id, as given by `taskRecord`, not the id of a share.
    const task = taskWith(Number(call.fields.task_id), call.shop)
    const { goods } = task
    const { salesmen } = call.shop.staff.visibleTo(staff)
    return ok({
      ...taskRecord(task),
      goods: goods && {
        ...goodsRecord(goods, call.origin),
        goods_erp_spid: approvalOf(goods).slice(-8),
        goods_attr_format: attributesOf(mainSku(goods)),
      },
      salesman: salesmen.map((salesman) => {
        // Progress is worked out for each salesman separately, so every one gets a row, even with
        // nothing done.
        const { done, target } = progressOf(call.shop, salesman, task)
        return {
          salesman_name: salesman.nickname,
          value: amountIn(task, target),
          fulfil_num: amountIn(task, done),
        }
      }),
    })
  }),
]
