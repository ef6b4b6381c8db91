/*
 * Reads the seed of an ordinary checkout into a basket, from the cart if cart_ids is given and
 * otherwise from sku_id and num. The goods of each single line are checked for the viewer before
 * the basket's lines are built: own goods first, then the goods tied to them, then the packages.
 */
import type { Member } from '../account/members.ts'
import { skuOf } from '../catalogue/catalogue.ts'
import { tiedTo } from '../catalogue/offers/tieIns.ts'
import { checkGoods } from '../goods/purchase.ts'
import type { Viewer } from '../goods/viewer.ts'
import { Refusal } from '../refusal.ts'
import { packageLines, tiedLines, usualLines, type Basket } from './basket.ts'
import { readNum, type Seed } from './kind.ts'

/** What an ordinary checkout sells: a goods item to buy now, or lines and packages from the cart of the member who orders. */
export function readBasket({ sku_id, num, cart_ids }: Seed, viewer: Viewer, { member_id }: Member): Basket {
  const { lines, packages } = cart_ids
    ? fromCart(cart_ids, viewer, member_id)
    : { lines: [buyNow(sku_id, num)], packages: [] }
  for (const { sku } of lines) {
    checkGoods(sku, viewer)
    const tieIn = tiedTo(sku.goods)
    // The main goods must be among the single lines; having them in a package doesn't count.
    if (tieIn && !lines.some((line) => line.sku.goods === tieIn.main)) {
      throw new Refusal('该商品须与主商品一起购买')
    }
  }
  // The quantity of tied goods follows from that of their main goods.
  const own = usualLines(
    lines.filter(({ sku }) => !tiedTo(sku.goods)),
    viewer,
  )
  return {
    lines: [...own, ...tiedLines(own, viewer), ...packages.flatMap((each) => packageLines(each, viewer))],
    packages,
    cart_ids: cart_ids?.split(',').map(Number) ?? [],
  }
}

function buyNow(sku_id?: string, num?: string) {
  const sku = skuOf(sku_id)
  if (!sku) throw new Refusal('请选择要购买的商品')
  return { sku, num: readNum(num) }
}

function fromCart(cart_ids: string, { shop }: Viewer, cartOwner: number) {
  const ids = cart_ids.split(',').map(Number)
  const isChosen = ({ cart_id }: { cart_id: number }) => ids.includes(cart_id)
  const lines = shop.carts.linesOf(cartOwner).filter(isChosen)
  const packages = shop.carts.setsOf(cartOwner).filter(isChosen)
  // Ids 5,6,7 of which 6 has gone find two entries, and 2 < 3 refuses the whole checkout instead
  // of ordering less than was chosen. An id given twice is refused too.
  if (lines.length + packages.length < ids.length) throw new Refusal('购物车已更新，请重新结算')
  return { lines, packages }
}
