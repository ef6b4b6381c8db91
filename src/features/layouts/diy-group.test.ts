import { createPinia, setActivePinia } from 'pinia'
import { createApp, h, nextTick, shallowRef } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import type { DiyEntry } from './contract'
import { useAppState } from '@/services/appState'
import DiyGroup from './diy-group.vue'
import { loadBlocks } from './loadBlocks'

let created = 0
const Text = {
  props: ['value'],
  setup(props: { value: DiyEntry }) {
    const instance = ++created
    return () => `${props.value.text}#${instance}`
  },
}
const Broken = () => {
  throw new Error('broken block')
}

vi.mock('./blocks', () => ({
  blocks: {
    Text: { load: () => Promise.resolve({ default: Text }) },
    Coupon: { load: () => Promise.resolve({ default: Text }), addon: 'coupon' },
    Broken: { load: () => Promise.resolve({ default: Broken }) },
    Lost: { load: () => Promise.reject(new Error('no network')) },
  },
}))

beforeEach(() => {
  created = 0
  setActivePinia(createPinia())
})

const text = (controller: string, words: string): DiyEntry => ({ controller, text: words })

async function show(...value: DiyEntry[]) {
  const diyData = shallowRef({ global: {}, value })
  const page = document.createElement('div')
  await loadBlocks(diyData.value)
  createApp({ render: () => h(DiyGroup, { diyData: diyData.value }) }).mount(page)
  const texts = () => [...(page.firstElementChild?.children ?? [])].map(({ textContent }) => textContent)
  return { diyData, texts }
}

test('a block that fails or is unknown leaves an empty place', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const { texts } = await show(
    text('Text', 'a'),
    text('Broken', ''),
    text('Lost', ''),
    text('constructor', ''),
    text('Coupon', 'b'),
    text('Text', 'c'),
  )
  expect(texts()).toEqual(['a#1', '', '', '', '', 'c#2'])
  useAppState().setAddonIsexit({ coupon: 1 })
  await nextTick()
  expect(texts()).toEqual(['a#1', '', '', '', 'b#3', 'c#2'])
})

test('a new layout updates the existing blocks', async () => {
  const { diyData, texts } = await show(text('Text', 'a'), text('Text', 'b'))
  diyData.value = { global: {}, value: [text('Text', 'b'), text('Text', 'a'), text('Text', 'c')] }
  await nextTick()
  expect(texts()).toEqual(['b#1', 'a#2', 'c#3'])
})
