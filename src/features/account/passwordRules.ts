import type { Rule } from '@/ui/form/formValidator'

const classes = [
  { word: 'number', name: '数字', characters: '[0-9]' },
  { word: 'letter', name: '小写字母', characters: '[a-z]' },
  { word: 'upper_case', name: '大写字母', characters: '[A-Z]' },
  { word: 'symbol', name: '特殊字符', characters: '[#?!@$%^&*-]' },
]

/** For a change without an answer: either password may be the valid one. */
export const passwordInDoubt = '网络异常，密码可能已修改成功，请用新密码登录确认'

/** The platform's rules for a new password. The message about its length calls it `name`. */
export function passwordRules(
  { pwd_len, pwd_complexity }: { pwd_len: number; pwd_complexity?: unknown },
  name = '密码',
) {
  // A text, a list, or a list that the shop has written as a record.
  const complexity = JSON.stringify([pwd_complexity])
  const asked = classes.filter(({ word }) => complexity.includes(word))
  const rules: Rule<{ password: string }>[] = []
  if (pwd_len > 0) {
    const errorMsg = `${name}长度不能小于${pwd_len}位`
    rules.push({ name: 'password', checkType: 'lengthMin', checkRule: pwd_len, errorMsg })
  }
  if (asked.length) {
    const checkRule = asked.map(({ characters }) => `(?=.*${characters})`).join('')
    const errorMsg = `密码需包含${asked.map(({ name }) => name).join('、')}`
    rules.push({ name: 'password', checkType: 'reg', checkRule: `^${checkRule}`, errorMsg })
  }
  return rules
}
