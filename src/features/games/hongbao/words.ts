/** Hides the middle of a long name. */
export function guolv(nickname: string) {
  const letters = [...nickname]
  return letters.length < 6 ? nickname : `${letters[0]}****${letters.at(-1)}`
}

/** An amount without its decimals when they are zeros. */
export const int = (money: string) => money.replace(/\.0*$/, '')
