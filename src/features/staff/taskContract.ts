import { asSent, optional } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'
import { staffPageOf, type SalesmanField } from './contract.ts'

/** What a salesman should reach in a month, and what is reached so far. */
export type MonthTarget = typeof noTarget
const noTarget = { task_id: 0, type_name: '', fulfil_num: '0', value: '0' }

/** The tasks of a month, as in 2024-03. */
const noOverview = {
  month_sales: optional(noTarget),
  month_extension: optional(noTarget),
  month_order: optional(noTarget),
}
export const salesmanCentre = endpoint('staff/api/Salesman/salesmanCentre', {
  strict: true,
  fields: typed<{ time: string } & SalesmanField>(),
  data: optional(noOverview),
})

const noAttributes = { attr_factory: '', attr_specs: '', attr_validity: '' }

/** What is shown of the goods in every task. */
const noGoods = { goods_id: 0, goods_image: '', goods_label: '', goods_name: '', attr: noAttributes }

interface DrillDownFields extends SalesmanField, PageFields {
  task_id: number
  time: string
}

/** An order that counts towards a task. */
const noTaskOrder = {
  nickname: '',
  salesmanOrder: [{ ...noGoods, price: '', num: asSent, real_goods_money: '' }],
  num: asSent,
  real_goods_money: '',
  order_no: '',
  created_at: '',
}
export const salesmanTaskOrder = endpoint('staff/api/Salesman/salesmanTaskOrder', {
  fields: typed<DrillDownFields>(),
  data: staffPageOf(noTaskOrder),
})

/** A customer who counts towards a task. */
const noTaskCustomer = {
  username: '',
  member_level_name: '',
  member_level: asSent,
  member_label_name: '',
  reg_time: '',
}
export const salesmanCustomer = endpoint('staff/api/Salesman/salesmanCustomer', {
  fields: typed<DrillDownFields>(),
  data: staffPageOf(noTaskCustomer),
})

/** A task to sell one goods item: for an amount (2) or a number of units (3). */
export type ItemTask = typeof noItemTask
export const noItemTask = { ...noGoods, task_id: 0, name: '', fulfil_num: '0', value: '0' }
export const salesmanTaskGoodsList = endpoint('staff/api/Salesman/salesmanTaskGoodsList', {
  fields: typed<{ time: string; type: 2 | 3 } & SalesmanField & PageFields>(),
  data: staffPageOf(noItemTask),
})

/** An order with the goods item of a task. */
const noItemTaskOrder = {
  nickname: '',
  order_no: '',
  created_at: '',
  num: asSent,
  unit: '',
  price: '',
  real_goods_money: '',
}
export const salesmanTaskGoodsDetail = endpoint('staff/api/Salesman/salesmanTaskGoodsDetail', {
  fields: typed<{ goods_id: number; task_id: number } & PageFields>(),
  data: staffPageOf(noItemTaskOrder),
})

/** A task as the national agent sees it. */
export type SalesmanTask = typeof noTask
const noTask = {
  task_id: 0,
  name: '',
  type_name: '',
  /** A day in the month that the task is for. */
  updated_at: '',
  created_at: '',
  reward_amount: '',
}
export const salesmanTasks = endpoint('/staff/api/salesman/getSalesmanTask', {
  /** The type of the task, or empty for all; the first and the last day. */
  fields: typed<{ type: number | ''; start_time: string; end_time: string } & PageFields>(),
  data: optional({ task_count: 0, unfinished_count: 0, end_count: 0, data: [noTask] }),
})
export const salesmanTaskDetail = endpoint('/staff/api/salesman/getSalesmanTaskDetail', {
  strict: true,
  needs: true,
  fields: typed<{ task_id: string }>(),
  data: optional({
    ...noTask,
    goods: optional({
      goods_image: '',
      goods_name: '',
      goods_erp_spid: '',
      goods_attr_format: noAttributes,
    }),
    salesman: [{ salesman_name: '', value: asSent, fulfil_num: asSent }],
  }),
})
