/*
 * Opens the screens that hold a form, from login to withdrawal, and checks that a single button in
 * the form has the type `submit`, namely the one with the label in the row. A row gives the
 * address, the component and that label. One set of answers serves all the rows, so a new screen
 * needs its own answers added there.
 */
import type { Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import Apply from './fenxiao/apply/apply.vue'
import Find from './login/find/find.vue'
import Login from './login/login/login.vue'
import Register from './login/register/register.vue'
import AddressEdit from './member/address_edit/address_edit.vue'
import ApplyWithdrawal from './member/apply_withdrawal/apply_withdrawal.vue'
import InfoEdit from './member/info_edit/info_edit.vue'
import PayPassword from './member/pay_password/pay_password.vue'
import Evaluate from './order/evaluate/evaluate.vue'

// The same component stands in three rows because `action` in the address differs, and so may the
// fields and buttons that it draws.
test.each<[string, Component, string]>([
  ['login/login/login', Login, '请先勾选下方协议'],
  ['login/register/register', Register, '请先勾选下方注册协议'],
  ['login/find/find', Find, '下一步'],
  ['member/address_edit/address_edit', AddressEdit, '保存'],
  ['member/info_edit/info_edit?action=mobile', InfoEdit, '保存'],
  ['member/info_edit/info_edit?action=password', InfoEdit, '保存'],
  ['member/info_edit/info_edit?action=birthday', InfoEdit, '保存'],
  ['member/pay_password/pay_password', PayPassword, '确认'],
  ['order/evaluate/evaluate?order_id=31', Evaluate, '提交'],
  ['fenxiao/apply/apply', Apply, '申请成为分销商'],
  ['member/apply_withdrawal/apply_withdrawal', ApplyWithdrawal, '申请提现'],
])('only the last button of the form at %s sends it', async (path, view, name) => {
  vi.spyOn(appState, 'isOn').mockReturnValue(true)
  const { page, control } = openScreen(view, `/otherpages/${path}`, {
    'captcha/captcha': { id: '1', img: 'data:image/png,1' },
    'register/config': { value: { register: 'mobile', login: 'username,mobile' } },
    'member/info': { member_id: 7, mobile: '13800000101' },
    'order/evluateinfo': { evaluate_status: 0, list: [{ order_goods_id: 1, sku_name: '口罩' }] },
    'apply/status': { status: 0 },
    'config/agreement': { agreement: { is_agreement: '1' } },
    'memberwithdraw/info': { config: { is_use: 1 }, member_info: { balance_money: '20' } },
  })
  // The buttons are read once and without polling, so the form has to be on the page before that.
  await control(name)
  const buttons = [...page.querySelectorAll<HTMLButtonElement>('form button')]
  // In the DOM, a button without a `type` attribute has the type `submit`. A button that merely
  // opens something therefore counts as a sender here until it is given `type="button"`.
  const senders = buttons.filter(({ type }) => type === 'submit')
  expect(senders.map(({ textContent }) => textContent.trim())).toEqual([name])
})
