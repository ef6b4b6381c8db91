function select({ currentTarget }: Event) {
  if (currentTarget instanceof HTMLInputElement) currentTarget.select()
}

/**
 * For a field that holds a number already: what is typed next replaces it. Some phones put the cursor into it after the
 * focus, so a tap does it, too.
 */
export const typedOver = { onFocus: select, onClick: select }
