/** The digits of a pasted mobile number, as in "+86 138-0000-0101"; absent when there are too many. */
export function mobileNumber(text = ''): string | undefined {
  const digits = text.replace(/\D/g, '').replace(/^86(?=1\d{10}$)/, '')
  return digits.length > 11 ? undefined : digits
}
