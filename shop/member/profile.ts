/*
 * Lets members change their own names, sex, birthday and picture. Each handler checks its field
 * first and writes to the account only afterwards, so a refusal leaves the account as it was.
 */
import {
  modifyBirthday,
  modifyHeadimg,
  modifyNickname,
  modifyRealname,
  modifySex,
  modifyUsername,
} from '../../src/features/member/contract.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

/**
 * Returns the trimmed name, which is what callers must store. A missing name or one of blanks only
 * is refused like an empty one.
 */
function nameIn(text = '') {
  const name = text.trim()
  if (!name || name.length > 30) throw new Refusal('请输入1至30个字')
  return name
}

/** Members change their own data. */
export const profileRoutes = [
  on(modifyUsername, ({ fields, shop, member }) => {
    const username = nameIn(fields.username)
    if (!member().is_edit_username) throw new Refusal('用户名仅可修改一次')
    // The member's own account is searched too, so sending the present username again is also
    // refused.
    if (shop.members.some((other) => other.username === username)) throw new Refusal('该用户名已存在')
    // Clearing the flag uses up the one permitted change.
    Object.assign(member(), { username, is_edit_username: undefined })
    return ok()
  }),
  on(modifyNickname, ({ fields, member }) => {
    member().nickname = nameIn(fields.nickname)
    return ok()
  }),
  on(modifyRealname, ({ fields, member }) => {
    member().realname = nameIn(fields.realname)
    return ok()
  }),
  on(modifySex, ({ fields, member }) => {
    const sex = Number(fields.sex)
    if (![0, 1, 2].includes(sex)) throw new Refusal('请选择性别')
    member().sex = sex
    return ok()
  }),
  on(modifyBirthday, ({ fields, member }) => {
    const birthday = Number(fields.birthday)
    // Catches a missing or unreadable number, which becomes NaN, as well as 0, which stands for no
    // birthday elsewhere.
    if (!birthday) throw new Refusal('请选择生日')
    member().birthday = birthday
    return ok()
  }),
  on(modifyHeadimg, ({ fields, shop, member }) => {
    const { headimg = '' } = fields
    if (!shop.uploads.has(headimg)) throw new Refusal('请先上传头像')
    member().headimg = headimg
    return ok()
  }),
]
