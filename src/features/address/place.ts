import type { RegionId } from './useRegionColumns'

/** A province, city and district, as in addresses and registrations. */
export type Place = ReturnType<typeof toPlace>

export function toPlace(regions: { label: string; value: RegionId }[]) {
  const [province, city, district] = regions
  return {
    /** Empty until chosen. The ids below are also empty if there is no city or district to choose. */
    province_id: province?.value ?? '',
    city_id: city?.value ?? '',
    district_id: district?.value ?? '',
    /** The names, joined by "-". */
    full_address: regions.map(({ label }) => label).join('-'),
  }
}
