/**
 * Holds the banners for each advert keyword, built by one helper that completes the picture's
 * path. An advert with a wap_url carries its link as a JSON string with name and address; without
 * one, adv_url stays an empty string.
 */
const advert = (picture: string, background: string, name = '', wap_url = '') => ({
  adv_image: `upload/advert/${picture}.jpg`,
  background,
  adv_url: wap_url && JSON.stringify({ name, wap_url }),
})

const goodsList = '/pages/goods/list/list'

/** By keyword. */
export const adverts: Partial<Record<string, ReturnType<typeof advert>[]>> = {
  QX_SECKILL: [advert('750x300/限时秒杀_每日六场低至六五折', '#e5533d')],
  QX_TOPIC: [
    advert('750x300/冬季感冒专题_多买多省', '#2f7de1', '感冒用药', goodsList),
    advert('750x300/胃肠健康专题_厂家直供', '#16a394', '胃肠用药', goodsList),
  ],
  QX_GROUPBUY: [advert('750x300/量大价优_整件团购', '#f08a2c')],
  QX_PINTUAN: [advert('750x300/拼团采购_两人成团', '#e0568b')],
  QX_PINFAN: [advert('750x300/拼团返利_未中也有礼', '#7a68d8')],
  QX_PRESALE: [advert('750x300/新品预售_定金膨胀', '#3aa655')],
  QX_BLINDBOX: [advert('750x300/药店盲盒_惊喜好礼', '#7a68d8')],
  QX_RECHARGE: [advert('750x950/余额充值_充得多送得多', '#1c5db8')],
}
