let changedAt = 0

/** Something was sent that changes what lasting lists show: to an endpoint with `changes`, or a payment. */
export const noteChange = () => {
  changedAt = Date.now()
}

/** Whether that has happened since a time, in milliseconds. */
export const hasChangedSince = (time: number) => changedAt >= time
