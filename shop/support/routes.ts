/*
 * Answers requests for the servicer settings, the course list and access to a course's stream.
 * Access works by storing a page among the uploads and returning its address under the request's
 * origin.
 */
import { courseAccess, coursePage } from '../../src/features/support/liveContract.ts'
import { servicerConfig } from '../../src/features/support/servicerContract.ts'
import { ok, on, pageOf } from '../protocol.ts'
import { Refusal } from '../refusal.ts'
import { courses, livePage } from './courses.ts'

export const supportRoutes = [
  on(servicerConfig, () => ok({ weapp: '1', system: 1, open: 0 })),

  on(coursePage, ({ fields, origin }) =>
    ok(pageOf(courses, fields).list.map((course) => ({ ...course, thumb: `${origin}/${course.picture}` }))),
  ),

  on(courseAccess, ({ fields, member, shop, origin }) => {
    member()
    const course = courses.find(({ course_id }) => course_id === Number(fields.course_id))
    // A missing or non-numeric id becomes NaN, which equals no course_id, so it ends here too.
    if (!course) throw new Refusal('课程不存在')
    const path = `upload/live/${course.course_id}.html`
    shop.uploads.set(path, livePage)
    return ok({ liveUrl: `${origin}/${path}` })
  }),
]
