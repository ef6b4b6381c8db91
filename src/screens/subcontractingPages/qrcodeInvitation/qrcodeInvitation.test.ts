/*
 * Opens the invitation screen for customers and for salesmen. Both answers are always prepared,
 * with different codes, so a screen that asks the wrong path shows the wrong picture.
 */
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import Invitation from './qrcodeInvitation.vue'

const invitation = (of: string) => ({ code: 0, invite_code: of, qr_invite_code: `upload/${of}.png` })

test.each([
  ['customers', '', '您的邀请码 A7K2 点击即可复制 点击预览保存', 'A7K2.png'],
  ['salesmen', '?ifSalesman=true', '您的邀请二维码 点击预览保存', 'S9.png'],
])('an invitation for %s shows its own code, which can be saved', async (_, query, text, picture) => {
  const address = `/subcontractingPages/qrcodeInvitation/qrcodeInvitation${query}`
  const { qr_invite_code } = invitation('S9')
  // Salesmen have no letters to copy.
  const answers = {
    'member/inviteQrcode': invitation('A7K2'),
    'Salesman/inviteQrcode': { code: 0, qr_invite_code },
  }
  // The popups are mounted along with the screen, because the button for saving appears only after
  // the preview is tapped.
  const screen = openScreen(withPopups(Invitation), address, answers)
  await screen.shows(text)
  expect(screen.page.querySelector('img')?.src).toContain(picture)
  await screen.tap('点击预览保存')
  await screen.control('保存图片')
})
