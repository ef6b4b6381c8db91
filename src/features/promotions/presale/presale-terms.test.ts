/*
 * Mounts the terms at the checkout with different proposals and checks which stages and which
 * agreement the customer reads.
 */
import { expect, onTestFinished, test } from 'vitest'
import { dismissModals, modals } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { presaleOrder } from './contract'
import PresaleTerms from './presale-terms.vue'

/**
 * This is the deposit for all pieces. The 10.00 for one piece in the test's data must not show up
 * here.
 */
const deposit = '阶段一：付定金￥20.00'
const rest = '阶段二：付尾款￥126.00'
const agreement = '我已同意定金不退等预售协议?'

// Virtual goods and a deposit of 0.00 for one piece both leave out the first stage. The agreement
// appears only where the deposit is kept.
test.each([
  ['is paid back', {}, deposit + rest],
  ['is kept', { promotion_presale_info: { is_deposit_back: 1 } }, deposit + rest + agreement],
  ['is for virtual goods', { is_virtual: 1 }, rest],
  ['isn’t asked for', { presale_info: { presale_deposit: '0.00' } }, rest],
])('the checkout for a presale whose deposit %s says what is due when', (_, fields, text) => {
  // A case's `presale_info` replaces this one as a whole, since the spread is shallow.
  const sums = { presale_deposit_money: '20', final_money: '126', presale_info: { presale_deposit: '10.00' } }
  const proposal = readAs({ ...sums, ...fields }, presaleOrder.payment.data)
  const page = mount(PresaleTerms, { proposal, agreed: true })
  expect(page.textContent.replace(/\s/g, '')).toBe(text)
})

// The open modal is shared state, so it is dismissed even if the test fails.
test('a tap shows the agreement that the customer has to accept before paying a deposit', () => {
  onTestFinished(dismissModals)
  const fields = {
    promotion_presale_info: { is_deposit_back: 1 },
    presale_info: { deposit_agreement: '定金支付后不予退还。' },
  }
  const page = mount(PresaleTerms, { proposal: readAs(fields, presaleOrder.payment.data), agreed: true })
  page.querySelector('button')?.click()
  expect(modals.at(-1)).toMatchObject({ content: '定金支付后不予退还。' })
})
