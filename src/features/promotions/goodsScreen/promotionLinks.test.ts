/*
 * Follows the links that lead back to a promotion's goods: the one shared with friends and the one
 * used after logging in. `opening` mounts `useGoodsScreen` with a stubbed `fetch` and notes which
 * ids the shop is asked for. The table opens each address, then opens the links that the screen
 * itself gives, and expects requests for the same goods. The request for another size and the
 * topic of the chat are checked along the way.
 */
import { createApp } from 'vue'
import { expect, test, vi } from 'vitest'
import { useGoodsScreen } from '@/features/goods/detail/useGoodsScreen'
import type { SkuRecord } from '@/features/goods/sku/modes'
import { parseAddress, push, topScreen } from '@/platform/screens'
import { bargainScreen } from '../bargain/goodsScreen'
import { getfreeScreen } from '../getfree/goodsScreen'
import { groupbuyScreen } from '../groupbuy/goodsScreen'
import { pinfanScreen } from '../pinfan/goodsScreen'
import { pintuanScreen } from '../pintuan/goodsScreen'
import { presaleScreen } from '../presale/goodsScreen'
import { seckillScreen } from '../seckill/goodsScreen'
import { topicGoodsScreen } from '../topic/goodsScreen'
import type { PromotionScreenRules } from './promotionScreen'

/** The promotion has the id 7, and its goods have others. */
const ids = {
  seckill_id: 7,
  groupbuy_id: 7,
  pintuan_id: 7,
  bargain_id: 7,
  presale_id: 7,
  topic_id: 1,
  id: 2,
  goods_id: 3,
  sku_id: 70,
}
/**
 * The end of a flash sale is counted in seconds of the day, so 86,400 lasts until midnight. The
 * `end_time` of 2000 lies after the shop's time of 1000 in the answer below.
 */
const always = { seckill_end_time: 86_400, end_time: 2000 }

/** Opens an address. Returns what the shop is asked for, then and for a different size, and where the screen's links lead. */
const opening =
  <Sku extends SkuRecord>(rules: PromotionScreenRules<Sku>) =>
  async (address: string) => {
    // `asked` keeps the fields of the request for the goods, `chosen` those of the request for
    // another size.
    let [asked, chosen] = [{}, {}]
    vi.stubGlobal('fetch', (path: string, { body = '' }: { body?: string }) => {
      const fields = Object.fromEntries(new URLSearchParams(body))
      // There is no slash before `goods`, because the ending also has to match `seckillgoods/info`
      // and `topicgoods/info`.
      if (path.endsWith('goods/info')) chosen = fields
      // Everything but the goods stays unanswered.
      if (!path.endsWith('/detail')) return new Promise(() => undefined)
      asked = fields
      const data = { goods_sku_detail: { ...ids, ...always } }
      return Promise.resolve(Response.json({ code: 0, timestamp: 1000, data }))
    })
    // The screen isn't given its address as a parameter, so the address has to be pushed before
    // mounting.
    push(parseAddress(address))
    let screen: ReturnType<typeof useGoodsScreen<Sku>> | undefined
    const app = createApp({
      setup() {
        screen = useGoodsScreen(rules)
        return () => undefined
      },
    })
    app.mount(document.createElement('div'))
    const goods = await vi.waitUntil(() => screen?.record.data)
    // This request is never answered, so awaiting it would hang. Its fields are already in
    // `chosen` when `fetch` is called.
    void rules.skuRules.reload(goods, 71)
    const links = [topScreen.value.share?.().path ?? '', screen?.returnRoute.value ?? '']
    app.unmount()
    return { asked, chosen, links, group: goods.group_id, topic: rules.service.topic(goods) }
  }

const bargain = bargainScreen(() => Promise.resolve(true))

// The huangou address shows the group-buy's screen under another route, so it expects
// `groupbuy_id` and the chat type of a group-buy. A topic has no chat type, and its chat names the
// SKU alone.
test.each([
  ['seckill/detail/detail?id=7', opening(seckillScreen), { seckill_id: '7' }, 'seckill'],
  ['topics/goods_detail/goods_detail?id=7', opening(topicGoodsScreen), { topic_id: '7' }, undefined],
  ['groupbuy/detail/detail?id=7', opening(groupbuyScreen), { groupbuy_id: '7' }, 'groupbuy'],
  ['huangou/detail/detail?id=7', opening(getfreeScreen), { groupbuy_id: '7' }, 'groupbuy'],
  ['pintuan/detail/detail?id=7&group_id=9', opening(pintuanScreen), { pintuan_id: '7' }, 'pintuan'],
  ['rebate/rebate/detail?id=7&group_id=9', opening(pinfanScreen), { pintuan_id: '7' }, 'pintuan'],
  ['bargain/detail/detail?id=7', opening(bargain), { bargain_id: '7' }, 'bargain'],
  ['presale/detail/detail?id=7', opening(presaleScreen), { id: '7' }, 'presale'],
])(
  'links from %s lead to the same goods, and the chat is about these',
  async (address, open, fields, type) => {
    const path = `/promotionpages/${address}`
    const { asked, chosen, links, group, topic } = await open(path)
    // The goods have the ids 2, 3 and 70, so a request that uses one of these in place of the
    // promotion's 7 fails.
    expect(asked).toMatchObject(fields)
    // The id of goods in a topic only stands for one size.
    expect(chosen).toMatchObject({ ...fields, ...('topic_id' in fields && { topic_id: '1' }), sku_id: '71' })
    expect(topic).toEqual({ sku_id: 70, ...(type && { type, type_id: 7 }) })
    const [shared = '', afterLogin = ''] = links
    for (const link of links) expect(parseAddress(link).path).toBe(parseAddress(path).path)
    // Friends join the same group.
    expect(await open(shared)).toMatchObject({ asked: fields, group })
    // The group isn't compared for the link after logging in, only the promotion.
    expect((await open(afterLogin)).asked).toMatchObject(fields)
  },
)
