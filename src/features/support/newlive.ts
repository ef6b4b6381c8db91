export interface NewliveEndpoints {
  /** The address of a course's live stream. */
  '/newlive/api/live/courseAccess': { fields: { course_id: string }; data: { liveUrl: string } }
}
