export const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** The result of a promise, if it takes no longer than so many seconds. */
export const within = <Result>(seconds: number, promise: Promise<Result>) =>
  Promise.race([promise, wait(seconds * 1000).then(() => undefined)])
