/*
 * Mounts a single address card and checks that the mark of the default address and the button for
 * deletion exclude each other. Types 1 and 2 are both covered, as the rule is the same for each.
 */
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import { noAddress } from '@/features/address/contract'
import AddressCard from './AddressCard.vue'

test.each([
  ['a default address', 1, 1, 'true', false],
  ['another address', 1, 0, 'false', true],
  ['a default address for local delivery', 2, 1, 'true', false],
  ['another address for local delivery', 2, 0, 'false', true],
])(
  '%s looks like one, and only those that aren’t can be deleted',
  (_, type, is_default, pressed, deletable) => {
    const page = mount(AddressCard, { address: { ...noAddress, id: 7, type, is_default } })
    expect(page.querySelector('[aria-pressed]')?.ariaPressed).toBe(pressed)
    expect(page.textContent.includes('删除')).toBe(deletable)
  },
)
