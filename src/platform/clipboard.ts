/** False when the browser refuses. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copySelection(text)
  }
}

/** For pages that weren't opened over https. */
function copySelection(text: string) {
  const area = document.createElement('textarea')
  area.value = text
  // Keeps the on-screen keyboard closed.
  area.readOnly = true
  area.style.position = 'fixed'
  area.style.opacity = '0'
  // An open dialog takes the focus back from anything outside it.
  ;(document.activeElement?.closest('[role="dialog"]') ?? document.body).append(area)
  area.select()
  const copied = document.execCommand('copy')
  area.remove()
  return copied
}
