/*
 * Mounts the payout form in four states and checks the button's text, whether it is disabled and
 * whether it stands out, or that an obstacle takes its place.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import PayoutForm from './payout-form.vue'

/**
 * Filtering drops the false entries, so an enabled button without the primary look gives its text
 * alone.
 */
const look = ({ textContent, disabled, classList }: HTMLButtonElement) =>
  [textContent.trim(), disabled && 'disabled', classList.contains('button--primary') && 'stands out'].filter(
    Boolean,
  )

test.each<[string, object, (string | boolean)[] | undefined]>([
  ['can be applied for', {}, ['申请提现', 'stands out']],
  ['is being applied for', { busy: true }, ['申请提现', 'disabled', 'stands out']],
  ['is empty', { nothing: true }, ['申请提现']],
  ['has to wait', { obstacle: '每月5号到9号可提现' }, undefined],
])('the button for a payout that %s', (_, state, expected) => {
  const page = mount({
    render: () => h(PayoutForm, { busy: false, submit: '申请提现', ...state }, { default: () => '￥100.00' }),
  })
  const button = page.querySelector('button')
  expect(button ? look(button) : undefined).toEqual(expected)
  // The obstacle's text has to show exactly when the button is missing.
  expect(page.textContent.includes('每月5号')).toBe(!expected)
})
