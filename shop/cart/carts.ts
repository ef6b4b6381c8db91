import { mainSku, type Goods, type Sku } from '../catalogue/catalogue.ts'
import { packages, type Package } from '../catalogue/offers/bundlings.ts'
import { tieInOf } from '../catalogue/offers/tieIns.ts'

interface CartLine {
  cart_id: number
  member_id: number
  sku: Sku
  num: number
}

interface CartPackage {
  cart_id: number
  member_id: number
  pack: Package
  num: number
}

/** What all customers have in their carts. */
export function createCarts() {
  let lines: CartLine[] = []
  let sets: CartPackage[] = []
  let lastId = 0

  const linesOf = (member_id?: number) => lines.filter((line) => line.member_id === member_id)
  const lineOf = (member_id: number, sku: Sku) => linesOf(member_id).find((line) => line.sku === sku)

  const setsOf = (member_id?: number) => sets.filter((set) => set.member_id === member_id)

  /** Adjusts the quantities of the goods that are only sold together with these main goods. */
  function tie(member_id: number, main: Goods) {
    const tieIn = tieInOf(main)
    if (!tieIn) return
    const bought = linesOf(member_id).filter(({ sku }) => sku.goods === main)
    const times = Math.floor(bought.reduce((sum, { num }) => sum + num, 0) / tieIn.count)
    for (const { goods, count } of tieIn.others) set(member_id, mainSku(goods), times * count)
  }

  /** Sets a quantity; 0 removes the line. */
  function set(member_id: number, sku: Sku, num: number) {
    const line = lineOf(member_id, sku)
    if (!num) lines = lines.filter((other) => other !== line)
    else if (line) line.num = num
    else lines.push({ cart_id: ++lastId, member_id, sku, num })
  }

  return {
    linesOf,
    lineOf,
    setsOf,
    /** The number of lines and packages. */
    countOf: (member_id?: number) => linesOf(member_id).length + setsOf(member_id).length,

    /** Sets the quantity of a goods item, and of what is only sold with it. */
    put(member_id: number, sku: Sku, num: number) {
      set(member_id, sku, num)
      tie(member_id, sku.goods)
    },

    /** Sets the quantity of a package; 0 removes it. */
    putPackage(member_id: number, pack: Package, num: number) {
      const known = sets.find((set) => set.member_id === member_id && set.pack === pack)
      if (!num) sets = sets.filter((set) => set !== known)
      else if (known) known.num = num
      else sets.push({ cart_id: ++lastId, member_id, pack, num })
    },

    /** Removes lines and packages, and returns how many there were. */
    remove(member_id: number, ids: number[]) {
      const isGone = (item: CartLine | CartPackage) =>
        item.member_id === member_id && ids.includes(item.cart_id)
      const gone = [...lines, ...sets].filter(isGone)
      const goods = lines.filter(isGone).map(({ sku }) => sku.goods)
      lines = lines.filter((line) => !isGone(line))
      sets = sets.filter((set) => !isGone(set))
      for (const each of goods) tie(member_id, each)
      return gone.length
    },
  }
}

export const packageOf = (id?: string) => packages.find(({ bl_id }) => bl_id === Number(id))
