/*
 * Builds a page with one advert above a grid of links to the games, evaluated once on import and
 * listed by pages.ts as GAMES. The id in a link picks the game, so entries may share a path.
 */
import { advert, block, link, navigation, page } from './parts.ts'

/**
 * Used with id 1 by both the advert and the first entry, and with id 4 by the last.
 */
const turntable = '/otherpages/game/turntable/turntable'

/** Links to everything with prizes to win. */
export const gamesPage = page('抽奖互动', [
  block('ImageAds', { list: [advert('天天抽好礼_积分红包优惠券', link('大转盘', `${turntable}?id=1`))] }),
  block('GraphicNav', {
    backgroundColor: '#ffffff',
    marginTop: 8,
    navRadius: 'fillet',
    showType: 4,
    selectedTemplate: 'imageNavigation',
    textColor: '#1f2329',
    list: [
      navigation('大转盘', `${turntable}?id=1`),
      navigation('砸金蛋', '/otherpages/game/smash_eggs/smash_eggs?id=2'),
      navigation('刮刮乐', '/otherpages/game/cards/cards?id=3'),
      navigation('瓜分红包', '/otherpages/hongbao/list/list'),
      navigation('我的红包', '/otherpages/hongbao/my_hongbao/my_hongbao'),
      navigation('盲盒', '/otherpages/blindBox/list/list'),
      navigation('我的盲盒', '/otherpages/blindBox/my_box/my_box'),
      navigation('铂金转盘', `${turntable}?id=4`),
    ],
  }),
])
