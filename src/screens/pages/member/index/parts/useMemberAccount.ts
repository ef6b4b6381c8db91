/*
 * Holds the account data of the customer centre in one reactive object. loadAccount first runs
 * readLogin, which shows what the phone has stored and empties the object when the token is gone
 * or the login has changed; without a token it stops there. Otherwise eight requests run side by
 * side, and each writes only its own fields, so they can arrive in any order. The customer card is
 * asked for later, because that request depends on the member just received.
 */
import { reactive, ref } from 'vue'
import { noCustomerType, type CustomerType } from '@/features/account/contract'
import {
  noBoundCustomer,
  noFirstSaleDocument,
  noMember,
  noOrders,
  noQualifications,
  noWarning,
  type BoundCustomer,
  type FirstSaleDocument,
  type MemberInfo,
  type OrderCounts,
  type QualificationCounts,
  type QualificationWarning,
} from '@/features/member/contract'
import { isRecord, readRecord, readRecords } from '@/platform/json'
import { storage } from '@/platform/storage'
import { backgroundLoad } from '@/services/backgroundLoad'
import { currentLogin, storedToken } from '@/services/session'
import { useAppState } from '@/services/appState'

const noCard = { level_name: '' }
const noScope = { business_scope: '' }

export interface MemberAccount {
  memberInfo: MemberInfo
  couponNum: number
  orderNum: OrderCounts
  authInfo: { is_verifier: boolean }
  showFirstInfo: FirstSaleDocument
  /** The customer card to advertise. */
  membercard: typeof noCard
  /** The customer that a salesman orders for; null for none, absent until loaded. */
  valetval?: { cusMember: BoundCustomer } | null
  qualificationList: QualificationWarning[]
  stat: QualificationCounts
  memberBusinessScope: (typeof noScope)[]
  /** The types of business that a salesman can choose for his customer. */
  memberLabelList: CustomerType[]
}

/** For visitors, and until the account is loaded. */
const unknownAccount = (): MemberAccount => ({
  memberInfo: noMember,
  couponNum: 0,
  orderNum: noOrders,
  authInfo: { is_verifier: false },
  showFirstInfo: noFirstSaleDocument,
  membercard: noCard,
  valetval: undefined,
  qualificationList: [],
  stat: noQualifications,
  memberBusinessScope: [],
  memberLabelList: [],
})

/** The data that the customer centre shows of the account. */
export function useMemberAccount() {
  const app = useAppState()
  const token = ref('')
  const account = reactive(unknownAccount())
  // The login whose data the account holds now. readLogin compares it with the current one to
  // notice that another customer has logged in.
  let shownLogin = currentLogin()

  /** Shows the current login, with the data stored on the phone. */
  function readLogin() {
    token.value = storedToken() ?? ''
    // Without this reset, a second customer would see the first one's coupons and orders until the
    // new answers arrive. Object.assign fills the same reactive object, so screens that already
    // hold it follow the change.
    if (!token.value || shownLogin !== currentLogin()) Object.assign(account, unknownAccount())
    shownLogin = currentLogin()
    if (token.value) account.memberInfo = storage.get('userInfo') ?? account.memberInfo
  }

  const getMemberInfo = backgroundLoad('/api/member/info', ({ code, data, qualifications_url }) => {
    // A negative code or data that isn't a record ends the login: code 0 with data null logs out
    // as well.
    if (code < 0 || !isRecord(data)) return app.logOut()
    account.memberInfo = readRecord(data, noMember)
    account.showFirstInfo = readRecord(qualifications_url, noFirstSaleDocument)
    storage.set('userInfo', account.memberInfo)
    // Only a member of level type 0 gets the card, and only with the supermember add-on. Nobody
    // waits for this request, so loadAccount can finish before the card is there.
    if (app.isOn('supermember') && account.memberInfo.member_level_type === 0) void getMemberCardInfo()
  })

  const getMemberCardInfo = backgroundLoad('/supermember/api/membercard/firstcard', ({ code, data }) => {
    if (code === 0) account.membercard = readRecord(data, noCard)
  })

  const getOrderNum = backgroundLoad(
    '/api/order/num',
    ({ code, data }) => {
      if (code === 0) account.orderNum = readRecord(data, noOrders)
    },
    { order_status: 'waitpay,waitsend,waitconfirm,waitrate,refunding' },
  )

  const getCouponNum = backgroundLoad('/coupon/api/coupon/num', ({ code, data }) => {
    // A count sent as text is converted, so "3" gives 3. Data that isn't a number gives 0 instead
    // of NaN.
    if (code === 0) account.couponNum = Number(data) || 0
  })

  const checkIsVerifier = backgroundLoad('/api/verify/checkisverifier', ({ code }) => {
    // Here the code is itself the answer, so a refusal sets the right to false instead of keeping
    // the old value.
    account.authInfo.is_verifier = code === 0
  })

  const getValet = backgroundLoad('/staff/api/salesmanAgent/getAgent', ({ code, data }) => {
    if (code !== 0) return
    // A successful answer without a customer record gives null, which differs from the undefined
    // that stands for not loaded yet.
    account.valetval = isRecord(data?.cusMember) ? readRecord(data, { cusMember: noBoundCustomer }) : null
  })

  const qualificationEarlyWarning = backgroundLoad(
    '/api/qualification/qualificationEarlyWarning',
    ({ code, data }) => {
      if (code !== 0) return
      account.qualificationList = readRecords(data?.qualifications, noWarning)
      account.stat = readRecord(data?.stat, noQualifications)
    },
  )

  const getMemberBusiness = backgroundLoad('/api/member/memberBusinessScope', ({ code, data }) => {
    if (code === 0) account.memberBusinessScope = readRecords(data, noScope)
  })

  const getMemberLabelList = backgroundLoad('/api/MemberLabel/lists', ({ code, data }) => {
    if (code === 0) account.memberLabelList = readRecords(data, noCustomerType)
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
