/**
 * Ties the text inputs of the registration form to the request: `field` is the key in the form's
 * state, `name` the one that is sent and that the rules check. The two differ only for the
 * account, which is `account` in the form and `username` in the request. `registrationFields`
 * leaves `rePassword` out, so that row serves the form alone.
 */
interface AccountRow {
  field: 'account' | 'password' | 'rePassword' | 'nickname' | 'realname'
  /** The name of the field in the request. */
  name: string
  label: string
  placeholder: string
  autocomplete: string
  type?: 'password'
  autocapitalize?: 'none'
  /** Optional for salesmen. */
  forBusiness?: boolean
}

/** The plain text fields of the form. */
export const accountRows: AccountRow[] = [
  {
    field: 'account',
    name: 'username',
    label: '登录账号：',
    placeholder: '请设置登录账号',
    autocomplete: 'username',
    autocapitalize: 'none',
  },
  {
    field: 'password',
    name: 'password',
    label: '密码：',
    placeholder: '请输入密码',
    autocomplete: 'new-password',
    type: 'password',
  },
  {
    field: 'rePassword',
    name: 'rePassword',
    label: '确认密码：',
    placeholder: '请确认密码',
    autocomplete: 'new-password',
    type: 'password',
  },
  {
    field: 'nickname',
    name: 'nickname',
    label: '单位名称：',
    placeholder: '请输入单位名称',
    autocomplete: 'organization',
    forBusiness: true,
  },
  {
    field: 'realname',
    name: 'realname',
    label: '联系人：',
    placeholder: '请输入联系人',
    autocomplete: 'name',
  },
]
