/*
 * Gives links to the documents of a goods item. PDFs are written into the shop's uploads when they
 * are first asked for, whereas scans link to fixed paths.
 */
import type { GoodsDocument } from '../../src/features/orders/contract.ts'
import { goodsById } from '../catalogue/catalogue.ts'
import type { ShopState } from '../state.ts'
import { writePdf } from '../uploads/pdf.ts'

/** The files that the shop keeps for a goods item. Services have none. */
export function documentsOf({ uploads }: ShopState, goods_id: number | string | undefined, origin: string) {
  const goods = goodsById(goods_id)
  if (!goods || goods.virtual) return { product_data: null, inspection_data: null }

  const text = (title: string): GoodsDocument => {
    const path = `upload/document/${goods.goods_id}/${title}.pdf`
    // The path contains the goods id, so each item has its own file, and later calls reuse it.
    if (!uploads.has(path)) uploads.set(path, writePdf(`${title}（示例）`, goods.name, goods.maker))
    return { name: `${goods.name}${title}`, type: 'pdf', path: `${origin}/${path}` }
  }
  // Without a goods id in the path, all goods share these scans.
  const scan = (title: string, type: string): GoodsDocument => ({
    name: title,
    type,
    path: `${origin}/upload/licence/${title}.${type}`,
  })
  return {
    product_data: [text('说明书'), scan('药品注册批件', 'png'), scan('生产企业许可证', 'jpg')],
    inspection_data: [text('出厂检验报告')],
  }
}
