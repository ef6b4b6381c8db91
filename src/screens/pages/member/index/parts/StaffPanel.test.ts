/*
 * Follows a salesman through the panel with a bound customer, and then again after the customer is
 * gone. The canned answers are changed between the two visits, and coming back to the screen makes
 * it ask again.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import StaffPanel from './StaffPanel.vue'

/**
 * Each count is a different power of two, so a sum tells which counts went into it: 13 is 1 + 4 +
 * 8, that is wait, soon_expire and expire.
 */
const stat = { wait: 1, wait_audit: 2, soon_expire: 4, expire: 8, audit_refuse: 16 }
const qualifications = [
  { name: '甲证', show_state: 10 },
  { name: '乙证', show_state: 20 },
  { name: '丙证', show_state: 50 },
]

test('a salesman sees a different customer’s data, and no certificates without a customer', async () => {
  const bound = { username: 'jiren', nickname: '济仁诊所', balance_money: '8.00' }
  const answers: Record<string, object> = {
    'salesmanAgent/getAgent': { cusMember: bound },
    qualificationEarlyWarning: { stat, qualifications },
    'MemberLabel/lists': [],
    'member/info': { member_id: 15, staff_type: 1 },
  }
  const { page, shows, tap, comeBack } = openScreen(StaffPanel, '/pages/member/index/index', answers)
  const tabs = () => [...page.querySelectorAll('[role=tab]')].map(({ textContent }) => textContent.trim())
  await shows('公司名称：济仁诊所客户余额：8.00')
  await expect.poll(tabs).toEqual(['代客信息', '资质管理(13)', '资质审核'])
  await tap('资质管理(13)')
  await shows('甲证待上传丙证即将到期')
  await tap('资质审核')
  await shows('乙证待审核')
  // This must happen before coming back, since the return is what fetches the new answer.
  answers['salesmanAgent/getAgent'] = { cusMember: null }
  comeBack()
  await shows('暂无绑定信息！')
  await expect.poll(tabs).toEqual(['代客信息', '资质审核'])
})
