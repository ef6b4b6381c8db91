import { expect, test } from 'vitest'
import { defineComponent, h, KeepAlive, nextTick, ref } from 'vue'
import { mount } from '@/platform/mount'
import { onHide, onShow } from '@/platform/screens'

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
  hasPart.value = true
  await nextTick()
  onTop.value = false
  await nextTick()
  onTop.value = true
  await nextTick()
  expect(moments).toEqual(['show', 'hide', 'show'])
})
