import { expect, test } from 'vitest'
import { returnBundlingDetail } from './bundlingGoods'

test('a package names its goods with their numbers', () => {
  const goods = [
    { sku_name: '板蓝根颗粒 10g×20袋', num: 2, unit: '盒' },
    { sku_name: '热敷贴', num: 1, unit: '' },
  ]
  expect(returnBundlingDetail(goods)).toBe('板蓝根颗粒10g×20袋x2盒+热敷贴x1件')
})
