/*
 * Checks which regions and rates the commission screen shows to each kind of reader, first for
 * ordinary commission and then, after 提成类型 is set to 1, for the other kind.
 */
import { test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import Commission from './commission.vue'

const names = { first_name: '华东大区', second_name: '浙江省区', region_name: '杭州城西' }

test.each([
  ['level=1', '华东大区 / 浙江省区 / 杭州城西', '1% 2% 3%', '0.5%'],
  ['ifAllType=true', '华东大区 / 浙江省区 / 杭州城西', '1% 2% 3%', '0.5%'],
  ['level=2', '浙江省区 / 杭州城西', '2% 3%', ''],
  ['level=3', '浙江省区 / 杭州城西', '2% 3%', ''],
])(
  'opened with %s, the commission of each kind is what its reader may know',
  async (who, regions, ordinary, flash) => {
    const earnings = { one_commission: '1%', two_commission: '2%', three_commission: '3%' }
    // For promotion_type '1' only a first-level rate is answered. Readers at level 2 or 3 don't
    // see that level, so their row expects '' there, and '2% 3%' otherwise.
    const answer = ({ promotion_type }: Record<string, string>) => [
      { ...names, ...(promotion_type === '1' ? { one_commission: '0.5%' } : earnings) },
    ]
    const address = `/subcontractingPages/commission/commission?goodsId=7&title=口罩&${who}`
    const screen = openScreen(Commission, address, { getCommissionList: answer, getGoodsCommission: answer })
    // The text runs on to 没有更多了, so a rate too many would break the match.
    const shows = (earned: string) =>
      screen.shows(`组合提成 区域名称：${regions} 提成比例（金额）：${earned} 没有更多了`)
    await shows(ordinary)
    await screen.enter('提成类型', '1')
    await shows(flash)
  },
)
