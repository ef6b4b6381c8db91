/** The keys of a wheel picker: up and down turn a wheel, left and right lead to the next one, and Enter confirms. */
export function pickerKeys(event: KeyboardEvent) {
  const { key, target, currentTarget } = event
  if (!(target instanceof Element) || !(currentTarget instanceof Element)) return
  const wheel = target.closest('.van-picker-column')
  const chosenIn = (column?: Element | null) => column?.querySelector('.van-picker-column__item--selected')
  const next: Partial<Record<string, Element | null | undefined>> = {
    ArrowUp: chosenIn(wheel)?.previousElementSibling,
    ArrowDown: chosenIn(wheel)?.nextElementSibling,
    ArrowLeft: chosenIn(wheel?.previousElementSibling),
    ArrowRight: chosenIn(wheel?.nextElementSibling),
    Enter: wheel && currentTarget.querySelector('.van-picker__confirm'),
  }
  const wanted = next[key]
  if (!(wanted instanceof HTMLElement)) return
  event.preventDefault()
  wanted.focus({ preventScroll: true })
  wanted.click()
}
