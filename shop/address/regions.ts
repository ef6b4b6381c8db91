import { areaList } from '@vant/area-data'

/** In the official six-digit codes, two digits each name the province, city and district. */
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
