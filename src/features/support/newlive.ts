import { endpoint, typed } from '../../services/endpoint.ts'

/** The address of a course's live stream. */
export const courseAccess = endpoint('/newlive/api/live/courseAccess', {
  fields: typed<{ course_id: string }>(),
  data: { liveUrl: '' },
  needs: 'liveUrl',
})
