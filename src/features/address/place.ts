import type { RegionId } from './useRegionColumns'

/** A province, city and district, as addresses and registrations carry them. */
export type Place = ReturnType<typeof toPlace>

export function toPlace(regions: { label: string; value: RegionId }[]) {
  const [province, city, district] = regions
  return {
    /** Empty until chosen; the others also where a region has none below it. */
    province_id: province?.value ?? '',
    city_id: city?.value ?? '',
    district_id: district?.value ?? '',
    /** The names, joined by "-". */
    full_address: regions.map(({ label }) => label).join('-'),
  }
}
