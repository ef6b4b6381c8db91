/*
 * Opens the customer's panel as a screen with canned answers for its two requests, and reads the
 * titles of its tabs. The cases vary the document of the first sale, which arrives as a prop, and
 * the certificate counts, which arrive with an answer.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { noFirstSaleDocument, noMember } from '@/features/member/contract'
import { openScreen } from '@tests/openScreen'
import CustomerPanel from './CustomerPanel.vue'

const tabs = ['个人信息', '资质管理', '经营范围']

// The second title adds up counts: wait 1 and expire 2 give 3, a sum of 0 leaves the bare title,
// and 100 is cut to 99+.
test.each([
  ['nothing', { url: '', modify_time: '' }, { wait: 0 }, tabs],
  ['a document of the first sale', { url: 'upload/1.pdf' }, { wait: 0 }, [...tabs, '首营资料']],
  ['certificates to upload', {}, { wait: 1, expire: 2 }, ['个人信息', '资质管理3', '经营范围']],
  ['many certificates to upload', {}, { wait: 100 }, ['个人信息', '资质管理99+', '经营范围']],
])('a customer with %s sees so in the tabs', async (_, fields, stat, names) => {
  const firstSaleDocument = { ...noFirstSaleDocument, ...fields }
  const { page } = openScreen(
    { render: () => h(CustomerPanel, { member: noMember, firstSaleDocument }) },
    '/pages/member/index/index',
    {
      'member/memberBusinessScope': [{ business_scope: '中成药' }],
      'qualification/qualificationEarlyWarning': { qualifications: [], stat },
    },
  )
  const shown = () => [...page.querySelectorAll('[role=tab]')].map(({ textContent }) => textContent.trim())
  await expect.poll(shown).toEqual(names)
})
