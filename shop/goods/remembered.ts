import { goodsNamed, mainSku, type Sku } from '../catalogue/catalogue.ts'

interface View {
  id: number
  sku: Sku
  /** In seconds. */
  time: number
}

/** The goods that customers followed and viewed before the shop started, the newest first, by member id. */
const seeds: Record<number, { followed: string[]; viewed: string[][] }> = {
  101: {
    followed: [
      '板蓝根颗粒',
      '布洛芬缓释胶囊',
      '六味地黄丸',
      '血糖试纸',
      '阿莫西林胶囊',
      '藿香正气口服液',
      '医用纱布块',
      '乳清蛋白粉',
      '急支糖浆',
      '逍遥丸',
      '双黄连口服液',
    ],
    // One list for each day, yesterday's first.
    viewed: [
      ['板蓝根颗粒', '阿莫西林胶囊', '维生素E软胶囊', '盐酸西替利嗪片'],
      ['布洛芬缓释胶囊', '归脾丸', '雾化器'],
      ['六味地黄丸', '生脉饮', '益生菌冻干粉', '碘伏消毒液', '蓝芩口服液'],
    ],
  },
  104: {
    followed: ['一次性使用输液器', '阿莫西林胶囊', '雾化器'],
    viewed: [['阿莫西林胶囊', '一次性使用输液器'], ['布洛芬缓释胶囊']],
  },
}

const day = 86_400
const skuNamed = (name: string) => mainSku(goodsNamed(name))

/** The goods that members follow, and those they have looked at, by the member's id. */
export function createRemembered() {
  let lastId = 0
  const now = Math.floor(Date.now() / 1000)
  const followed = new Map<number, Sku[]>()
  const viewed = new Map<number, View[]>()
  for (const [id, seed] of Object.entries(seeds)) {
    followed.set(Number(id), seed.followed.map(skuNamed))
    viewed.set(
      Number(id),
      seed.viewed.flatMap((names, days) =>
        names.map((name, index) => ({
          id: ++lastId,
          sku: skuNamed(name),
          time: now - (days + 1) * day - index * 60,
        })),
      ),
    )
  }
  const followedBy = (member_id: number) => followed.get(member_id) ?? []
  const viewedBy = (member_id: number) => viewed.get(member_id) ?? []
  return {
    followedBy,
    viewedBy,
    unfollow(member_id: number, goods_id: number) {
      const rest = followedBy(member_id).filter(({ goods }) => goods.goods_id !== goods_id)
      const isKnown = rest.length < followedBy(member_id).length
      followed.set(member_id, rest)
      return isKnown
    },
    /** Looking again moves the entry to the top. */
    view(member_id: number, sku: Sku) {
      const views = viewedBy(member_id)
      const id = views.find((view) => view.sku === sku)?.id ?? ++lastId
      const view = { id, sku, time: Math.floor(Date.now() / 1000) }
      viewed.set(member_id, [view, ...views.filter((other) => other.id !== id)])
    },
    forget(member_id: number, ids: readonly number[]) {
      viewed.set(
        member_id,
        viewedBy(member_id).filter(({ id }) => !ids.includes(id)),
      )
    },
  }
}
