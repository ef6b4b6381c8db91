interface AccountRow {
  field: 'account' | 'password' | 'rePassword' | 'nickname' | 'realname'
  /** What the request calls it, where that is something else. */
  name?: string
  label: string
  placeholder: string
  autocomplete: string
  type?: 'password'
  autocapitalize?: 'none'
  /** A salesman can leave it out. */
  forBusiness?: boolean
}

/** The rows that are plain text fields, all of them required of a business. */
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
    label: '密码：',
    placeholder: '请输入密码',
    autocomplete: 'new-password',
    type: 'password',
  },
  {
    field: 'rePassword',
    label: '确认密码：',
    placeholder: '请确认密码',
    autocomplete: 'new-password',
    type: 'password',
  },
  {
    field: 'nickname',
    label: '单位名称：',
    placeholder: '请输入单位名称',
    autocomplete: 'organization',
    forBusiness: true,
  },
  { field: 'realname', label: '联系人：', placeholder: '请输入联系人', autocomplete: 'name' },
]
