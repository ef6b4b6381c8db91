/** Seconds until something lost is asked for again; the last one repeats. */
const pauses = [5, 10, 30]

/**
 * Calls `again` some seconds after each `lost()`, and when the connection returns. `again` has to check whether it is still
 * needed.
 */
export function startRetries(again: () => void) {
  let tries = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  const cancel = () => clearTimeout(timer)
  window.addEventListener('online', again)
  return {
    lost() {
      cancel()
      timer = setTimeout(again, 1000 * (pauses[tries++] ?? 30))
    },
    answered() {
      cancel()
      tries = 0
    },
    stop() {
      cancel()
      window.removeEventListener('online', again)
    },
  }
}

/** Loads a part of the app, and tries again until it is there. */
export const untilLoaded = <Part>(load: () => Promise<Part>) =>
  new Promise<Part>((resolve) => {
    const attempt = () =>
      load().then((part) => {
        retries.stop()
        resolve(part)
      }, retries.lost)
    const retries = startRetries(() => void attempt())
    void attempt()
  })
