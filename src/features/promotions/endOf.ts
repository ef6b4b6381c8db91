/** When something ends by this phone's clock, in milliseconds; 0 when it has ended. Both times are the shop's, in seconds. */
export const endOf = (end_time: number, timestamp: number) =>
  end_time > timestamp ? Date.now() + (end_time - timestamp) * 1000 : 0
