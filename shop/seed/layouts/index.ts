import { homeLayout } from './home.ts'
import { oddLayout } from './odd.ts'

/** By the names that the app asks for them. */
export const layouts = { DIYVIEW_INDEX: homeLayout, ODD: oddLayout }
