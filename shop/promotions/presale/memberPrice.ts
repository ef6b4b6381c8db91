import type { OfferLine } from '../../catalogue/offers/offer.ts'
import { termsOf, type Viewer } from '../../goods/viewer.ts'

/** What a unit costs this customer in total, if that is less than the usual price. */
export const memberPriceOf = ({ sku }: OfferLine, viewer: Viewer) => termsOf(sku, viewer).memberPrice
