/** Calls the handler each time the app comes back to the foreground; returns the way to stop that. */
export function onForeground(handler: () => void): () => void {
  const check = () => {
    if (document.visibilityState === 'visible') handler()
  }
  document.addEventListener('visibilitychange', check)
  return () => document.removeEventListener('visibilitychange', check)
}
