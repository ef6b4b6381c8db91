import { areaList } from '@vant/area-data'

/** The official codes have two digits each for the province, the city and the district. */
export function regionsBelow(pid: string) {
  const [list, prefix] = /^0*$/.test(pid)
    ? [areaList.province_list, '']
    : pid.endsWith('0000')
      ? [areaList.city_list, pid.slice(0, 2)]
      : pid.endsWith('00')
        ? [areaList.county_list, pid.slice(0, 4)]
        : [{}, '']
  return Object.entries(list)
    .filter(([id]) => id.startsWith(prefix))
    .map(([id, name]) => ({ id: Number(id), name }))
}

/**
 * The names of a region, joined by "-". Absent unless the city is in the province and the district in the city. The city
 * and the district may be 0.
 */
export function nameOfRegion(province_id: number, city_id: number, district_id: number): string | undefined {
  const { province_list, city_list, county_list } = areaList
  const names = [province_list[province_id], city_list[city_id], county_list[district_id]]
  const isBelow = (id: number, above: number, size: number) =>
    Math.floor(id / size) === Math.floor(above / size)
  const inProvince = !city_id || (names[1] && isBelow(city_id, province_id, 10_000))
  const inCity = !district_id || (names[2] && isBelow(district_id, city_id, 100))
  return names[0] && inProvince && inCity ? names.filter(Boolean).join('-') : undefined
}

/** A district's place, by the codes of its province, city and district. */
export function placeOf({ district_id }: { district_id: number }) {
  const city_id = Math.floor(district_id / 100) * 100
  const province_id = Math.floor(district_id / 10_000) * 10_000
  const full_address = nameOfRegion(province_id, city_id, district_id) ?? ''
  return { province_id, city_id, district_id, full_address }
}
