/** True when shared, false when the user closed the sheet, undefined when the browser has none. */
export async function openShareSheet(data: ShareData): Promise<boolean | undefined> {
  try {
    if (!navigator.canShare?.(data)) return undefined
    await navigator.share(data)
    return true
  } catch (error) {
    return error instanceof DOMException && error.name === 'AbortError' ? false : undefined
  }
}
