import { computed, ref } from 'vue'
import { keepSharer } from '@/features/account/inviter'
import { useMemberId } from '@/features/member/useMemberId'
import { openLoginAuth } from '@/features/qualifications/openLoginAuth'
import { readAs } from '@/platform/json'
import {
  formatAddress,
  isOnTop,
  onShareAppMessage,
  onShow,
  useScreen,
  useStillHere,
} from '@/platform/screens'
import { appState } from '@/services/appState'
import type { Reply } from '@/services/endpoint'
import { leaveTo } from '@/services/navigation'
import { img } from '@/services/pictures'
import { request } from '@/services/request'
import { entryRoute } from '@/services/routeTable'
import { useLoad, type Load } from '@/ui/states/useLoad'
import { useCartProvide } from '../cards/useCartProvide'
import { addFootprint, countClick, noGoodsRecord } from '../detailContract'
import { keepChoice } from '../sku/keepChoice'
import { promotionOf, type SkuRecord } from '../sku/modes'
import { leavePromotion } from '../sku/otherScreens'
import { ordinary, prepareSku, type PreparedSku } from '../sku/prepareSku'
import { tappedGoods } from '../tappedGoods'
import { readParameters, testPayment } from './parameters'
import type { GoodsScreenRules } from './screenRules'

/** The goods item of a screen, and what the screen does with it whatever promotion it is in. */
export function useGoodsScreen<Sku extends SkuRecord>(rules: GoodsScreenRules<Sku>) {
  type Goods = PreparedSku<Sku> | undefined
  const screen = useScreen()
  const ifStillHere = useStillHere()
  const { ids: given, sharer, isForTests, preview } = readParameters(screen.query, rules.ids)
  keepSharer(sharer)
  if (isForTests) testPayment.set(1)

  const record: Load<Goods> = useLoad(ask, {
    succeeded: ({ data }) => Boolean(data),
    loaded,
    mayEnd: true,
    lazy: true,
  })

  async function ask(): Promise<Reply<Goods>> {
    const reply = await rules.load(ids.value)
    const fresh = prepareSku(reply, rules.skuRules)
    const chosen = () => record.data
    const goods =
      fresh && (await keepChoice(withGroup(fresh, chosen()?.group_id), chosen, promotionOf(rules.skuRules)))
    // The shop has answered that there are no such goods. A refusal is shown instead.
    if (!goods && reply.code >= 0) ifStillHere(() => leaveTo(entryRoute))
    return { ...reply, data: goods && { ...goods, preview } }
  }

  /** Each show is a visit, which begins when the goods have loaded. */
  let isNewVisit = true
  onShow(() => (isNewVisit = true))

  function loaded({ data: goods, timestamp }: Reply<Goods>) {
    if (!goods || !isOnTop(screen) || rules.leave?.(goods)) return
    screen.title = goods.goods_name
    if (isNewVisit) beginVisit(goods)
    if (rules.over && !goods.endsAt) leavePromotion(goods.sku_id, rules.over(goods, timestamp), ifStillHere)
  }

  /** What the goods cost depends on whether the customer joins a group or starts one. */
  function withGroup(goods: PreparedSku<Sku>, group_id = goods.group_id) {
    const joined = { ...goods, group_id }
    return { ...joined, show_price: rules.skuRules.price(joined) }
  }
  function chooseGroup(group_id: number) {
    if (record.data) record.data = withGroup(record.data, group_id)
  }

  function beginVisit({ goods_id, sku_id, sale_control }: PreparedSku<Sku>) {
    isNewVisit = false
    if (sale_control?.popup_type) ifStillHere(() => openLoginAuth(sale_control))
    if (preview) return
    void request(countClick, { sku_id })
    void request(addFootprint, { goods_id, sku_id })
  }

  /** The parameters that name the goods, with the specification that the user has chosen. */
  const ids = computed(() =>
    'sku_id' in given && record.data ? { ...given, sku_id: String(record.data.sku_id) } : given,
  )
  const addressWith = (names: readonly string[], more = {}) => {
    const chosen = Object.fromEntries(names.map((name) => [name, ids.value[name] ?? '']))
    return formatAddress({ path: rules.route, query: { ...chosen, ...more } })
  }

  const memberId = preview ? ref(0) : useMemberId()
  onShareAppMessage(() => ({
    title: goods.value?.sku_name ?? '',
    imageUrl: img(goods.value?.sku_image),
    path: addressWith(rules.sharedIds, memberId.value ? { source_member: String(memberId.value) } : {}),
  }))

  if (!preview) {
    useCartProvide()
    onShow(() => void appState.getAddonIsexit())
  }

  /** What the card has shown, until the record is there. */
  const preliminary = computed(() => {
    const known = tappedGoods(given.sku_id)
    if (!known) return undefined
    const { sku_image: sku_images } = known
    // Without `goods_spec_format` there is only one slide: the picture that the phone already has.
    const shown = { ...known, sku_images, goods_attr_format: [], goods_spec_format: undefined }
    const goods_sku_detail = readAs(shown, noGoodsRecord)
    return prepareSku({ timestamp: Date.now() / 1000, data: { goods_sku_detail } }, ordinary)
  })
  /** When the shop refuses to show the goods, only its reason is shown. */
  const isRefused = () => record.failure !== undefined && !record.lost
  const goods = computed(() => record.data ?? (isRefused() ? undefined : preliminary.value))
  screen.title = goods.value?.goods_name ?? screen.title

  void record.load()

  return {
    record,
    goods,
    chooseGroup,
    isPreview: preview !== 0,
    memberId,
    /** Where a visitor comes back to after logging in. */
    returnRoute: computed(() => addressWith(rules.returnIds)),
  }
}
