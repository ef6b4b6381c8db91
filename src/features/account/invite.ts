/** Next to `data`. */
type Invitation = typeof noInvitation
export const noInvitation = {
  invite_code: '',
  /** The path of the QR code. */
  qr_invite_code: '',
}

export interface InviteEndpoints {
  '/api/member/inviteQrcode': { extra: Invitation }
  '/staff/api/Salesman/inviteQrcode': { extra: Invitation }
}
