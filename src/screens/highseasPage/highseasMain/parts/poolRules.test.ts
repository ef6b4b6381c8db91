/*
 * Checks the two decisions behind the pool's screen: which tabs its address opens, and what a
 * viewer may do with a customer. The rights are tested on one customer read from an empty entry,
 * over which each case lays its own state.
 */
import { expect, test } from 'vitest'
import { noSalesman, type SalesmanInfo } from '@/features/staff/contract'
import { readAs } from '@/platform/json'
import { getPublicMemberList, type PoolCustomer } from '@/features/staff/pool/contract'
import { returnFilterOption, rightsTo } from './poolRules'

// The level is text here, unlike the numeric level of a salesman. An undefined argument takes the
// default '', which leaves the customers alone.
test.each([
  ['salseman', '3', ['客户', '填写拜访信息']],
  ['salseman', '1', ['客户', '预约统计']],
  ['all', undefined, ['客户', '预约统计']],
  [undefined, undefined, ['客户']],
])('opened with %s and level %s, the pool has the tabs %j', (type, level, tabs) => {
  expect(returnFilterOption(type, level).map(({ text }) => text)).toEqual(tabs)
})

const [customer] = readAs({ list: [{}] }, getPublicMemberList.data)?.list ?? []
const salesman: SalesmanInfo = { ...noSalesman, salesman_id: 15, level: 3 }
const held = { appointment_status: '已预约', appointmen_salesman_id: 15 }

// The expected names stand in the order in which rightsTo returns its keys. A visit_time takes
// away canVisit but not holds, and level 2 can't reserve even a free customer.
test.each<[string, Partial<PoolCustomer>, SalesmanInfo | undefined, string[]]>([
  ['a free customer', { appointment_status: '未预约' }, salesman, ['canReserve']],
  ['a customer of the salesman', held, salesman, ['holds', 'canReserve', 'canVisit']],
  ['a visited customer', { ...held, visit_time: '2024-03-05' }, salesman, ['holds', 'canReserve']],
  ['a colleague’s customer', { ...held, appointmen_salesman_id: 17 }, salesman, []],
  ['a free customer, for a manager', { appointment_status: '未预约' }, { ...salesman, level: 2 }, []],
  ['a reserved customer, before the app knows who is looking', held, undefined, []],
])('%s', (_, state, viewer, rights) => {
  if (!customer) throw new Error('no customer')
  const found = Object.entries(rightsTo({ ...customer, ...state }, viewer))
  expect(found.flatMap(([name, has]) => (has ? [name] : []))).toEqual(rights)
})
