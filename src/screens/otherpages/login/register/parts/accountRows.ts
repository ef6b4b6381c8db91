interface AccountRow {
  field: 'account' | 'password' | 'rePassword' | 'nickname' | 'realname' | 'mobile'
  /** What the request calls it, where that is something else. */
  name?: string
  label: string
  placeholder: string
  autocomplete: string
  type?: 'password' | 'tel'
  maxlength?: number
  autocapitalize?: 'none'
}

/** The rows that are plain text fields, all of them required. */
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
  { field: 'nickname', label: '单位名称：', placeholder: '请输入单位名称', autocomplete: 'organization' },
  { field: 'realname', label: '联系人：', placeholder: '请输入联系人', autocomplete: 'name' },
  {
    field: 'mobile',
    label: '联系电话：',
    placeholder: '请输入联系电话',
    autocomplete: 'tel-national',
    type: 'tel',
    maxlength: 11,
  },
]
