import { stored } from '@/platform/storage'

/** The first and the last day of a commission statement, for the screen that shows what is behind it. */
export const cashOutTime = stored('cashOut_time', [''])
