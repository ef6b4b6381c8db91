import { createApp } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import GrowthCard from './GrowthCard.vue'

test('however many levels there are, each card has a colour behind its white text', () => {
  for (let index = 0; index < 12; index++) {
    const page = document.createElement('div')
    const app = createApp(GrowthCard, { index, isOwn: false, growth: 0 })
    app.mount(page)
    onTestFinished(() => app.unmount())
    expect(page.querySelector<HTMLElement>('.growth-card')?.style.backgroundColor).toMatch(/^rgb/)
  }
})
