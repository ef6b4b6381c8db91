import { customerInvitation, salesmanInvitation } from '../../src/features/account/invitationContract.ts'
import { ok, on } from '../protocol.ts'
import type { Member } from './members.ts'

/** A QR code that opens the home screen with the inviter in `scene`. */
function invitation(origin: string, kind: 'm' | 'salesman_id', id: number) {
  const link = `${origin}/pages/index/index/index?scene=${kind}-${id}`
  return { invite_code: String(id), qr_invite_code: `upload/qrcode/${encodeURIComponent(link)}.png` }
}

/** A picture with a QR code that opens an address with the member as the inviter. */
export function posterOf({ member_id, nickname }: Member, address: string) {
  const link = `${address}?scene=source_member-${member_id}`
  return `upload/poster/${encodeURIComponent(`${nickname}/${link}`)}.png`
}

export const invitationRoutes = [
  on(customerInvitation, ({ member, origin }) => ok(null, invitation(origin, 'm', member().member_id))),
  on(salesmanInvitation, ({ salesman, origin }) =>
    ok(null, invitation(origin, 'salesman_id', salesman().member_id)),
  ),
]
