/*
 * Builds the home screen's layout: global holds the colours, title bar and popup, and value holds
 * the blocks in order. It writes global out by hand instead of using the page helper, as it sets a
 * popup and background of its own. layouts.ts registers the result as the usual home screen, which
 * setHome can replace with another layout. One grid takes its entries from pages.ts, so that
 * module has to finish loading first; if it came to import this one, the cycle could leave
 * pageEntries unset when the layout is built.
 */
import type { DiyLayout } from '../../src/features/layouts/contract.ts'
import { noLink } from '../../src/services/link.ts'
import { pageEntries } from './pages.ts'
import { advert, block, goodsList, heading, link, navigation, promotion } from './parts.ts'

/**
 * Two centred paragraphs with inline styles, joined into the one string that the RichText block
 * near the end takes as html. It has to be declared before homeLayout, which reads it at load.
 */
const promise =
  '<p style="text-align:center;font-size:15px"><strong>正品保障 · 合规经营</strong></p>' +
  '<p style="text-align:center;color:#686f78;font-size:13px">药品均由持证生产、经营企业供货，随货附检验报告书</p>'

/**
 * In the popup, noLink is spread first so that its fields remain wherever link gives none; the
 * other way round, it would overwrite the target. The grid with pageEntries grows by itself when
 * pages gains a key: eight pages and the store list now make nine entries. In the large-left cube,
 * one tile of 350 by 400 stands beside two of 350 by 196, which stack to 392, so the heights
 * should change together. The department grid builds its items by hand because they have an empty
 * imageUrl and lead to a goods list for their own title.
 */
export const homeLayout: DiyLayout = {
  global: {
    title: 'Velmaro医药商城',
    bgColor: '#f4f6f9',
    bgUrl: 'upload/app/index/home_bg.png',
    topNavbg: false,
    topNavColor: '#1264c8',
    textNavColor: '#ffffff',
    openBottomNav: true,
    popWindow: {
      imageUrl: 'upload/advert/560x700/新客首单立减_满500元减50元.jpg',
      count: 2,
      link: { ...noLink, ...link('领券中心', '/otherpages/goods/coupon/coupon') },
    },
  },
  value: [
    block('Search', {
      title: '搜索药品名称、厂家、批准文号',
      textColor: '#686f78',
      borderType: 2,
    }),
    block('ImageAds', {
      selectedTemplate: 'carousel-posters',
      list: [
        advert('秋冬常备药_满300减30，次日送达', goodsList('感冒')),
        advert('慢病用药专场_血压血糖监测用品直降', goodsList('血压计')),
        advert('道地饮片产地直供_每批附检验报告', goodsList('饮片')),
      ],
    }),
    block('GraphicNav', {
      backgroundColor: '#ffffff',
      marginTop: 8,
      navRadius: 'fillet',
      showType: 5,
      selectedTemplate: 'imageNavigation',
      textColor: '#1f2329',
      list: [
        navigation('西药'),
        navigation('中成药'),
        navigation('中药饮片'),
        navigation('医疗器械'),
        navigation('营养保健'),
        navigation('限时秒杀', '/promotionpages/seckill/list/list'),
        navigation('领券中心', '/otherpages/goods/coupon/coupon'),
        navigation('拼团', '/promotionpages/pintuan/list/list'),
        navigation('组合套餐', '/tosubcontract/combinedPackage/combinedPackage'),
        navigation('积分商城', '/promotionpages/point/list/list'),
      ],
    }),
    block('Notice', {
      marginTop: 8,
      list: [
        {
          title: '国庆期间正常发货，冷链次日恢复',
          link: link('公告', '/otherpages/notice/list/list'),
        },
        {
          title: '经营许可证到期前 30 天可在线更新',
          link: link('公告', '/otherpages/notice/list/list'),
        },
      ],
    }),
    heading('今日主推', link('更多', '/promotionpages/topics/list/list')),
    block('RubikCube', {
      selectedTemplate: 'large-left',
      list: [
        advert('感冒用药_爆款直降', goodsList('感冒'), 350, 400),
        advert('消化用药_满减进行中', goodsList('胃'), 350, 196),
        advert('皮肤外用_两件九折', goodsList('皮肤'), 350, 196),
      ],
    }),
    block('ImageAds', {
      marginTop: 8,
      list: [advert('资质证照下载_首营资料一键获取', { name: 'DOWNLOAD_APTITUDE' }, 710, 180)],
    }),
    block('GraphicNav', {
      backgroundColor: '#ffffff',
      marginTop: 8,
      navRadius: 'fillet',
      showType: 4,
      selectedTemplate: 'imageNavigation',
      textColor: '#1f2329',
      list: [...pageEntries, navigation('附近门店', '/otherpages/index/storelist/storelist')],
    }),
    promotion('Groupbuy', '限量团购'),
    promotion('Bargain', '砍价专区', { style: 2, changeType: 2 }),
    promotion('Pintuan', '拼团专区', { style: 2, goodsCount: 3 }),
    promotion('Presale', '预售专区'),
    promotion('Pinfan', '拼团返利'),
    heading('按科室选药', link('更多', '/pages/goods/category/category')),
    block('GraphicNav', {
      backgroundColor: '#ffffff',
      navRadius: 'fillet',
      showType: 4,
      textColor: '#1f2329',
      list: ['呼吸科', '消化科', '心脑血管', '内分泌', '皮肤科', '儿科', '骨伤科', '五官科'].map((title) => ({
        title,
        imageUrl: '',
        link: goodsList(title),
      })),
    }),
    block('RichText', {
      backgroundColor: '#ffffff',
      padding: 12,
      marginTop: 12,
      html: promise,
    }),
    block('TextNav', {
      marginTop: 4,
      textColor: '#4b5159',
      list: [
        { title: '帮助中心', link: link('帮助中心', '/otherpages/help/list/list') },
        { title: '配送说明', link: link('配送说明', '/otherpages/help/list/list') },
        { title: '关于我们', link: link('关于我们', '/tosubcontract/aboutus/index/index') },
      ],
    }),
    block('HorzLine', { marginTop: 4, marginLeftRight: 12, borderColor: '#e3e6ea' }),
    block('Text', {
      textColor: '#686f78',
      fontSize: 12,
      textAlign: 'center',
      list: [{ title: '仅向持有效证照的医药机构供货', link: {} }],
    }),
    block('HorzBlank', { height: 4 }),
  ],
}
