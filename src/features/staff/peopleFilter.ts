import { regionList } from '@/features/address/contract'
import { request } from '@/services/request'
import type { FilterSection } from '@/ui/lists/filters'
import { getSalesmanRegion, memberLabel, type CustomerFilter, type SalesmanFilter } from './peopleContract'

/** The type of a customer. */
export const selectUserType: FilterSection<'member_label'> = {
  title: '客户类型',
  kind: 'selects',
  selects: [{ field: 'member_label', placeholder: '请选择' }],
  async ask() {
    const reply = await request(memberLabel)
    const data = reply.data?.map(({ label_id, label_name }) => ({
      name: label_name,
      value: String(label_id),
    }))
    return { ...reply, data }
  },
}

/** A customer's province, city and district. */
export const selectArea: FilterSection<'province_id' | 'city_id' | 'district_id'> = {
  title: '客户地区',
  kind: 'selects',
  selects: [
    { field: 'province_id', placeholder: '省份' },
    { field: 'city_id', placeholder: '城市' },
    { field: 'district_id', placeholder: '区县' },
  ],
  async ask(above) {
    const reply = await request(regionList, { pid: Number(above) })
    return { ...reply, data: reply.data?.map(({ id, name }) => ({ name, value: String(id) })) }
  },
}

export const customerSections: FilterSection<keyof CustomerFilter>[] = [
  selectUserType,
  selectArea,
  { title: '业务员', kind: 'text', field: 'salesman_name', placeholder: '业务员姓名' },
  {
    title: '注册时间',
    kind: 'dates',
    from: 'reg_start_date',
    to: 'reg_end_date',
    placeholders: ['开始时间', '结束时间'],
  },
  {
    title: '下单数',
    kind: 'range',
    from: 'min_order_count',
    to: 'max_order_count',
    placeholders: ['最少', '最多'],
  },
  {
    title: '下单总额',
    kind: 'range',
    from: 'min_order_money',
    to: 'max_order_money',
    placeholders: ['最低', '最高'],
  },
]

export const salesmanSections: FilterSection<keyof SalesmanFilter>[] = [
  {
    title: '级别',
    kind: 'choices',
    field: 'level',
    choices: [
      { name: '全部', value: '' },
      { name: '一级', value: '1' },
      { name: '二级', value: '2' },
      { name: '三级', value: '3' },
    ],
  },
  {
    title: '所属区域',
    kind: 'selects',
    selects: [
      { field: 'first_id', placeholder: '一级区域' },
      { field: 'second_id', placeholder: '二级区域' },
      { field: 'region_id', placeholder: '三级区域' },
    ],
    async ask(above, level) {
      const reply = await request(getSalesmanRegion, above ? { pid: above, level: level + 1 } : undefined)
      const data = reply.data?.map(({ region_id, name }) => ({ name, value: String(region_id) }))
      return { ...reply, data }
    },
  },
  {
    title: '销售额',
    kind: 'range',
    from: 'min_order_money',
    to: 'max_order_money',
    placeholders: ['最低销售额', '最高销售额'],
  },
  {
    title: '订单数',
    kind: 'range',
    from: 'min_order_count',
    to: 'max_order_count',
    placeholders: ['最少订单', '最多订单'],
  },
]
