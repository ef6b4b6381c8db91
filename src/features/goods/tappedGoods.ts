import type { GoodsSku } from './contract'

type Preview = Pick<GoodsSku, 'goods_name' | 'sku_image'>

const tapped = new Map<number, Preview>()

/** Keeps what a card has shown, so that the goods' own screen can begin with it. */
export const rememberTapped = ({ sku_id, goods_name, sku_image, goods_image }: GoodsSku) =>
  tapped.set(sku_id, { goods_name, sku_image: sku_image || goods_image })

export const tappedGoods = (skuId: number | string | undefined) => tapped.get(Number(skuId))
