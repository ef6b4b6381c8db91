/** When an activity begins and ends, in seconds. */
interface Period {
  start_time: number
  end_time: number
}

/** Seconds from a time until the activity begins or ends, or a new day brings new chances. */
export function secondsToChange({ start_time, end_time }: Period, now: number) {
  const midnight = new Date(now * 1000).setHours(24, 0, 0, 0) / 1000
  return Math.min(...[midnight, start_time, end_time + 1].filter((time) => time > now)) - now
}
