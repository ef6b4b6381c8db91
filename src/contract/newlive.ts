export interface NewliveEndpoints {
  /** Where the live page of a course is, for those who may see it. */
  '/newlive/api/live/courseAccess': { fields: { course_id: string }; data: { liveUrl: string } }
}
