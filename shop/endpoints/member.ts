import { ok, type Handlers } from '../protocol.ts'

export const memberEndpoints: Handlers = {
  '/api/member/info': ({ member }) => {
    const { member_id, username, nickname, realname, mobile } = member()
    return ok({ member_id, username, nickname, realname, mobile, headimg: '' })
  },
}
