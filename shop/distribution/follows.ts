import { goodsNamed, type Goods } from '../catalogue/catalogue.ts'
import { Refusal } from '../refusal.ts'

interface Follow {
  collect_id: number
  member_id: number
  goods: Goods
}

/** The distribution goods that members follow. */
export function createFollows() {
  const follows = new Map<number, Follow>()
  let lastId = 0

  const of = (member_id: number | undefined, goods: Goods) =>
    [...follows.values()].find((follow) => follow.member_id === member_id && follow.goods === goods)

  function add(member_id: number, goods: Goods) {
    const follow = of(member_id, goods) ?? { collect_id: ++lastId, member_id, goods }
    follows.set(follow.collect_id, follow)
    return follow.collect_id
  }
  for (const name of ['六味地黄丸', '缬沙坦胶囊', '维生素E软胶囊']) add(101, goodsNamed(name))

  return {
    of,
    add,
    /** The newest first. */
    all: (member_id: number) =>
      [...follows.values()].filter((follow) => follow.member_id === member_id).reverse(),
    remove(member_id: number, collect_id: number) {
      if (follows.get(collect_id)?.member_id !== member_id) throw new Refusal('您还没有关注该商品')
      follows.delete(collect_id)
    },
  }
}
