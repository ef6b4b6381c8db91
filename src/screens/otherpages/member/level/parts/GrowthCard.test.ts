/*
 * Mounts the growth card alone to check its colour for any level and when its progress bar
 * appears.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import GrowthCard from './GrowthCard.vue'

function show(card: { index: number; ahead?: { text: string; rate?: number } }) {
  return mount(GrowthCard, { isOwn: false, growth: 0, ...card })
}

test('however many levels there are, each card has a colour behind its white text', () => {
  for (let index = 0; index < 12; index++) {
    const card = show({ index }).querySelector<HTMLElement>('.growth-card')
    // A level beyond the available colours would leave this empty and the white text unreadable.
    expect(card?.style.backgroundColor).toMatch(/^rgb/)
  }
})

test('a customer without any growth sees an empty bar, and a customer at the top sees none', () => {
  const barFor = (rate?: number) =>
    show({ index: 0, ahead: { text: '', rate } }).querySelector('[role=progressbar]')
  // A rate of 0 is still a rate. Only an absent one removes the bar.
  expect(barFor(0)?.getAttribute('aria-valuenow')).toBe('0')
  expect(barFor()).toBeNull()
})
