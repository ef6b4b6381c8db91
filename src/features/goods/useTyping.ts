import { showToast } from '@/platform/dialogs'

/** Why a typed number isn't a quantity. */
function mistake(typed: number) {
  if (typed < 1) return '购买数量不能小于等于0'
  return Number.isInteger(typed) ? '' : '购买数量须为整数'
}

/** For a button beside a quantity: takes over the number that is still being typed when the button is tapped. */
export function useTyping() {
  /** The last input wasn't taken as it was. */
  let isCorrected = false

  return {
    /** Told of every input, and of the quantity that it has led to. The user is told why it is another one. */
    noteInput(typed: number, quantity: number, reason = '') {
      isCorrected = quantity !== typed || reason !== ''
      showToast({ title: reason || (isCorrected ? mistake(typed) : '') })
    },
    /** False when the number had to be corrected, which the user must see before it is sent. */
    finishTyping() {
      isCorrected = false
      if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
      return !isCorrected
    },
  }
}
