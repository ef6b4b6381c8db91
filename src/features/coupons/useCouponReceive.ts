import { openLogin } from '@/features/account/openLogin'
import { showToast } from '@/platform/dialogs'
import { reasonOf, request } from '@/services/request'
import { isLoggedIn } from '@/services/session'
import { useAction } from '@/ui/form/useAction'
import { receiveCoupon } from './contract'

/** The shop's answer to a customer who wants a coupon. */
interface CouponAnswer {
  coupon_type_id: number
  /** 0: the customer has received it. */
  code: number
  message: string
  /** Whether the customer has a coupon of this type now, new or from before. Absent if the shop doesn't say. */
  isHeld?: boolean
}

interface Options {
  /** Where a visitor comes back to after logging in, with its parameters. */
  returnRoute: () => string
  /** Not called when there was no answer. */
  answered?: (answer: CouponAnswer) => void
  /** The toast for an answer. */
  words?: (answer: CouponAnswer) => string
}

const usualWords = (answer: CouponAnswer) => (answer.code === 0 ? '领取成功' : reasonOf(answer))

/** `run(coupon_type_id)` receives a coupon, one at a time. */
export const useCouponReceive = ({ returnRoute, answered, words = usualWords }: Options) =>
  useAction(async (coupon_type_id: number) => {
    if (!isLoggedIn()) {
      void openLogin(returnRoute())
      return
    }
    const {
      code,
      message,
      data,
      answered: isAnswered,
    } = await request(receiveCoupon, { coupon_type_id, get_type: 2 })
    const answer = {
      coupon_type_id,
      code,
      message,
      isHeld: data.is_exist < 0 ? undefined : data.is_exist === 1,
    }
    if (isAnswered) answered?.(answer)
    showToast({ title: isAnswered ? words(answer) : message })
  })
