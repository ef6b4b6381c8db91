import { prizeGoodsOf, type BlindBoxInfo } from '@/features/games/blindBox/contract'
import { goodsDetail } from '@/features/goods/detailContract'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import type { IfStillHere } from '@/platform/screens'
import { request } from '@/services/request'

/** Asks a customer for the papers without which no prize could be sent to him. */
export async function lacksPapers(info: BlindBoxInfo, ifStillHere: IfStillHere) {
  const [prize] = prizeGoodsOf(info)
  const reply = prize && (await request(goodsDetail, { sku_id: prize.sku_id }))
  const sale_control = reply?.data?.goods_sku_detail?.sale_control
  if (!sale_control?.popup_type) return false
  await ifStillHere(() => openLoginAuth(sale_control))
  return true
}
