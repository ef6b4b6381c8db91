/**
 * True when shared, false when the user closed the sheet, undefined when the browser opens none. With `askForTap`, a refused
 * sheet gets a second chance after one more tap.
 */
export async function openShareSheet(
  data: ShareData,
  askForTap?: () => Promise<boolean>,
): Promise<boolean | undefined> {
  if (!navigator.canShare?.(data)) return undefined
  try {
    await navigator.share(data)
    return true
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return false
    if (!askForTap) return undefined
    return (await askForTap()) && openShareSheet(data)
  }
}
