/*
 * Defines three layouts filled with blocks of goods, under the names by which pages.ts spreads
 * them into its own map. Small helpers describe where a block gets its goods: by label, category,
 * explicit ids or promotion. Such a source is either spread straight into a block or completed by
 * tab for ManyGoodsList. Ids are looked up by name in the catalogue while the module loads, so
 * they follow the catalogue without edits here.
 */
import type { DiyLayout } from '../../src/features/layouts/contract.ts'
import { goodsNamed } from '../catalogue/catalogue.ts'
import { categoryNodes } from '../catalogue/categories.ts'
import { labelNames } from '../catalogue/table.ts'
import { block, caption, page } from './parts.ts'

/**
 * Label ids are positions counted from 1: the first name gets '1'. The search filter subtracts 1
 * again to find the name, so both must change together.
 */
const label = (name: (typeof labelNames)[number]) => ({
  sources: 'label',
  label_id: String(labelNames.indexOf(name) + 1),
})
/**
 * The name must equal a category_name exactly, and the first match wins.
 */
const category = (name: string) => ({
  sources: 'category',
  categoryId: String(categoryNodes.find(({ category_name }) => category_name === name)?.category_id),
})
/**
 * Keeps the order of the names and sends the ids as text, like the other ids here.
 */
const chosen = (...names: string[]) => ({
  sources: 'diy',
  goodsId: names.map((name) => String(goodsNamed(name).goods_id)),
})
const activity = (promotionType: number) => ({ sources: 'activity', promotionType })

/**
 * The source is spread last so that it overrides the defaults. A category source, for example,
 * sets sources and categoryId while label_id stays '' and goodsId stays [], which gives each tab
 * the same set of fields.
 */
const tab = (title: string, desc: string, source: object) => ({
  title,
  desc,
  sources: '',
  label_id: '',
  categoryId: '',
  goodsId: [],
  promotionType: 0,
  ...source,
})

/**
 * One array shared by the three Seckill blocks, so changing it in place would alter them all.
 * Wholesale blocks take a plain object as their list instead.
 */
const flashPicture = [{ style: 1, imageUrl: 'upload/title/限时秒杀.png' }]

/** The pages with blocks of goods, by name. */
export const goodsPages: Record<string, DiyLayout> = {
  GOODS: page('本周选品', [
    block('ManyGoodsList', {
      title: '本周选品',
      marginTop: 8,
      qxSelectColor: '#c8341f',
      selectColor: '#c8341f',
      list: [
        tab('西药', '日常必备', category('西药')),
        tab('中成药', '家庭常备', category('中成药')),
        tab('精选', '店长推荐', chosen('枸杞子', '维生素C片', '医用纱布块')),
        tab('特价', '限时折扣', activity(2)),
        tab('换购', '多买多得', activity(3)),
      ],
    }),
    block('GoodsList', { groupTitle: '本周选品', style: 2, marginTop: 4, goodsCount: 6 }),
    caption('新品上架'),
    block('GoodsList', { ...label('新品'), style: 1, goodsCount: 4 }),
    caption('专题活动'),
    block('Topic', { style: 3, goodsCount: 2, goodsTag: 'default' }),
    block('Topic', { style: 4, goodsCount: 4, marginTop: 4, goodsTag: 'default' }),
    block('Topic', { style: 2, goodsCount: 2, marginTop: 4 }),
    block('Topic', { ...category('中药饮片'), style: 1, marginTop: 4, goodsTag: 'default' }),
  ]),
  OFFERS: page('秒杀批发', [
    block('Seckill', {
      style: 1,
      marginTop: 8,
      bgSelect: 'red',
      backgroundColor: '#ffffff',
      list: flashPicture,
    }),
    block('Wholesale', {
      style: 1,
      marginTop: 8,
      bgSelect: 'blue',
      backgroundColor: '#ffffff',
      list: { imageUrl: '', title: '阶梯批发' },
    }),
    block('Seckill', {
      style: 2,
      goodsCount: 4,
      marginTop: 8,
      backgroundColor: '#ffffff',
      list: flashPicture,
    }),
    block('Wholesale', {
      style: 2,
      goodsCount: 3,
      marginTop: 8,
      backgroundColor: '#ffffff',
      list: { imageUrl: '', title: '阶梯批发' },
    }),
    block('Seckill', {
      style: 3,
      marginTop: 8,
      bgSelect: 'yellow',
      backgroundColor: '#ffffff',
      list: flashPicture,
    }),
    block('Wholesale', {
      style: 3,
      goodsCount: 4,
      marginTop: 8,
      bgSelect: 'violet',
      backgroundColor: '#ffffff',
      list: { imageUrl: '', title: '阶梯批发' },
    }),
    block('Wholesale', {
      style: 1,
      changeType: 2,
      goodsCount: 7,
      marginTop: 8,
      backgroundColor: '#ffffff',
      list: { imageUrl: '', title: '阶梯批发' },
    }),
  ]),
  COMMISSIONS: page('推广好物', [block('FenxiaoGoodsList', { marginTop: 4, goodsCount: 8, sources: '' })]),
}
