/*
 * Builds invitation codes for members and salesmen, both from the member id but with different
 * scene prefixes.
 */
import type { Handlers } from '../protocol.ts'

/** A QR code that opens the home screen with the inviter in `scene`. */
const qrCode = (origin: string, scene: string) => {
  const link = `${origin}/pages/index/index/index?scene=${scene}`
  // Encoding turns the link's slashes into %2F, so the whole link becomes a single file name under
  // upload/qrcode.
  return `upload/qrcode/${encodeURIComponent(link)}.png`
}

export const inviteEndpoints: Handlers = {
  '/api/member/inviteQrcode': ({ member, origin }) => {
    const code = String(member().member_id)
    return { invite_code: code, qr_invite_code: qrCode(origin, `m-${code}`) }
  },
  '/staff/api/Salesman/inviteQrcode': ({ salesman, origin }) => {
    const code = String(salesman().member_id)
    return { invite_code: code, qr_invite_code: qrCode(origin, `salesman_id-${code}`) }
  },
}
