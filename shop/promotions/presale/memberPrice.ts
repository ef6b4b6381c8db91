import type { OfferLine } from '../../catalogue/offers/offer.ts'
import { termsOf, type Viewer } from '../../goods/viewer.ts'

/** What this customer pays for a unit in the end, if that is less than others do. */
export const memberPriceOf = ({ sku }: OfferLine, viewer: Viewer) => termsOf(sku, viewer).memberPrice
