import { boxPrizes } from '@/features/games/blindBox/contract'
import { useDoubt } from '@/features/member/useDoubt'
import { request } from '@/services/request'

/** Where a customer finds what was in his boxes. */
export const prizesOf = (blindbox_id: number) =>
  `/otherpages/blindBox/my_prize/my_prize?blindbox_id=${blindbox_id}` as const

/** The box that the customer has ordered last, until he knows whether it is his. Then he has its prize. */
export const useLastBox = (blindbox_id: number) =>
  useDoubt(
    {
      kind: `blindbox ${blindbox_id}`,
      about: { id: 0 },
      async ask({ id }) {
        const { code, data } = await request(boxPrizes, { blindbox_id, diff: '1', page: 1, page_size: 50 })
        const prize = data.list.find(({ blindbox_goods_id }) => blindbox_goods_id === id)
        return code < 0 ? undefined : (prize?.out_trade_no ?? false)
      },
    },
    { name: '盲盒订单', records: () => prizesOf(blindbox_id) },
  )
