function select({ currentTarget }: Event) {
  if (currentTarget instanceof HTMLInputElement) currentTarget.select()
}

/** For a field that holds a number already: what is typed next replaces it. */
export const typedOver = {
  onFocus(event: Event) {
    select(event)
    // Some phones put the cursor into it only after the focus, with the tap.
    event.currentTarget?.addEventListener('click', select, { once: true })
  },
}
