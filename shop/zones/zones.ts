import type { Member } from '../account/members.ts'
import { goodsNamed, type Goods } from '../catalogue/catalogue.ts'

/** Customers to whom zones are open. */
export interface MemberGroup {
  id: number
  name: string
  desc: string
  member_ids: Set<number>
}

/** Goods whose sale is controlled, and the customers to whom they are shown. */
export interface Zone {
  id: number
  name: string
  desc: string
  goods: Goods[]
  /** Without a group, the zone is open to everyone. */
  groups: MemberGroup[]
  /** The member who decides who belongs to the groups. */
  manager_id: number
}

const group = (id: number, name: string, desc: string, member_ids: number[]): MemberGroup => ({
  id,
  name,
  desc,
  member_ids: new Set(member_ids),
})

export function createZones() {
  const pharmacies = group(1, '签约单体药店', '每月采购满 3000 元的药店', [101, 106, 110])
  const clinics = group(2, '基层诊所', '具备处方权的诊所和卫生院', [104, 108, 109])
  const newcomers = group(3, '待签约客户', '签约前可先试用一个季度', [])
  const partners = group(4, '康宁合作药店', '由康宁大药房推荐的药店', [106, 107])
  const zone = (
    id: number,
    [name, desc]: [string, string],
    goods: string[],
    groups: MemberGroup[],
    manager_id = 15,
  ): Zone => ({ id, name, desc, goods: goods.map(goodsNamed), groups, manager_id })

  const zones = [
    zone(
      1,
      ['慢病管理专区', '降压、降脂、降糖用药，统一零售价'],
      ['缬沙坦胶囊', '硝苯地平控释片', '阿托伐他汀钙片', '阿司匹林肠溶片', '阿卡波糖片', '格列美脲片'],
      [pharmacies, clinics],
    ),
    zone(
      2,
      ['诊所常备专区', '抗感染与解热镇痛用药，凭处方销售'],
      ['阿莫西林胶囊', '布洛芬缓释胶囊', '左氧氟沙星片', '头孢克肟分散片', '氯雷他定片'],
      [clinics, newcomers],
    ),
    zone(
      3,
      ['名优中成药专区', '区域独家供货，严禁跨区销售'],
      ['六味地黄丸', '逍遥丸', '归脾丸', '生脉饮', '乌鸡白凤丸', '急支糖浆', '板蓝根颗粒'],
      [pharmacies],
    ),
    zone(4, ['新客体验专区', '所有客户均可采购'], ['双黄连口服液', '健胃消食片', '碘伏消毒液'], [], 16),
    // This one is managed by a distributor.
    zone(
      5,
      ['合作药店专区', '感冒发热用药，仅供合作药店'],
      ['复方感冒灵颗粒', '布洛芬缓释胶囊', '板蓝根颗粒'],
      [partners],
      101,
    ),
  ]

  const isOpenTo = ({ groups, manager_id }: Zone, member?: Member) =>
    !groups.length ||
    (member !== undefined &&
      (manager_id === member.member_id || groups.some(({ member_ids }) => member_ids.has(member.member_id))))

  return {
    openTo: (member?: Member) => zones.filter((zone) => isOpenTo(zone, member)),
    /** Whether goods are in a zone, and so sold on their maker's conditions. */
    isControlled: (goods: Goods) => zones.some((zone) => zone.goods.includes(goods)),
    managedBy: ({ member_id }: Member) => zones.filter((zone) => zone.manager_id === member_id),
  }
}
