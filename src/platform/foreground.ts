function onVisibility(state: DocumentVisibilityState, handler: () => void): () => void {
  const check = () => {
    if (document.visibilityState === state) handler()
  }
  document.addEventListener('visibilitychange', check)
  return () => document.removeEventListener('visibilitychange', check)
}

/** Calls the handler each time the app comes back to the foreground; returns the way to stop that. */
export const onForeground = (handler: () => void) => onVisibility('visible', handler)

/** The same for each time it goes to the background. */
export const onBackground = (handler: () => void) => onVisibility('hidden', handler)
