// @vitest-environment node
import { expect, test } from 'vitest'
import { createShop } from '../../shop.ts'

/**
 * Creates a separate shop for each call. `ask` logs the named member in for each request and finds
 * people by username or nickname.
 */
function begin() {
  const { state, fetch } = createShop()
  const memberOf = (name: string) => {
    const member = state.members.find(({ username, nickname }) => username === name || nickname === name)
    if (!member) throw new Error(`no member ${name}`)
    return member
  }
  return {
    async ask(username: string, endpoint: string, customer: string, fields: Record<string, string> = {}) {
      const member_id = String(memberOf(customer).member_id)
      const body = new URLSearchParams({ token: state.logIn(memberOf(username)), member_id, ...fields })
      const address = `http://shop/staff/api/PublicMember/${endpoint}`
      const reply = await fetch(new Request(address, { method: 'POST', body }))
      return (await reply.json()) as { code: number; data: { mobile: string } }
    },
  }
}

test('a customer is reserved by one salesman at a time, and only that one can add a visit or cancel', async () => {
  const { ask } = begin()
  const visit = { visit_phone: '1', visit_time: '2024-03-05 09:07:00' }
  // The order matters, as each step meets what the earlier ones left behind. The last step
  // succeeds only because linxiao has cancelled just before.
  const steps: [string, string, Record<string, string>?][] = [
    ['heshuting', 'appointmentMember'],
    ['linxiao', 'appointmentMember'],
    ['linjiayi', 'appointmentMember'],
    ['linjiayi', 'addVisitInfo', visit],
    ['linxiao', 'addVisitInfo', visit],
    ['linjiayi', 'cancelAppointmentMember'],
    ['linxiao', 'cancelAppointmentMember'],
    ['linjiayi', 'appointmentMember'],
  ]
  const codes: number[] = []
  // Waits for each reply before sending the next request, so the steps can't overtake each other.
  for (const [username, endpoint, fields] of steps) {
    codes.push((await ask(username, endpoint, '边城药店', fields)).code)
  }
  expect(codes).toEqual([-1, 0, -1, -1, 0, -1, 0, 0])
})

// These cases rest on the pool's history: linxiao reserved 思明诊所 one day ago and still holds it,
// but the reservation of 边城药店 from 40 days ago ended after 15. heshuting sees the number without a
// reservation, as only salesmen of level 3 need one.
test.each([
  ['linxiao', '思明诊所', true],
  ['linjiayi', '思明诊所', false],
  ['heshuting', '思明诊所', true],
  ['linxiao', '边城药店', false],
])('%s looks at %s and sees the phone number: %s', async (username, customer, isShown) => {
  const { data } = await begin().ask(username, 'getMemberAppointmentDetail', customer)
  expect(data.mobile !== '').toBe(isShown)
})
