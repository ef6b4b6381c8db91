/*
 * Keeps a fixed list of customers as compact rows and turns it into two forms. Each row becomes a
 * record whose id follows from its position, and from these records come the account entries that
 * `seedMembers` appends to its own. Ages and last orders are days before now instead of dates, so
 * the data doesn't grow old: the registration time is worked out when `clientMembers` runs.
 */
import { placeOf } from '../address/regions.ts'
import type { Member } from './members.ts'

/** A customer who doesn't log in. Some are served by a salesman, the others are in the pool. */
interface Client {
  member_id: number
  nickname: string
  realname: string
  member_label_name: string
  /** The official code of the district. */
  district_id: number
  /** The salesman's id; 0 for none. */
  parent_id: number
  /** Days since the registration. */
  age: number
  /**
   * Where this is 0, `lastOrder` is 0 too, which then stands for no order at all and not for one
   * today.
   */
  orders: number
  /** Days since the last order. */
  lastOrder: number
}

/**
 * The columns follow the order of the destructuring below. New rows belong at the end, since a
 * row's position decides its `member_id`.
 */
const table: [string, string, string, number, number, number, number, number][] = [
  ['同德堂大药房', '郑同德', '单体药店', 330102, 15, 720, 22, 3],
  ['安康连锁药房', '钱安康', '连锁药店', 330105, 15, 510, 30, 6],
  ['城西社区卫生服务中心', '何平', '社区卫生服务中心', 330106, 15, 400, 9, 15],
  ['惠民诊所', '冯惠民', '诊所', 330110, 15, 300, 6, 48],
  ['仁和堂药店', '卫仁和', '单体药店', 330106, 15, 200, 4, 95],
  ['杏林中医诊所', '蒋杏林', '诊所', 330108, 15, 16, 2, 4],
  ['西溪大药房', '沈溪', '单体药店', 330106, 15, 6, 0, 0],
  ['千岛湖镇卫生院', '韩康', '乡镇卫生院', 330127, 15, 9, 1, 2],
  ['东方大药房', '杨东方', '单体药店', 330102, 17, 640, 16, 2],
  ['钱塘诊所', '朱钱塘', '诊所', 330114, 17, 330, 8, 9],
  ['滨江民生医院', '秦民生', '民营医院', 330108, 17, 12, 1, 7],
  ['金陵大药房', '许金陵', '单体药店', 320102, 22, 580, 18, 5],
  ['秦淮诊所', '何秦淮', '诊所', 320104, 22, 150, 5, 11],
  ['玄武连锁药房', '吕玄武', '连锁药店', 320102, 22, 14, 1, 8],
  ['锦城大药房', '施锦城', '单体药店', 510104, 25, 460, 14, 4],
  ['武侯社区卫生服务中心', '张武', '社区卫生服务中心', 510107, 25, 260, 7, 13],
  ['天府诊所', '孔天府', '诊所', 510107, 25, 20, 1, 10],
  ['边城药店', '曹边城', '单体药店', 530102, 0, 90, 2, 30],
  ['雨花诊所', '唐雨花', '诊所', 320114, 0, 260, 3, 2],
  ['湘湖大药房', '费湘', '单体药店', 330109, 0, 220, 5, 8],
  ['玲珑镇卫生院', '廉玲', '乡镇卫生院', 330112, 0, 180, 4, 17],
  ['海曙连锁药房', '岑海曙', '连锁药店', 330203, 0, 420, 7, 3],
  ['瓯江诊所', '薛瓯', '诊所', 330302, 0, 130, 0, 0],
  ['青羊宫药店', '雷青', '单体药店', 510105, 0, 310, 3, 21],
  ['金牛社区卫生服务中心', '贺金', '社区卫生服务中心', 510106, 0, 75, 1, 40],
  ['渝中大药房', '倪渝', '单体药店', 500103, 0, 240, 2, 26],
  ['徐汇康复医院', '汤徐', '民营医院', 310104, 0, 360, 6, 12],
  ['武昌惠民药店', '滕武', '单体药店', 420106, 0, 45, 0, 0],
  ['芙蓉中医诊所', '殷芙蓉', '诊所', 430102, 0, 28, 1, 19],
  ['天河医药公司', '罗天河', '医药公司', 440106, 0, 500, 8, 6],
  ['思明诊所', '毕思明', '诊所', 350203, 0, 11, 0, 0],
]

/**
 * Ids start at 106, right after the customers 101 to 105 in `seed.ts`: row 0 gets 106, row 10 gets
 * 116.
 */
export const clients: Client[] = table.map(
  ([nickname, realname, member_label_name, district_id, parent_id, age, orders, lastOrder], index) => ({
    member_id: 106 + index,
    nickname,
    realname,
    member_label_name,
    district_id,
    parent_id,
    age,
    orders,
    lastOrder,
  }),
)

/**
 * The id also yields the user name and the mobile number: 106 gives kh106 and 13800000106, which
 * has 11 digits as long as ids have three. A `parent_id` of 0 becomes undefined, as a `Member`
 * without a salesman has none. An age of 720 days puts `reg_time` 62,208,000 seconds before now.
 */
export const clientMembers = (): Member[] =>
  clients.map((client) => ({
    member_id: client.member_id,
    username: `kh${client.member_id}`,
    password: '',
    role: 'customer',
    parent_id: client.parent_id || undefined,
    nickname: client.nickname,
    realname: client.realname,
    mobile: `13800000${client.member_id}`,
    member_label_name: client.member_label_name,
    full_address: placeOf(client).full_address,
    reg_time: Math.floor(Date.now() / 1000) - client.age * 86_400,
  }))
