/** The keys of a wheel picker: up and down choose, left and right change the wheel, and Enter confirms. */
export function pickerKeys(event: KeyboardEvent) {
  const { key, target, currentTarget } = event
  if (!(target instanceof HTMLElement) || !(currentTarget instanceof HTMLElement)) return
  const option = target.closest('.van-picker-column__item')
  if (!option) return
  const wheel = option.closest('.van-picker-column')
  const chosenIn = (other?: Element | null) => other?.querySelector('.van-picker-column__item--selected')
  const next: Partial<Record<string, Element | null | undefined>> = {
    ArrowUp: option.previousElementSibling,
    ArrowDown: option.nextElementSibling,
    ArrowLeft: chosenIn(wheel?.previousElementSibling),
    ArrowRight: chosenIn(wheel?.nextElementSibling),
    Enter: currentTarget.querySelector('.van-picker__confirm'),
  }
  const chosen = next[key]
  if (!(chosen instanceof HTMLElement)) return
  event.preventDefault()
  chosen.focus({ preventScroll: true })
  chosen.click()
}
