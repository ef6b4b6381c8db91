import { stored } from '@/platform/storage'
import { personal } from '@/services/personal'

/** The customer picker leaves its choice here for the list that has opened it. Both are empty for no customer. */
export const selectMemberInfo = personal('selectMemberInfo', { memberText: '', memberId: '' }, ['login'])

/** The first and last day for which a screen counts sales. The orders behind its figures open with the same days. */
export const listScreenTime = stored('list_screen_time', [''])
