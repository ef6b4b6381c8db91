/** A promotion's run, in seconds. */
export interface Period {
  start: number
  end: number
}

const hour = 3600

/**
 * The present run of a promotion that comes again and again. With a `shift` for each of many promotions, one has always
 * just begun and another ends soon.
 */
export function currentRun(now: number, { hours, shift }: { hours: number; shift: number }): Period {
  const length = hours * hour
  const start = now - ((now - shift * hour) % length)
  return { start, end: start + length }
}

/** Flash sales have a slot for every four hours of the day. */
export const slotHours = 4

/** The slot of a time: 0 from midnight to 4 o'clock, and so on. */
export const slotAt = (now: number) => Math.floor(new Date(now * 1000).getHours() / slotHours)

/** When the slot ends that a time is in. */
export const slotEnd = (now: number) =>
  new Date(now * 1000).setHours((slotAt(now) + 1) * slotHours, 0, 0, 0) / 1000
