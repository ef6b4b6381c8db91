/*
 * Checks that agreeing to the deposit closes the question only once `verify` returns true.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import DepositPrompt from './DepositPrompt.vue'

test('the question about the deposit stays open while something is missing for the order', () => {
  const answers: unknown[] = []
  let isComplete = false
  const page = mount(DepositPrompt, {
    show: true,
    // Reads the variable at each call, so the second tap sees the change without mounting again.
    verify: () => isComplete,
    onClose: (isAgreed?: true) => answers.push(isAgreed),
  })
  const agree = () => page.querySelector<HTMLElement>('.button--primary')?.click()
  agree()
  expect(answers).toEqual([])
  isComplete = true
  agree()
  expect(answers).toEqual([true])
})
