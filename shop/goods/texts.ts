/*
 * Turns catalogue data into the wording of a goods page: an HTML description, attribute rows,
 * service promises and a fixed returns notice. The description and the rows work from one size,
 * since specification and pictures come from the Sku, while the promises need just the Goods.
 * Entries without a value are left out rather than shown blank.
 */
import type { Goods, Sku } from '../catalogue/catalogue.ts'
import { approvalOf, attributesOf, pictureOf, sizeOf } from './description.ts'

/**
 * The default turns an absent field into an empty string, so the whole row disappears instead of
 * leaving a heading beside an empty cell.
 */
const row = (name: string, value = '') => (value ? `<tr><th>${name}</th><td>${value}</td></tr>` : '')

/** The long description, as the shop's staff would write it. Some goods have none. */
export function contentOf(sku: Sku): string {
  const { name, maker, use, place, virtual, goods_id } = sku.goods
  // A goods_id of 26 leaves remainder 0 and gets no description; 27 leaves 1 and gets one.
  if (goods_id % 13 === 0) return ''
  const pictures = virtual
    ? ''
    : [2, 3].map((number) => `<img src="/${pictureOf(sku, number)}" alt="">`).join('')
  return (
    `<h3>商品说明</h3><p>${use}</p>` +
    `<table>${row('品名', name)}${row('规格', sizeOf(sku))}${row('生产企业', maker)}${row('产地', place)}</table>` +
    `<p>${pictures}</p><p>图片仅供参考，请以收到的实物为准。</p>`
  )
}

export const afterSale =
  '<h3>退换说明</h3><p>药品属特殊商品，除质量问题外，售出后不予退换。</p>' +
  '<p>签收时请当面核对数量和包装；如有破损或短少，请在 48 小时内联系客服，并提供照片。</p>' +
  '<h3>随货资料</h3><p>每批货物随附同批号检验报告书和销售出库单。</p>'

export const servicesOf = ({ virtual, labels }: Goods) => [
  { service_name: '正品保障', desc: '所有商品均由持证企业供货，可追溯来源。' },
  ...(virtual ? [] : [{ service_name: '随货附检验报告', desc: '每批药品附同批号检验报告书。' }]),
  ...(labels?.includes('冷链配送')
    ? [{ service_name: '全程冷链', desc: '2～8℃ 冷链运输，附温度记录。' }]
    : []),
  { service_name: '破损包赔', desc: '签收 48 小时内反馈，核实后补发或退款。' },
  { service_name: '支持开票', desc: '' },
]

export function attributeRows(sku: Sku) {
  const { attr_factory, attr_place, attr_specs } = attributesOf(sku)
  // The filter runs last, so the empty storage value of virtual goods removes that row.
  return [
    { name: '批准文号', value: approvalOf(sku.goods) },
    { name: '规格', value: attr_specs },
    { name: '生产企业', value: attr_factory },
    { name: '产地', value: attr_place },
    { name: '贮藏', value: sku.goods.virtual ? '' : '密封，置阴凉干燥处' },
  ].filter(({ value }) => value)
}
