import { createApp } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import GrowthCard from './GrowthCard.vue'

function show(card: { index: number; ahead?: { text: string; rate?: number } }) {
  const page = document.createElement('div')
  const app = createApp(GrowthCard, { isOwn: false, growth: 0, ...card })
  app.mount(page)
  onTestFinished(() => app.unmount())
  return page
}

test('however many levels there are, each card has a colour behind its white text', () => {
  for (let index = 0; index < 12; index++) {
    const card = show({ index }).querySelector<HTMLElement>('.growth-card')
    expect(card?.style.backgroundColor).toMatch(/^rgb/)
  }
})

test('a customer without any growth sees an empty bar, and a customer at the top sees none', () => {
  const barFor = (rate?: number) =>
    show({ index: 0, ahead: { text: '', rate } }).querySelector('[role=progressbar]')
  expect(barFor(0)?.getAttribute('aria-valuenow')).toBe('0')
  expect(barFor()).toBeNull()
})
