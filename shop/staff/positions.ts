/** A sales region. Those of the third level have no others below them. */
export interface Region {
  region_id: number
  name: string
  level: 1 | 2 | 3
  /** The region that it belongs to; 0 for the first level. */
  pid: number
}

export const regions: Region[] = [
  { region_id: 1, name: '华东大区', level: 1, pid: 0 },
  { region_id: 11, name: '浙江省区', level: 2, pid: 1 },
  { region_id: 111, name: '杭州城西', level: 3, pid: 11 },
  { region_id: 112, name: '杭州城东', level: 3, pid: 11 },
  { region_id: 12, name: '江苏省区', level: 2, pid: 1 },
  { region_id: 121, name: '南京市区', level: 3, pid: 12 },
  { region_id: 2, name: '西南大区', level: 1, pid: 0 },
  { region_id: 21, name: '四川省区', level: 2, pid: 2 },
  { region_id: 211, name: '成都市区', level: 3, pid: 21 },
  { region_id: 3, name: '华北大区', level: 1, pid: 0 },
]

export const levelNames = { 1: '一级', 2: '二级', 3: '三级' }

/** Salesmen of the third level serve customers, the others lead a team. */
export interface Position {
  level: 1 | 2 | 3
  /** The id of the salesman to whom this one reports. */
  superior?: number
  region?: Region
}

const table: [member_id: number, region_id: number, superior?: number][] = [
  [19, 1],
  [18, 11, 19],
  [15, 111, 18],
  [17, 112, 18],
  [21, 12, 19],
  [22, 121, 21],
  [23, 2],
  [24, 21, 23],
  [25, 211, 24],
]

export const seedPositions = () =>
  new Map<number, Position>(
    table.map(([member_id, region_id, superior]) => {
      const region = regions.find((other) => other.region_id === region_id)
      return [member_id, { level: region?.level ?? 3, superior, region }]
    }),
  )
