import { reactive, ref } from 'vue'
import type { CustomerType } from '@/contract/account'
import type {
  BoundCustomer,
  FirstSaleDocument,
  MemberInfo,
  OrderCounts,
  QualificationCounts,
  QualificationWarning,
} from '@/contract/member'
import { isRecord, recordOf } from '@/platform/json'
import { storage } from '@/platform/storage'
import { backgroundLoad } from '@/services/backgroundLoad'
import { currentLogin, storedToken } from '@/services/session'
import { useStore } from '@/services/store'

export interface MemberAccount {
  memberInfo: Partial<MemberInfo>
  couponNum: number
  orderNum: Partial<OrderCounts>
  authInfo: { is_verifier: boolean }
  showFirstInfo?: FirstSaleDocument
  /** The customer card to advertise. */
  membercard?: { level_name: string }
  /** The customer that a salesman orders for; null for none, absent until loaded. */
  valetval?: { cusMember: BoundCustomer } | null
  qualificationList: QualificationWarning[]
  stat: Partial<QualificationCounts>
  memberBusinessScope: { business_scope: string }[]
  /** The types of business that a salesman can choose for his customer. */
  memberLabelList: CustomerType[]
}

const isDocument = recordOf<FirstSaleDocument>()

/** For visitors, and until the account is loaded. */
const unknownAccount = (): MemberAccount => ({
  memberInfo: {},
  couponNum: 0,
  orderNum: {},
  authInfo: { is_verifier: false },
  showFirstInfo: undefined,
  membercard: undefined,
  valetval: undefined,
  qualificationList: [],
  stat: {},
  memberBusinessScope: [],
  memberLabelList: [],
})

/** The data that the customer centre shows of the account. */
export function useMemberAccount() {
  const store = useStore()
  const token = ref('')
  const account = reactive(unknownAccount())
  let shownLogin = currentLogin()

  /** Shows the current login, with the data stored on the phone. */
  function readLogin() {
    token.value = storedToken() ?? ''
    if (!token.value || shownLogin !== currentLogin()) Object.assign(account, unknownAccount())
    shownLogin = currentLogin()
    if (token.value) account.memberInfo = storage.get('userInfo') ?? account.memberInfo
  }

  const getMemberInfo = backgroundLoad('/api/member/info', ({ code, data, qualifications_url }) => {
    if (code < 0 || !isRecord(data)) return store.logOut()
    account.memberInfo = data
    account.showFirstInfo = isDocument(qualifications_url) ? qualifications_url : undefined
    storage.set('userInfo', data)
    if (store.isOn('supermember') && Number(data.member_level_type) === 0) void getMemberCardInfo()
  })

  const getMemberCardInfo = backgroundLoad('/supermember/api/membercard/firstcard', ({ code, data }) => {
    if (code === 0 && data) account.membercard = data
  })

  const getOrderNum = backgroundLoad(
    '/api/order/num',
    ({ code, data }) => {
      if (code === 0 && data) account.orderNum = data
    },
    { order_status: 'waitpay,waitsend,waitconfirm,waitrate,refunding' },
  )

  const getCouponNum = backgroundLoad('/coupon/api/coupon/num', ({ code, data }) => {
    if (code === 0) account.couponNum = Number(data) || 0
  })

  const checkIsVerifier = backgroundLoad('/api/verify/checkisverifier', ({ code }) => {
    account.authInfo.is_verifier = code === 0
  })

  const getValet = backgroundLoad('/staff/api/salesmanAgent/getAgent', ({ code, data }) => {
    if (code === 0) account.valetval = isRecord(data?.cusMember) ? data : null
  })

  const qualificationEarlyWarning = backgroundLoad(
    '/api/qualification/qualificationEarlyWarning',
    ({ code, data }) => {
      if (code !== 0 || !data) return
      account.qualificationList = Array.isArray(data.qualifications) ? data.qualifications : []
      account.stat = data.stat ?? {}
    },
  )

  const getMemberBusiness = backgroundLoad('/api/member/memberBusinessScope', ({ code, data }) => {
    if (code === 0 && Array.isArray(data)) account.memberBusinessScope = data
  })

  const getMemberLabelList = backgroundLoad('/api/MemberLabel/lists', ({ code, data }) => {
    if (code === 0 && Array.isArray(data)) account.memberLabelList = data
  })

  async function loadAccount() {
    readLogin()
    if (!token.value) return
    await Promise.all([
      getMemberInfo(),
      getOrderNum(),
      getCouponNum(),
      qualificationEarlyWarning(),
      getValet(),
      getMemberLabelList(),
      getMemberBusiness(),
      checkIsVerifier(),
    ])
  }

  return { token, account, loadAccount }
}
