import { stored } from '@/platform/storage'

/** The login token, present while logged in. In a file of its own, because the app's first file sends it. */
export const token = stored('token', '')
