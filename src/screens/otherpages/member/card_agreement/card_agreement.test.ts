/*
 * Opens the agreement once above the card shop and once on its own, and checks its title and where
 * the back button leads. Both rows must end with the same two screens, whatever was below at the
 * start.
 */
import { expect, test } from 'vitest'
import { handleBack, openScreens, parseAddress, push, relaunch, topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import CardAgreement from './card_agreement.vue'

const path = '/otherpages/member'

test.each([
  ['the cards', [`${path}/card_buy/card_buy`]],
  ['a link', []],
])('the agreement, opened from %s, has its own title and leads back to the cards', async (_, below) => {
  // The stack of screens outlives a test, so each row starts over with '/' alone.
  relaunch({ path: '/', query: {} })
  for (const address of below) push(parseAddress(address))
  const { shows } = openScreen(CardAgreement, `${path}/card_agreement/card_agreement`, {
    'membercard/agreement': { title: '采购卡协议', content: '<p>自支付成功之时起生效</p>' },
  })
  await shows('自支付成功之时起生效')
  expect(topScreen.value.title).toBe('采购卡协议')
  // Otherwise the title bar would also take its usual step back.
  expect(handleBack()).toBe(true)
  // Over the cards, a second card_buy would be wrong; from a link, card_buy has to be put in. The
  // whole list is compared to catch both.
  await expect
    .poll(() => openScreens.value.map((screen) => screen.path))
    .toEqual(['/', `${path}/card_buy/card_buy`])
})
