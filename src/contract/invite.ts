/** Next to `data`. */
interface Invitation {
  invite_code: string
  /** The path of the QR code. */
  qr_invite_code: string
}

export interface InviteEndpoints {
  '/api/member/inviteQrcode': { extra: Invitation }
  '/staff/api/Salesman/inviteQrcode': { extra: Invitation }
}
