import { stored } from '@/platform/storage'
import { personal } from '@/services/personal'

/** The customer picker leaves its choice here for the list that has opened it; both empty for none. */
export const selectMemberInfo = personal('selectMemberInfo', { memberText: '', memberId: '' }, ['login'])

/** The days that the goods list counts orders of, from and to, for the sales orders of one of its goods. */
export const listScreenTime = stored('list_screen_time', [''])
