import { optional } from '../../platform/json.ts'
import { endpoint, typed, type PageFields } from '../../services/endpoint.ts'

/** The shop's live courses. The data is the page itself. */
export const coursePage = endpoint('/newlive/api/live/page', {
  fields: typed<PageFields>(),
  data: optional([
    {
      course_id: 0,
      course_name: '',
      /** The address of its picture. */
      thumb: '',
      /** In seconds. */
      start_time: 0,
    },
  ]),
})

/** The address of a course's live stream. */
export const courseAccess = endpoint('/newlive/api/live/courseAccess', {
  strict: true,
  fields: typed<{ course_id: string }>(),
  data: { liveUrl: '' },
  needs: 'liveUrl',
})
