/** A promotion's run, in seconds. */
interface Period {
  start: number
  end: number
}

const hour = 3600

/**
 * The current run of a promotion that repeats. With a different `shift` for each of many promotions, there is always
 * one that has just begun and one that ends soon.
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

/** When the slot of a time ends. */
export const slotEnd = (now: number) =>
  new Date(now * 1000).setHours((slotAt(now) + 1) * slotHours, 0, 0, 0) / 1000
