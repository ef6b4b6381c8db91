import { dateText } from '@/services/time'

/** The choices for `sex`. The index of each is its value. */
export const sexes = ['未知', '男', '女']

/** As in 138****0101. */
export const maskedMobile = (mobile: string) => `${mobile.slice(0, 3)}****${mobile.slice(7)}`

/** Hides most of the name of somebody whom the user needn't know. */
export function cover(nickname: string) {
  const letters = [...nickname]
  return letters.length ? `${letters[0]}******${letters.at(-1)}` : ''
}

/** As in 1968-05-20; empty while none is set. Before 1970 the seconds are negative. */
export const birthdayText = (seconds: number) => (seconds ? dateText(new Date(seconds * 1000)) : '')

/** A date's midnight in seconds since the epoch. */
export const birthdaySeconds = (date: string) => new Date(`${date}T00:00`).getTime() / 1000

/** The first and last birthday to choose: from a hundred years ago to today. */
export const birthdayRange = (today = new Date()) => ({
  min: dateText(new Date(today.getFullYear() - 100, today.getMonth(), today.getDate())),
  max: dateText(today),
})
