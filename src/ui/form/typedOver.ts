function select({ currentTarget }: Event) {
  if (currentTarget instanceof HTMLInputElement) currentTarget.select()
}

/** For a field that already holds a number: what is typed next replaces the number. */
export const typedOver = {
  onFocus(event: Event) {
    select(event)
    // Some phones place the cursor only with the click that follows the focus. That undoes the selection.
    event.currentTarget?.addEventListener('click', select, { once: true })
  },
}
