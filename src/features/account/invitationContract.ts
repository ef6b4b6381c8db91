import { endpoint } from '../../services/endpoint.ts'

/** Next to `data`. */
const noInvitation = {
  invite_code: '',
  /** The path of the QR code. */
  qr_invite_code: '',
}

export const customerInvitation = endpoint('/api/member/inviteQrcode', { extra: noInvitation })
export const salesmanInvitation = endpoint('/staff/api/Salesman/inviteQrcode', { extra: noInvitation })
