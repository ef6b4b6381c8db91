/**
 * What the cards of a list show about their goods. These are always the same arrays, so that a new page doesn't make the
 * old cards draw again.
 */
export const cardLines = {
  type: 'custom',
  wesArr: ['库存', '单位', '规格', '效期'],
  traArr: ['库存', '单位', '产地', '商品规格', '生产日期'],
  notShowArr: ['厂家'],
  rowArr: [{ main: '库存', next: '单位' }],
} as const
