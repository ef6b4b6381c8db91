export const slots = 8

/** The light on the wheel: where it is, in which round, and for how long it stays, in milliseconds. */
export interface Light {
  slot: number
  round: number
  stay: number
}
export const firstLight: Light = { slot: 0, round: 1, stay: 300 }

const lastRound = 6

/**
 * Where the light goes next; undefined once it has arrived, or has found no target in the last round. It slows down in
 * the last two rounds, which only begin when the answer is there.
 */
export function nextLight({ slot, round, stay }: Light, target: number | undefined): Light | undefined {
  const isSlow = round >= lastRound - 1
  const faster = stay > 50 ? stay - 50 : stay
  const next = isSlow && faster < 700 ? faster + 100 : faster
  if (round === lastRound && (slot === target || slot === slots - 1)) return undefined
  if (slot < slots - 1) return { slot: slot + 1, round, stay: next }
  const waits = round === lastRound - 2 && target === undefined
  return { slot: 0, round: waits ? round : round + 1, stay: next }
}
