export interface Advert {
  adv_image?: string
  /** The colour behind the picture. */
  background?: string
  /** The JSON text of a `DiyLink`, or empty. */
  adv_url?: string
}

export interface AdvEndpoints {
  /** `keyword` names the place, such as "QX_SECKILL". */
  '/api/adv/detail': { fields: { keyword: string }; data: { adv_list?: Advert[] } }
}
