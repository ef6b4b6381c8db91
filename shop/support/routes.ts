import { courseAccess } from '../../src/features/support/newlive.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

export const supportRoutes = [
  on(courseAccess, ({ fields, member }) => {
    member()
    if (!/^\d+$/.test(fields.course_id ?? '')) throw new Refusal('课程不存在')
    return ok({ liveUrl: `https://live.example.com/course/${fields.course_id}` })
  }),
]
