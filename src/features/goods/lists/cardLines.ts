/**
 * What the cards of a list tell about their goods. Always the same lists, so that old cards aren't drawn again with a
 * new page.
 */
export const cardLines = {
  type: 'custom',
  wesArr: ['库存', '单位', '规格', '效期'],
  traArr: ['库存', '单位', '产地', '商品规格', '生产日期'],
  notShowArr: ['厂家'],
  rowArr: [{ main: '库存', next: '单位' }],
} as const
