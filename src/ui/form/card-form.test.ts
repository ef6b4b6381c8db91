/*
 * Mounts the card form in a parent that sets `busy` and `sent`, and follows its button, its
 * `inert` part and the focus through sending, refusal and success. The second test checks that a
 * reason given to `useFormCheck` in the parent shows up in the form.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick, reactive } from 'vue'
import { mount } from '@tests/mount'
import CardForm from './card-form.vue'
import { useFormCheck } from './useFormCheck'

test('a form can be sent, not while it is being sent, again after a refusal, and no more once the shop has it', async () => {
  const state = reactive({ busy: false, sent: false })
  const submitted = vi.fn()
  const page = mount({
    render: () => h(CardForm, { ...state, action: '保存', onSubmit: submitted }, () => h('input')),
  })
  const button = page.querySelector('button') ?? expect.fail('no button')
  const field = page.querySelector('input') ?? expect.fail('no field')
  const tap = async () => {
    // Each tap counts by itself, so the calls before it are forgotten.
    submitted.mockClear()
    await nextTick()
    button.click()
    return `${button.textContent.trim()} ${submitted.mock.calls.length}`
  }
  field.focus()
  expect(await tap()).toBe('保存 1')
  state.busy = true
  expect(await tap()).toBe('保存 0')
  // jsdom has no `inert`, so Vue also writes "false".
  const isInert = () => field.closest('[inert]:not([inert=false])') !== null
  expect(isInert()).toBe(true)
  // Browsers take the focus from what can't be used.
  field.blur()
  state.busy = false
  expect(await tap()).toBe('保存 1')
  expect(isInert()).toBe(false)
  // The form has to give the focus back itself once it is usable again.
  expect(document.activeElement).toBe(field)
  state.sent = true
  expect(await tap()).toBe('已提交 0')
})

test('a form that the shop refuses shows the reason', async () => {
  // Calling this before `setup` has replaced it fails the test.
  let note = (_: string): void => expect.fail('no form')
  const page = mount({
    setup() {
      note = useFormCheck().note
      return () => h(CardForm, { busy: false })
    },
  })
  note('该手机号已注册')
  await nextTick()
  expect(page.textContent).toContain('该手机号已注册')
})
