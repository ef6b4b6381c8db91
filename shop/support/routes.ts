import { servicerConfig } from '../../src/features/goods/detailContract.ts'
import { courseAccess } from '../../src/features/support/newlive.ts'
import { ok, on } from '../protocol.ts'
import { Refusal } from '../refusal.ts'

export const supportRoutes = [
  on(servicerConfig, () => ok({ weapp: '1', system: 1, open: 0 })),

  on(courseAccess, ({ fields, member }) => {
    member()
    if (!/^\d+$/.test(fields.course_id ?? '')) throw new Refusal('课程不存在')
    return ok({ liveUrl: `https://live.example.com/course/${fields.course_id}` })
  }),
]
