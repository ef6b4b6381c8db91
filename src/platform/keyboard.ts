/** What phones' keyboards need from every text field. */
export function followKeyboard() {
  // An iPhone's Chinese keyboard leaves thin spaces in letters that weren't turned into characters. They are removed
  // before the field itself reads its text.
  document.addEventListener(
    'compositionend',
    ({ target }) => {
      if (!(target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement)) return
      // One by one, so that the caret stays in its place.
      while (target.value.includes('\u2006')) {
        const place = target.value.indexOf('\u2006')
        target.setRangeText('', place, place + 1)
      }
    },
    { capture: true },
  )

  // Where the enter key has no form to send, it puts the keyboard away. Without the hint some phones go on to the next field.
  const isTyped = (field: EventTarget | null): field is HTMLInputElement =>
    field instanceof HTMLInputElement && ['text', 'tel', 'password'].includes(field.type)
  document.addEventListener('focusin', ({ target }) => {
    if (isTyped(target) && !target.form) target.enterKeyHint = 'done'
  })
  document.addEventListener('keydown', ({ key, isComposing, target }) => {
    if (key !== 'Enter' || isComposing || !isTyped(target)) return
    // If the form can't be sent yet, its button says why. The keyboard may cover that button.
    if (!target.form || target.form.querySelector('button:not([type="button"]):disabled')) target.blur()
  })
}
