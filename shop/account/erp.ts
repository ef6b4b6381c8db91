import type { Member } from './members.ts'

/** The customer's id in the ERP system. */
export const erpUidOf = ({ member_id }: Member) => String(800_000 + member_id)

/** The first character in the dictionary for each letter that a Chinese syllable can begin with. */
const firsts = [...'阿八嚓哒妸发旮哈讥咔垃痳拏噢妑七呥扨它穵夕丫帀']
const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ'
const { compare } = new Intl.Collator('zh-Hans-CN')

/** The first letters of a Chinese name's syllables, as in KNDYF. */
const initialsOf = (name: string) =>
  name.replace(
    /\p{Script=Han}/gu,
    (sign) => letters[firsts.findLastIndex((first) => compare(first, sign) <= 0)] ?? '',
  )

/** Whether a customer's ERP id, name or initials contain this word. */
export function isKnownBy(word = '') {
  const wanted = word.trim().toUpperCase()
  return (customer: Member) =>
    [erpUidOf(customer), customer.nickname, initialsOf(customer.nickname)].some((name) =>
      name.includes(wanted),
    )
}
