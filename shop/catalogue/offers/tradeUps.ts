import { toCents } from '../../../src/services/money.ts'
import { goodsNamed, type Goods } from '../catalogue.ts'

/** A customer who buys `count` may take `num` of the offered goods for `price` each, in cents. */
interface TradeUpStep {
  count: number
  num: number
  price: number
}

export interface TradeUpOffer {
  goods: Goods
  /** If there are several steps, the last one that is reached applies. */
  steps: TradeUpStep[]
  /** The most units; 0 for no limit. */
  limit: number
}

const step = (count: number, num: number, yuan: number): TradeUpStep => ({ count, num, price: toCents(yuan) })

const offer = (name: string, steps: TradeUpStep[], limit = 0): TradeUpOffer => ({
  goods: goodsNamed(name),
  steps,
  limit,
})

const table: Record<string, TradeUpOffer[]> = {
  复方感冒灵颗粒: [offer('口服补液盐散', [step(10, 1, 1)], 5)],
  阿托伐他汀钙片: [offer('阿托伐他汀钙片', [step(10, 1, 1.5)], 3)],
  复方丹参片: [offer('菊花决明子茶', [step(5, 1, 4.9)]), offer('桂圆枸杞膏', [step(10, 1, 9.9)], 2)],
  奥美拉唑肠溶胶囊: [offer('蒙脱石散', [step(10, 1, 3), step(30, 4, 2.5), step(60, 10, 2)])],
  液体钙软胶囊: [
    offer('液体钙软胶囊', [step(3, 1, 19.9), step(6, 3, 15)]),
    offer('维生素D滴剂', [step(5, 1, 9.9), step(10, 3, 6)]),
  ],
  医用丁腈检查手套: [
    offer('免洗手消毒凝胶', [step(4, 1, 5)]),
    offer('防水创可贴', [step(2, 1, 1)]),
    offer('热敷贴', [step(6, 1, 3)]),
  ],
}

/** How many of the offered kinds a customer may take, if not all. */
const kinds: Record<string, number> = { 复方丹参片: 1, 医用丁腈检查手套: 2 }

const tradeUps = new Map(
  Object.entries(table).map(([name, offers]) => [goodsNamed(name), { kinds: kinds[name] ?? 0, offers }]),
)

export const tradeUpOf = (goods: Goods) => tradeUps.get(goods)
