/*
 * Small components are mounted, mostly in a KeepAlive, and then covered, closed or shown again,
 * either by a ref or by moves on the real screen stack. Vue runs the hooks when it renders, so a
 * nextTick follows such a change before the result is checked. The stack is shared by the tests,
 * so those that move it relaunch "/" when they finish.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { defineComponent, h, KeepAlive, nextTick, ref } from 'vue'
import { mount } from '@tests/mount'
import { back, onHide, onShow, push, relaunch, topScreen, untilBack, useFinish } from '@/platform/screens'

test('hooks also work in a component that is mounted later', async () => {
  const moments: string[] = []
  const Part = defineComponent(() => {
    onShow(() => moments.push('show'))
    onHide(() => moments.push('hide'))
    return () => 'part'
  })
  const [onTop, hasPart] = [ref(true), ref(false)]
  const Screen = defineComponent(() => () => (hasPart.value ? h(Part) : undefined))
  mount({ render: () => h(KeepAlive, () => (onTop.value ? h(Screen) : undefined)) })
  await nextTick()
  // Screen is already mounted and active, so Part gets its first show from onMounted; the later
  // hide and show come from being deactivated and activated.
  hasPart.value = true
  await nextTick()
  onTop.value = false
  await nextTick()
  onTop.value = true
  await nextTick()
  expect(moments).toEqual(['show', 'hide', 'show'])
})

test('a form that was sent leads on once, even if the user had left it by then', async () => {
  relaunch({ path: '/form', query: {} })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const { id } = topScreen.value
  let finish: ReturnType<typeof useFinish> | undefined
  const Form = defineComponent(() => {
    finish = useFinish()
    return () => 'form'
  })
  mount({ render: () => h(KeepAlive, () => (topScreen.value.id === id ? h(Form) : undefined)) })
  const showAgain = () => document.dispatchEvent(new Event('visibilitychange'))
  const lead = vi.fn()
  finish?.(lead)
  // finish empties `due` before it calls lead, so this event finds nothing left to run.
  showAgain()
  expect(lead).toHaveBeenCalledTimes(1)

  push({ path: '/next', query: {} })
  await nextTick()
  // The form is covered, so lead is only stored. Activation after back() runs it, and the event
  // after that finds `due` empty, which makes two calls in all.
  finish?.(lead)
  expect(lead).toHaveBeenCalledTimes(1)
  back()
  await nextTick()
  showAgain()
  expect(lead).toHaveBeenCalledTimes(2)
})

test('what waits for the user to come back goes on then, and never on a different screen', async () => {
  relaunch({ path: '/game', query: {} })
  onTestFinished(() => relaunch({ path: '/', query: {} }))
  const game = topScreen.value
  push({ path: '/rules', query: {} })
  const isBack = vi.fn()
  void untilBack(game).then(isBack)
  // The watcher in untilBack runs after both moves and sees game and rules open: game isn't on top
  // but still in the list, so the watcher stays.
  push({ path: '/goods', query: {} })
  back()
  await nextTick()
  expect(isBack).not.toHaveBeenCalled()
  back()
  await nextTick()
  await nextTick()
  expect(isBack).toHaveBeenCalledOnce()
})

test.each([
  ['covered', true],
  ['closed', false],
])('a screen on top notices that the app comes back, but not once it is %s', async (_, isKept) => {
  const moments: string[] = []
  const Screen = defineComponent(() => {
    onShow(() => moments.push('show'))
    onHide(() => moments.push('hide'))
    return () => 'screen'
  })
  const onTop = ref(true)
  const top = () => (onTop.value ? h(Screen) : undefined)
  mount({ render: () => (isKept ? h(KeepAlive, top) : top()) })
  await nextTick()
  const comeBack = () => document.dispatchEvent(new Event('visibilitychange'))
  comeBack()
  // One show is from opening and one from the event. In a KeepAlive both mounted and activated
  // fire on opening, but whileOnTop begins only once.
  expect(moments).toEqual(['show', 'show'])
  onTop.value = false
  await nextTick()
  comeBack()
  expect(moments).toEqual(['show', 'show', 'hide'])
})
