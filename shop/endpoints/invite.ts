import type { Handlers } from '../protocol.ts'

/** The code leads to the home screen, which keeps who invited the customer. */
const qrCode = (origin: string, scene: string) => {
  const link = `${origin}/pages/index/index/index?scene=${scene}`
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
