/** Opens the phone's share sheet. False when the user closed it again; nothing when the phone has none to offer. */
export async function openShareSheet(data: ShareData): Promise<boolean | undefined> {
  try {
    if (!navigator.canShare(data)) return undefined
    await navigator.share(data)
    return true
  } catch (error) {
    return error instanceof DOMException && error.name === 'AbortError' ? false : undefined
  }
}
