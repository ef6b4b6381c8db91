/*
 * Mounts the customer's details with two sets of data and compares the rows, joined with spaces,
 * to one line of text.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { noMember } from '@/features/member/contract'
import CustomerInfo from './CustomerInfo.vue'

const person = { employeename: '沈佳', employee_mobile: '13800000020', salesman_name: '林晓' }

test.each([
  [
    'with all data',
    { ...person, invite_code: '101', salesman_mobile: '13800000015', site_tel: '400', balance_money: '0.00' },
    '邀请码：101复制 可提现余额：0.00 开票员：沈佳13800000020 业务员：林晓13800000015拨打电话 服务电话：400拨打电话',
  ],
  [
    'whose salesman and shop have no number',
    { ...person, employeename: '' },
    '可提现余额：暂无信息 开票员：暂无信息13800000020 业务员：林晓 服务电话：',
  ],
])('a customer %s reads whom to call, and only gets buttons that do something', (_, fields, text) => {
  const page = mount(CustomerInfo, { member: { ...noMember, ...fields } })
  // Button labels such as 复制 belong to a row's text, so a button too many or too few changes the
  // result.
  const rows = [...page.querySelectorAll('.info-row')].map(({ textContent }) =>
    textContent.replace(/\s/g, ''),
  )
  // Rows that begin with these three labels are left out of the comparison.
  expect(rows.filter((row) => !/^(账户信息|公司名称|类型)/.test(row)).join(' ')).toBe(text)
})
