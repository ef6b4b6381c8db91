/*
 * Tests notices and dialogs together on one page, driven by the functions that screens call. Those
 * functions change shared state, Vue renders it, and the tests read the result from the page.
 * Hence they wait for `nextTick` between a call and a look at the page.
 */
import { expect, onTestFinished, test } from 'vitest'
import { h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import {
  dismissModals,
  hideLoading,
  modals,
  notice,
  showLoading,
  showModal,
  showToast,
} from '@/platform/dialogs/dialogs'
import ModalDialog from './ModalDialog.vue'
import NoticeLayer from './NoticeLayer.vue'

/**
 * Rendering reads `modals`, so dialogs come and go with the list. The key ties each dialog to its
 * question when another one is removed.
 */
function open() {
  const page = mount({
    render: () => [h(NoticeLayer), modals.map((modal) => h(ModalDialog, { key: modal.id, modal }))],
  })
  // Notices and questions live outside the page and would otherwise show up in the next test.
  onTestFinished(() => {
    dismissModals()
    notice.shown = false
  })
  return page
}

test('a user sees whether something is under way, done, or only said, and can’t tap below it while it must wait', async () => {
  const page = open()
  const look = async () => {
    await nextTick()
    const has = (part: string) => page.querySelector(part) !== null
    // Failed checks give false and an absent text gives an empty one. The filter drops both, so a
    // page without a notice yields an empty list.
    return [
      page.textContent.trim(),
      has('.notice__spinner') && 'turns',
      has('.notice__tick') && 'ticked',
      has('.notice-mask') && 'covered',
    ].filter(Boolean)
  }
  showLoading({ title: '提交中', mask: true })
  expect(await look()).toEqual(['提交中', 'turns', 'covered'])
  // The toast replaces the loading notice without a call to `hideLoading`: spinner and mask must
  // both be gone.
  showToast({ title: '提交成功', icon: 'success' })
  expect(await look()).toEqual(['提交成功', 'ticked'])
  showToast({ title: '库存不足' })
  expect(await look()).toEqual(['库存不足'])
  showLoading()
  hideLoading()
  expect(await look()).toEqual([])
})

test('each dialog has its own buttons, which answer it alone', async () => {
  const page = open()
  const first = showModal({ title: '提示', content: '订单已关闭', showCancel: false })
  const second = showModal({ content: '确认收货？', cancelText: '再等等', confirmText: '收到了' })
  await nextTick()
  // A function, since the page has to be read anew after each answer.
  const dialogs = () =>
    [...page.querySelectorAll('[role=dialog]')].map((dialog) =>
      [...dialog.querySelectorAll('h2, p, button')].map(({ textContent }) => textContent.trim()).join(' '),
    )
  expect(dialogs()).toEqual(['提示 订单已关闭 确定', '确认收货？ 再等等 收到了'])
  // Buttons count across both dialogs: 0 is “确定” of the first, 1 is “再等等” of the second.
  page.querySelectorAll('button')[1]?.click()
  expect(await second).toBe(false)
  expect(dialogs()).toEqual(['提示 订单已关闭 确定'])
  page.querySelector('button')?.click()
  expect(await first).toBe(true)
  await nextTick()
  expect(dialogs()).toEqual([])
})

test.each([
  ['Escape', false],
  ['Enter', true],
])('with a keyboard, “%s” answers a question: %s', async (key, answer) => {
  const page = open()
  const question = showModal({ content: '确认收货？' })
  await nextTick()
  page.querySelector('[role=dialog]')?.dispatchEvent(new KeyboardEvent('keydown', { key }))
  expect(await question).toBe(answer)
})

test('the enter key on “取消” answers a question with no', async () => {
  const page = open()
  const answers: boolean[] = []
  void showModal({ content: '确认删除？' }).then((answer) => answers.push(answer))
  await nextTick()
  const decline = page.querySelector('button') ?? expect.fail('no button')
  // In a browser, Enter on a focused button sends a keydown that bubbles to the dialog, and then a
  // click. Dispatched events don't lead to that click, so the test sends both. If the dialog took
  // the keydown for a yes, the answer would be true.
  decline.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }))
  decline.click()
  await expect.poll(() => answers).toEqual([false])
})
