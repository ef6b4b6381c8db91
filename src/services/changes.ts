let changedAt = 0

/** Marks `lasting` lists as outdated: after a request to an endpoint with `changes`, a payment, or the choice of a store. */
export const noteChange = () => {
  changedAt = Date.now()
}

/** Whether `lasting` lists have become outdated since this time, in milliseconds. */
export const hasChangedSince = (time: number) => changedAt >= time
