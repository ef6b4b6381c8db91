/** Splits an amount in cents between the customer's balance and what is left to pay. NaN is taken as 0. */
export function shareOf(due: number, balance: number) {
  const deduction = Math.max(Math.min(due, balance) || 0, 0)
  return { deduction, rest: (due || 0) - deduction }
}
