import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { openScreen } from '../../../../../tests/support/openScreen'
import PointDetail from './detail.vue'

const size = (spec_value_name: string) => ({ spec_name: '规格', spec_value_name })
const sizes = {
  sku_spec_format: [{ ...size('400g'), sku_id: 1 }],
  goods_spec_format: [
    {
      spec_name: '规格',
      value: [
        { ...size('400g'), sku_id: 1 },
        { ...size('900g'), sku_id: 2 },
      ],
    },
  ],
}

test.each([
  ['can choose a different size', sizes, '选择规格和数量', ''],
  ['reads that there are no others', { sku_spec_format: sizes.sku_spec_format }, '', '库存不足'],
])('a customer whose goods for points are sold out %s', async (_, fields, dialog, told) => {
  notice.title = ''
  const { tap, shows } = openScreen(PointDetail, '/promotionpages/point/detail/detail?id=3', {
    'pointexchange/api/goods/detail': {
      id: 3,
      type: 1,
      sku_id: 1,
      goods_name: '乳清蛋白粉',
      stock: 0,
      ...fields,
    },
    'memberaccount/info': { point: 500 },
  })
  await shows('库存:0')
  await tap('选择规格/400g')
  const opened = () => document.querySelector('[role=dialog]')?.ariaLabel ?? ''
  await expect.poll(() => [opened(), notice.title]).toEqual([dialog, told])
})
