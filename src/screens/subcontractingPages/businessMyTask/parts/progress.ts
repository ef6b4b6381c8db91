import { toNumber } from '@/platform/json'

/** How much of a target is reached, up to 100. Nothing of nothing is 0. */
export function progressPercent(done: string | number, target: string | number): number {
  const percent = (100 * toNumber(done)) / toNumber(target)
  return Number.isNaN(percent) ? 0 : Math.min(percent, 100)
}
