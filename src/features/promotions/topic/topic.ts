/*
 * Turns a campaign's timestamps into a text of two days, and opens its screen with the name passed
 * along as the title.
 */
import { redirectTo } from '@/services/navigation'
import { timeStampTurnTime } from '@/services/time'
import type { Topic } from './contract'

/** The first and last day of a campaign. */
export const topicPeriod = ({ start_time, end_time }: Topic) =>
  [start_time, end_time].map((time) => timeStampTurnTime(time, true)).join('~')

export const openTopic = ({ topic_id, topic_name }: Topic) =>
  redirectTo('/promotionpages/topics/detail/detail', { topic_id, title: topic_name })
