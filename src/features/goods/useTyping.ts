/** For a button beside a quantity: takes over the number that is still being typed when the button is tapped. */
export function useTyping() {
  /** The last input wasn't taken as it was. */
  let isCorrected = false

  return {
    /** Told of every input, and of whether it was taken as it was. */
    noteInput(isTaken: boolean) {
      isCorrected = !isTaken
    },
    /** False when the number had to be corrected, which the user must see before it is sent. */
    finishTyping() {
      isCorrected = false
      if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
      return !isCorrected
    },
  }
}
