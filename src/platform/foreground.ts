function onVisibility(state: DocumentVisibilityState, handler: () => void): () => void {
  const check = () => {
    if (document.visibilityState === state) handler()
  }
  document.addEventListener('visibilitychange', check)
  return () => document.removeEventListener('visibilitychange', check)
}

/** Calls the handler when the app comes to the foreground. Returns a function that stops this. */
export const onForeground = (handler: () => void) => onVisibility('visible', handler)

/** Calls the handler when the app goes to the background. Returns a function that stops this. */
export const onBackground = (handler: () => void) => onVisibility('hidden', handler)

/** Calls the handler as soon as the app is in the foreground. A toast shown earlier would be gone when the user comes back. */
export function whenInForeground(handler: () => void) {
  if (document.visibilityState === 'visible') return handler()
  const stop = onForeground(() => {
    stop()
    handler()
  })
}
