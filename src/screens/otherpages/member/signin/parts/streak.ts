import type { SignInRule } from '@/features/member/rewardContract'

/** The first of the seven days that hold the next sign-in, for the number of days signed in running. */
export const showDay = (signDaysSeries: number) => 7 * Math.floor(signDaysSeries / 7) + 1

/** What the sign-in on a day of the streak brings: the daily points, and those for this very day. */
export const pointsOn = ([daily, ...bonuses]: readonly SignInRule[], day: number) =>
  [daily, ...bonuses.filter((bonus) => bonus.day === day)].reduce(
    (sum, rule) => sum + Math.trunc(rule?.point ?? 0),
    0,
  )
