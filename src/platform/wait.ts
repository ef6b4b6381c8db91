export const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** What a promise brings within so many seconds; absent when it takes longer. */
export const within = <Result>(seconds: number, promise: Promise<Result>) =>
  Promise.race([promise, wait(seconds * 1000).then(() => undefined)])
