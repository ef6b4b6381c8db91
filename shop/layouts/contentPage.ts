/*
 * Assembles one themed page from a flat list of blocks, built once when the module loads and then
 * handed to pages.ts, which files it under CONTENT. Most adverts and tiles lead to a goods list
 * for a search word, so changing a word changes both the label and the target where one map
 * callback supplies both. The tile sizes follow the chosen template: three of 230 make 690 across,
 * four of 170 make 680, and in large-top one of 710 stands over two of 350. Keep sizes and
 * template in step when adding a tile.
 */
import { advert, block, caption, goodsList, link, navigation, page } from './parts.ts'

/**
 * Must stay above contentPage, which reads it while the module loads; a const read before its
 * declaration throws. The table carries its border styling inline because the whole article
 * travels as a single HTML string.
 */
const article =
  '<h3>秋冬呼吸道用药怎么备</h3>' +
  '<p>流感季前，建议按上一季销量的一倍半备足退热、止咳和抗病毒用药，并留意效期在一年以上的批次。</p>' +
  '<table border="1" style="border-collapse:collapse"><tr><th>品类</th><th>建议备货</th></tr>' +
  '<tr><td>解热镇痛</td><td>30 天</td></tr><tr><td>止咳化痰</td><td>20 天</td></tr></table>'

/** Adverts, texts and navigation in the looks that the home screen doesn't show. */
export const contentPage = page('热门专题', [
  block('Search', { title: '搜索专题药品', textColor: '#686f78', borderType: 1 }),
  block('ImageAds', {
    marginTop: 4,
    list: [
      advert('秋冬呼吸道用药_满300减30', goodsList('感冒')),
      advert('温度储存对照表_点击查看大图', { name: 'PREVIEW' }, 710, 180),
    ],
  }),
  caption('营养补充'),
  block('RubikCube', {
    selectedTemplate: 'row-of-three',
    list: ['维生素', '益生菌', '钙片'].map((words) => advert(words, goodsList(words), 230, 230)),
  }),
  caption('家用器械'),
  block('RubikCube', {
    selectedTemplate: 'row-of-four',
    list: ['口罩', '体温计', '血糖仪', '血压计'].map((words) => advert(words, goodsList(words), 170, 220)),
  }),
  block('RubikCube', {
    marginTop: 8,
    selectedTemplate: 'large-top',
    list: [
      advert('慢病用药_整件更优惠', goodsList('血压'), 710, 240),
      advert('消化用药', goodsList('胃'), 350, 180),
      advert('皮肤外用', goodsList('皮肤'), 350, 180),
    ],
  }),
  block('HorzLine', { marginTop: 12, marginLeftRight: 12, borderColor: '#c9ced6', borderStyle: 'dashed' }),
  block('RichText', { backgroundColor: '#ffffff', marginTop: 12, padding: 12, html: article }),
  block('Text', {
    marginTop: 8,
    textColor: '#4b5159',
    fontSize: 13,
    list: [
      { title: '更多品类请看', link: {} },
      { title: '商品分类', link: link('商品分类', '/pages/goods/category/category') },
    ],
  }),
  block('GraphicNav', {
    backgroundColor: '#ffffff',
    marginTop: 8,
    showType: 3,
    selectedTemplate: 'imageNavigation',
    textColor: '#1f2329',
    list: ['感冒用药', '心脑血管', '维生素'].map((title) => navigation(title)),
  }),
  block('Title', {
    title: '全部分类',
    textColor: '#1f2329',
    marginTop: 4,
    leftText: '找药品',
    leftLink: link('搜索', '/otherpages/goods/search/search'),
    rightText: '更多',
    rightLink: link('商品分类', '/pages/goods/category/category'),
  }),
  block('GoodsCategory', { level: 2, template: 2 }),
  block('HorzBlank', { height: 12 }),
])
