/** A rule for one field of a record. */
export type Rule<Record> = {
  name: keyof Record & string
  errorMsg: string
} & (
  | { checkType: 'required' | 'phoneno' }
  | { checkType: 'lengthMin'; checkRule: number }
  | { checkType: 'reg'; checkRule: string | RegExp }
  | { checkType: 'same'; checkRule: string }
)

export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** Refuses a text that is too long. A `maxlength` would cut it unseen, and a pasted password would be saved without its end. */
export const notTooLong = <Name extends string>(name: Name, label: string) => ({
  name,
  checkType: 'reg' as const,
  checkRule: /^.{0,30}$/,
  errorMsg: `${label}长度不能大于30位`,
})

const passes = <Record>(value: string, rule: Rule<Record>) => {
  switch (rule.checkType) {
    case 'required':
      return value.trim() !== ''
    case 'phoneno':
      return isMobile(value)
    case 'lengthMin':
      return value.length >= rule.checkRule
    case 'reg':
      return new RegExp(rule.checkRule).test(value)
    case 'same':
      return value === rule.checkRule
  }
}

export const formValidator = {
  /** The message of the last failed check. */
  error: '',
  /** Checks the rules in order. The message of the first broken one is in `error`. */
  check<Record extends object>(record: Record, rules: readonly Rule<Record>[]): boolean {
    const broken = rules.find((rule) => !passes(String(record[rule.name] ?? ''), rule))
    this.error = broken?.errorMsg ?? ''
    return !broken
  },
}
