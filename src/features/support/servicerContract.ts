import { endpoint } from '../../services/endpoint.ts'

/** How customers reach the shop's service. */
export const noKefuConfig = {
  /** "0": the platform's own contact button is off. */
  weapp: '',
  /** 1: the shop's own chat. */
  system: 0,
  /** 1: an outside chat at `open_url`. */
  open: 0,
  open_url: '',
  /** The platform's chat, by address and corporation. */
  wechat_url: '',
  corpId: '',
}
export const servicerConfig = endpoint('/api/config/servicer', { strict: true, data: noKefuConfig })
