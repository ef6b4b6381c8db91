/**
 * Builds the help centre and the notices once, when the module is loaded, from the text tables
 * below. Ids and creation times are derived from an entry's position, so inserting or moving an
 * entry changes those of the entries after it. Times are in seconds, counted back in whole days
 * from today.
 */
const day = 86_400
/** Shortly after midnight: read in a different time zone, the day would be wrong. */
const today = new Date().setHours(0, 30, 0, 0) / 1000

/**
 * Wraps each part in a paragraph without escaping it, which is why a part may contain an image
 * tag.
 */
const html = (...parts: string[]) => parts.map((part) => `<p>${part}</p>`).join('')

/** The help centre: the articles of each class, with a text or an outside address. */
const helpTexts: Record<string, Record<string, string>> = {
  购物指南: {
    怎样下单: html(
      '在首页或分类中找到商品，点击购物车图标选择数量，然后在购物车中结算。',
      '整件商品按整件数量的倍数购买，系统会自动提示起订量。',
    ),
    为什么看不到价格: html(
      '药品价格只对资质齐全的客户开放。请先登录，并在“首营资料”中上传营业执照和许可证。',
      '资质审核通过后，您经营范围内的商品价格会自动显示。',
    ),
    优惠券和满减怎样使用: html('结算时系统会自动选出最合适的优惠券；满减活动无需领取，达到金额自动减免。'),
  },
  配送与售后: {
    多久能收到货: html(
      '当天 16:00 前付款的订单当天出库，省内次日送达，省外 2～3 天送达。',
      '<img src="/upload/advert/710x300/当天出库_省内次日达.jpg" alt="">',
    ),
    怎样申请退货: html('在订单详情中点击“退款”，填写原因并上传照片。药品属特殊商品，非质量问题不予退换。'),
    冷链药品怎样签收: html('请当面核对随货温度记录，温度超出 2～8℃ 时请拒收并联系客服。'),
  },
  资质与发票: {
    需要哪些资质: html(
      '药店：营业执照、药品经营许可证、采购委托书。',
      '诊所：医疗机构执业许可证、采购委托书。',
    ),
    怎样开具发票: html('结算时选择发票类型。电子发票在确认收货后开具，可在“发票列表”中下载。'),
    药品监管部门查询入口: 'https://www.nmpa.gov.cn/',
  },
}

/**
 * Decides which of two fields an article's text goes into: `link_address` for an address,
 * `content` for anything else. The other one stays empty.
 */
const isAddress = (text: string) => text.startsWith('https://')

/**
 * Runs on from one class to the next, so an id is unique in the whole help centre and finds an
 * article without its class.
 */
let lastId = 0
/**
 * `id` has to come before `create_time`, which reads the counter just raised: the first article
 * gets id 1 and is 31 days old, the second gets id 2 and is 32 days old.
 */
export const helpClasses = Object.entries(helpTexts).map(([class_name, texts], index) => ({
  class_id: index + 1,
  class_name,
  articles: Object.entries(texts).map(([title, text]) => ({
    id: ++lastId,
    title,
    link_address: isAddress(text) ? text : '',
    content: isAddress(text) ? '' : text,
    create_time: today - (30 + lastId) * day,
  })),
}))

/**
 * Order matters here: the times are set 4 days apart, so the first notice is 1 day old, the second
 * 5 and the fifth 17.
 */
const noticeTexts: [title: string, info: string, content: string][] = [
  [
    '国庆期间正常发货，冷链次日恢复',
    '10 月 1 日至 3 日暂停冷链药品出库，其他商品照常发货。',
    html(
      '国庆节期间仓库照常出库，客服在线时间为 9:00 至 18:00。',
      '为保证全程温控，10 月 1 日至 3 日暂停冷链药品出库，4 日起恢复。请提前备货。',
    ),
  ],
  [
    '经营许可证到期前 30 天可在线更新',
    '在“首营资料”中重新上传，审核期间不影响采购。',
    html(
      '许可证到期后系统会自动停止供货。请在到期前 30 天内，在客户中心的“首营资料”中上传新证。',
      '审核通常在 1 个工作日内完成，期间可正常采购。',
    ),
  ],
  [
    '部分中成药价格调整',
    '受原料影响，六味地黄丸等 12 个品种自下月起调价。',
    html('受中药材价格影响，六味地黄丸、逍遥丸等 12 个品种自下月 1 日起调价，已下单的订单不受影响。'),
  ],
  ['新增同城配送区域', '城北、滨江两区当天下单当天送达。', html('城北区、滨江区即日起支持同城配送。')],
  [
    '药品追溯码核验说明',
    '收货时请扫描外箱追溯码完成入库。',
    html('依照规定，收货企业需核验药品追溯码。扫描外箱上的条码即可完成入库登记。'),
  ],
]

/** The newest first; the first one stays on top. */
export const notices = noticeTexts.map(([title, info, content], index) => ({
  id: index + 1,
  title,
  info,
  content,
  is_top: index ? 0 : 1,
  create_time: today - (4 * index + 1) * day,
}))
