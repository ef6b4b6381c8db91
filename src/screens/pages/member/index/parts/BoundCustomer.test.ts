/*
 * Shows a salesman's customer in a small panel and changes the type twice, once refused by the
 * shop and once accepted. The test keeps hold of the customer and the answer as objects and alters
 * them in between, so the same stubs give a new result.
 */
import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { notice } from '@/platform/dialogs/dialogs'
import { noBoundCustomer } from '@/features/served/contract'
import { openScreen } from '@tests/openScreen'
import BoundCustomer from './BoundCustomer.vue'

/**
 * The ids are 4, 5 and 6, while the select works with positions 0 to 2. Entering '2' must
 * therefore send '6', and '0' must send '4'.
 */
const types = ['单体药店', '连锁药店', '诊所'].map((label_name, index) => ({
  label_id: index + 4,
  label_name,
}))

test('a salesman sees the customer’s type, and still the former one if the shop refuses to change it', async () => {
  const bound = { ...noBoundCustomer, username: 'jiren', member_label: 5, member_label_name: '连锁药店' }
  const answer = { code: -1, message: '该客户已停用' }
  const customer = ref(bound)
  // A new copy makes the ref change even if the customer's fields are the same, so the panel
  // renders again after a refusal.
  const reload = async () => void (customer.value = { ...bound })
  const Panel = { render: () => h(BoundCustomer, { customer: customer.value, reload }) }
  const { page, shows, enter, sentTo } = openScreen(Panel, '/pages/member/index/index', {
    'MemberLabel/lists': types,
    'salesmanAgent/getAgent': { cusMember: bound },
    'member/info': { member_id: 15, staff_type: 1 },
    changeMemberType: answer,
  })
  const chosen = () => page.querySelector('select')?.selectedOptions[0]?.textContent.trim()
  await shows('客户类型：连锁药店')
  expect(chosen()).toBe('连锁药店')
  await enter('客户类型', '2')
  // The notice shows that the refusal has arrived; before that, the former type would prove
  // nothing.
  await expect.poll(() => notice.title).toBe('该客户已停用')
  await shows('客户类型：连锁药店')
  await expect.poll(chosen).toBe('连锁药店')
  Object.assign(answer, { code: 0, message: '' })
  bound.member_label = 4
  await enter('客户类型', '0')
  await shows('客户类型：单体药店')
  await expect.poll(chosen).toBe('单体药店')
  expect(sentTo('changeMemberType').map(({ member_label_id }) => member_label_id)).toEqual(['6', '4'])
})
