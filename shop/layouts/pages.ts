/*
 * Gathers the secondary pages into one map and derives the navigation entries that lead to them.
 * The keys count twice: layouts.ts registers each page under its key, and pageEntries writes the
 * same key into a link, so the two agree after a renaming. Bale adverts are generated from the
 * offers, whose price is in cents: a price of 9900 and a num of 3 read 99元任选3件.
 */
import type { DiyLayout } from '../../src/features/layouts/contract.ts'
import { bales } from '../promotions/bale/offers.ts'
import { contentPage } from './contentPage.ts'
import { gamesPage } from './gamesPage.ts'
import { goodsPages } from './goodsPages.ts'
import { advert, block, goodsList, link, navigation, page, promotion } from './parts.ts'
import { servicePage } from './servicePage.ts'

/** The pages to which the home screen's navigation leads, by name. There is one for each family of blocks. */
export const pages: Record<string, DiyLayout> = {
  PROMOTIONS: page('优惠会场', [
    block('GraphicNav', {
      backgroundColor: '#ffffff',
      showType: 5,
      selectedTemplate: 'imageNavigation',
      textColor: '#1f2329',
      list: [
        navigation('组合套餐', '/tosubcontract/combinedPackage/combinedPackage'),
        navigation('限时折扣', '/tosubcontract/newdiscount/list/list'),
        navigation('换购商品', '/tosubcontract/huangou/list/list'),
        navigation('换购专区', '/promotionpages/huangou/list/list'),
        navigation('阶梯批发', '/promotionpages/wholesale/list/list'),
      ],
    }),
    block('ImageAds', {
      marginTop: 8,
      selectedTemplate: 'carousel-posters',
      list: bales.map(({ id, name, num, price }) =>
        advert(
          `${name}_${price / 100}元任选${num}件`,
          link(name, `/promotionpages/bale/detail/detail?id=${id}`),
          710,
          180,
        ),
      ),
    }),
    promotion('Groupbuy', '限量团购', { style: 3, changeType: 2 }),
    promotion('Pintuan', '拼团专区', { changeType: 2 }),
    promotion('Pinfan', '拼团返利', { style: 3, goodsCount: 3 }),
    promotion('Bargain', '砍价专区', { style: 3 }),
    promotion('Presale', '预售专区', { style: 2 }),
  ]),
  CATEGORIES: page('分类馆', [
    block('TopCategory', { title: '精选' }),
    block('ImageAds', { marginTop: 8, list: [advert('分类馆_全品类一站采购', goodsList('西药'))] }),
    promotion('Presale', '预售专区'),
    promotion('Bargain', '砍价专区', { style: 2 }),
    promotion('Pintuan', '拼团专区', { style: 2 }),
  ]),
  ...goodsPages,
  SERVICES: servicePage,
  CONTENT: contentPage,
  GAMES: gamesPage,
}

/**
 * Follows the order of the keys in pages, so those of goodsPages fall between CATEGORIES and
 * SERVICES. GAMES, for example, gives an entry labelled with that page's title and a link ending
 * in name=GAMES. It is computed once, after pages, and the home screen shows it as it was then.
 */
export const pageEntries = Object.entries(pages).map(([name, { global }]) =>
  navigation(global.title, `/otherpages/diy/diy/diy?name=${name}`),
)
