import { readAs } from '@/platform/json'
import type { Order } from '../contract'

const noVerification = {
  /** 0: the code can still be used; 2: a refund was asked for. */
  is_veirfy: -1,
  total_verify_num: 0,
  verify_num: 0,
  /** In seconds; 0: never. */
  expire_time: 0,
  verify_record: [{ verifier_name: '', verify_time: 0 }],
}

/** How far goods with a verification code have been used. */
export const verificationOf = ({ virtual_goods }: Pick<Order, 'virtual_goods'>) =>
  readAs(virtual_goods, noVerification)

const noCards = [{ card_info: { cardno: '', password: '' } }]

export const cardsOf = ({ virtual_goods }: Pick<Order, 'virtual_goods'>) =>
  readAs(virtual_goods, noCards).map(({ card_info }) => card_info)
