/*
 * Reads raw records through their contracts, turns them into gifts with the functions of gifts.ts,
 * and checks how the popup shows each kind.
 */
import { expect, test } from 'vitest'
import { birthdayGift, festivalGifts } from '@/features/member/rewardContract'
import { mount } from '@tests/mount'
import { readAs } from '@/platform/json'
import GiftPopup from './GiftPopup.vue'
import { birthdayGiftOf, festivalGiftOf, type Gift } from './gifts'

/**
 * The list holds a second, empty record, and only the first is taken.
 */
const [festival] = readAs([{ activity_name: '迎新采购节' }, {}], festivalGifts.data) ?? []
const birthday = readAs({ nickname: '康宁大药房' }, birthdayGift.data)

test.each([
  ['birthday', birthday && birthdayGiftOf(birthday), '生日贺礼', 'Dear 康宁大药房 生日贺礼'],
  [
    'festival',
    festival && festivalGiftOf(festival, '康宁大药房'),
    '迎新采购节',
    '迎新采购节 Dear 康宁大药房',
  ],
])('a gift for a %s has its own picture and heading', (picture, gift: Gift | undefined, label, order) => {
  const page = mount(GiftPopup, { show: true, gift })
  const popup = page.querySelector('[role=dialog]')
  expect(popup?.ariaLabel).toBe(label)
  expect(popup?.querySelector('img')?.src).toContain(picture)
  // The elements come in document order, whatever the order in the selector, so the text proves
  // that 生日贺礼 stands below the greeting and a festival's title above it.
  const words = popup?.querySelectorAll('.gift-popup__title, .gift-popup__greeting') ?? []
  expect([...words].map(({ textContent }) => textContent.replace(/\s+/g, ' ')).join(' ')).toBe(order)
})
