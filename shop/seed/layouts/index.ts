/*
 * Maps the names DIYVIEW_INDEX and ODD to their layouts.
 */
import { homeLayout } from './home.ts'
import { oddLayout } from './odd.ts'

export const layouts = { DIYVIEW_INDEX: homeLayout, ODD: oddLayout }
