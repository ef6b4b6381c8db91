function onVisibility(state: DocumentVisibilityState, handler: () => void): () => void {
  const check = () => {
    if (document.visibilityState === state) handler()
  }
  document.addEventListener('visibilitychange', check)
  return () => document.removeEventListener('visibilitychange', check)
}

/** Calls the handler when the app comes to the foreground. Returns a function that stops this. */
export const onForeground = (handler: () => void) => onVisibility('visible', handler)

/** The same for the background. */
export const onBackground = (handler: () => void) => onVisibility('hidden', handler)

/** Calls the handler now, or else as soon as the app is in the foreground: a toast would be gone by then. */
export function whenInForeground(handler: () => void) {
  if (document.visibilityState === 'visible') return handler()
  const stop = onForeground(() => {
    stop()
    handler()
  })
}
