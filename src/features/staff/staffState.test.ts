import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { push } from '@/platform/screens'
import { linSalesmanInfo, useHandedSalesman } from './staffState'

/** The salesman whose tasks the next screen shows. */
function nextSalesman() {
  push({ path: '/subcontractingPages/businessMyTask/monthlySales', query: {} })
  let salesman: ReturnType<typeof useHandedSalesman>
  mount({
    setup() {
      salesman = useHandedSalesman()
      return () => undefined
    },
  })
  return salesman
}

test('after a colleague’s tasks, a salesman gets to the own ones again', () => {
  const colleague = { salesman_id: 17, salesman_name: '林佳怡', headimg: '', parent_salesman_name: '赵明远' }
  linSalesmanInfo.set(colleague)
  expect(nextSalesman()).toEqual(colleague)
  expect(nextSalesman()).toMatchObject({ salesman_id: 0, salesman_name: '' })
})
