import { anything, optional } from '../../platform/json.ts'
import { endpoint, typed, type NoFields } from '../../services/endpoint.ts'

/** The state of a member's application: 1 waiting, 2 accepted, -1 refused. Without data when there is none. */
export const applicationStatus = endpoint('/fenxiao/api/apply/status', {
  fields: typed<NoFields>(),
  data: optional({ status: 0 }),
})

/** The distributor who has brought the member to the shop. */
export const fenxiaoInviter = endpoint('/fenxiao/api/fenxiao/sourceinfo', {
  data: optional({ fenxiao_name: '' }),
})

const noConditionGoods = {
  sku_id: 0,
  goods_name: '',
  /** Paths, separated by commas. */
  goods_image: '',
  price: '',
  market_price: '',
  /** 1 new, 2 choice, 3 recommended. */
  recommend_way: 0,
}

/** What a member must have done to become a distributor. */
const noConditions = {
  /** 2: `consume_count` purchases, 3: purchases for `consume_money`, 4: a purchase of any goods in `goods_list`. */
  fenxiao_condition: 0,
  consume_count: '',
  consume_money: '',
  goods_list: [noConditionGoods],
}
export const fenxiaoConditions = endpoint('/fenxiao/api/config/fenxiao', {
  fields: typed<NoFields>(),
  data: optional(noConditions),
})

export const fenxiaoAgreement = endpoint('/fenxiao/api/config/agreement', {
  strict: true,
  data: {
    /** `is_agreement` "1": applicants must accept the document. `img` is shown above the form. */
    agreement: { is_agreement: '', img: '' },
    document: { title: '', content: '' },
  },
})

export interface ApplicationFields {
  fenxiao_name: string
  mobile: string
  introduction: string
  age: string
  marriage_status: string
  /** The path of a picture. */
  certificate: string
}
/** The shop has accepted the form only if the answer has data. */
export const applyForFenxiao = endpoint('/fenxiao/api/apply/applyfenxiao', {
  fields: typed<ApplicationFields>(),
  data: anything,
})
