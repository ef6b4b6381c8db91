import type { CustomerType, RegistrationFields, Salesman } from '@/features/account/contract'
import { toPlace } from '@/features/address/place'
import { isMobile, type Rule } from '@/ui/form/formValidator'

/** "account": a business registers, "mobile": a salesman. */
export type RegisterMode = 'account' | 'mobile'

/** The customer's salesman: the typed text, and after a choice the salesman's name and id. */
export interface Superior {
  inputfenxiao_name: string
  fenxiao_name: string
  parent_id: number
}

export const typedSuperior = (inputfenxiao_name = ''): Superior => ({
  inputfenxiao_name,
  fenxiao_name: '',
  parent_id: 0,
})

export const chosenSuperior = ({ username, nickname, salesman_id }: Salesman): Superior => ({
  inputfenxiao_name: username,
  fenxiao_name: nickname,
  parent_id: salesman_id,
})

/** The salesman with this complete name or number, if there is only one. */
export function namedSalesman(key: string, found: readonly Salesman[]) {
  const named = found.filter(
    ({ username, nickname }) => isMobile(key) || username === key || nickname === key,
  )
  return named.length === 1 ? named[0] : undefined
}

type RegistrationForm = ReturnType<typeof emptyForm>

export const emptyForm = () => ({
  customerType: null as CustomerType | null,
  superior: typedSuperior(),
  account: '',
  password: '',
  rePassword: '',
  /** The name of the business and its contact person. */
  nickname: '',
  realname: '',
  mobile: '',
  place: toPlace([]),
  address: '',
  invitation_code: '',
  dynacode: '',
})

/** The fields of the request. `key` belongs to a salesman's SMS code. */
export function registrationFields(
  mode: RegisterMode,
  form: RegistrationForm,
  key: string,
): RegistrationFields {
  const { password, realname, mobile } = form
  // Keyboards add a space after a completed word.
  const username = form.account.trim()
  const common = { app_type: 'weapp' as const, username, password, realname, mobile, ...form.place }
  if (mode === 'mobile') {
    const label = { member_label: '销售', member_label_name: '销售' }
    return { ...common, ...label, nickname: realname, key, code: form.dynacode }
  }
  const { customerType, superior, nickname, address, invitation_code } = form
  return {
    ...common,
    nickname,
    member_label: customerType?.label_id ?? '',
    member_label_name: customerType?.label_name ?? '',
    inputfenxiao_name: superior.inputfenxiao_name,
    parent_id: superior.parent_id,
    invitation_code,
    address,
  }
}

const accountRules: Rule<RegistrationFields>[] = [
  { name: 'username', checkType: 'required', errorMsg: '请输入账号' },
  { name: 'password', checkType: 'required', errorMsg: '请输入密码' },
  { name: 'mobile', checkType: 'required', errorMsg: '请输入联系电话' },
  { name: 'mobile', checkType: 'phoneno', errorMsg: '请输入正确的联系电话' },
]

/** What must be filled in. */
export const registrationRules: Record<RegisterMode, Rule<RegistrationFields>[]> = {
  account: [
    ...accountRules,
    { name: 'nickname', checkType: 'required', errorMsg: '请先填写单位名称' },
    { name: 'realname', checkType: 'required', errorMsg: '请先填写联系人' },
    { name: 'province_id', checkType: 'required', errorMsg: '请先选择地区' },
    { name: 'member_label_name', checkType: 'required', errorMsg: '请先选择企业类型' },
    { name: 'address', checkType: 'required', errorMsg: '请输入详细地址' },
  ],
  mobile: [
    ...accountRules,
    // Salesmen register under their own names.
    { name: 'realname', checkType: 'required', errorMsg: '请先填写客户名称' },
    { name: 'province_id', checkType: 'required', errorMsg: '请先选择地区' },
  ],
}
