/** How an amount is shared between the customer's balance and what he pays, in cents. What isn't a number counts as none. */
export function shareOf(due: number, balance: number) {
  const deduction = Math.max(Math.min(due, balance) || 0, 0)
  return { deduction, rest: (due || 0) - deduction }
}
