/** Puts a text on the clipboard; false when the phone doesn't let it. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copySelection(text)
  }
}

/** The way of old, for pages that were not opened over https. */
function copySelection(text: string) {
  const area = document.createElement('textarea')
  area.value = text
  // Keeps the phone's keyboard down.
  area.readOnly = true
  area.style.position = 'fixed'
  area.style.opacity = '0'
  document.body.append(area)
  area.select()
  const copied = document.execCommand('copy')
  area.remove()
  return copied
}
