/*
 * Mounts one component after another with a first set of props, changes the props later and
 * expects a different result each time, so a component that reads a prop only once at its start
 * fails here. From the second set of a row the test makes one change with all its props and
 * further ones with a single prop, each laid over the first set. Whether the new result is the
 * right one isn't checked, only that it differs.
 */
import { expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { mountWithProps } from '@tests/mount'
import { noLink } from '@/services/link'
import TitleBar from './bars/title-bar.vue'
import DetailBlock from './content/detail-block.vue'
import DetailRows from './content/detail-rows.vue'
import HtmlView from './content/html-view.vue'
import LTime from './content/l-time.vue'
import StatusTag from './content/status-tag.vue'
import ChoiceRow from './controls/choice-row.vue'
import ConfirmButton from './controls/confirm-button.vue'
import IconButton from './controls/icon-button.vue'
import LinkButton from './controls/link-button.vue'
import MoreFeatures from './controls/more-features.vue'
import QuantityStepper from './controls/quantity-stepper.vue'
import SearchBox from './controls/search-box.vue'
import TickBox from './controls/tick-box.vue'
import ToolGrid from './controls/tool-grid.vue'
import CardForm from './form/card-form.vue'
import CodeBoxes from './form/code-boxes.vue'
import DateRow from './form/date-row.vue'
import FormRow from './form/form-row.vue'
import MomentChoice from './form/moment-choice.vue'
import PictureChoice from './form/picture-choice.vue'
import PictureTiles from './form/picture-tiles.vue'
import RadioRow from './form/radio-row.vue'
import FilterButton from './lists/filter-button.vue'
import SortTabs from './lists/sort-tabs.vue'
import AdvertCarousel from './pictures/advert-carousel.vue'
import HeadPicture from './pictures/head-picture.vue'
import LineIcon from './pictures/line-icon.vue'
import PictureStrip from './pictures/picture-strip.vue'
import PosterPage from './pictures/poster-page.vue'
import ShopPicture from './pictures/shop-picture.vue'
import BottomSheet from './popups/bottom-sheet.vue'
import ConfirmPopup from './popups/confirm-popup.vue'
import InfoSheet from './popups/info-sheet.vue'
import ProgressPopup from './popups/progress-popup.vue'
import PromptPopup from './popups/prompt-popup.vue'
import TextSheet from './popups/text-sheet.vue'
import LoadFailed from './states/load-failed.vue'
import QxEmpty from './states/qx-empty.vue'

/**
 * `SortTabs` gets this very object in both sets, so it counts as unchanged. The rows of
 * `FilterButton` spread it into new objects, which differ in `isNarrowed`.
 */
const filter = { open: () => undefined }
/**
 * Shared by both sets of `SortTabs`: an array written out twice would be a new value for the test
 * below and be tried as a change, though it looks the same.
 */
const tabs = [
  { name: '综合', order: '' },
  { name: '价格', order: 'price', turns: true },
]
/**
 * With the changes of `RadioRow` taken one by one, clinic and shop are offered while 1 is chosen,
 * and then shop alone is offered while 2 is chosen, which is the value of no choice on offer.
 */
const [shop, clinic] = [
  { value: 1, text: '药店' },
  { value: 2, text: '诊所' },
]
/**
 * Both sets of `ConfirmPopup` start from this record. The second replaces `proceed` and adds the
 * others, while `show` and `decline` stay as they are.
 */
const question = { show: true, decline: '取消', proceed: '确定' }

// A prop is tried only if the second set gives it a value, so a new prop of a component needs an
// entry there. What is the same in both sets, such as the `label` of `MomentChoice`, isn't tried
// alone. A component can have several rows: `LoadFailed` has one for `needsLogin` and one for
// `refused`.
test.each<[string, Component, first: object, next: object]>([
  ['DetailBlock', DetailBlock, {}, { title: '发票' }],
  [
    'DetailRows',
    DetailRows,
    { rows: [{ label: '单号：', value: '1' }] },
    { rows: [{ value: '2', copied: true }] },
  ],
  ['HtmlView', HtmlView, { html: '<p>说明</p>' }, { html: '<b>禁忌</b>' }],
  ['StatusTag', StatusTag, { tone: 'green' }, { tone: 'red', filled: true }],
  ['LTime', LTime, { text: 1_600_000_000_000 }, { text: 1_700_000_000_000 }],
  ['IconButton', IconButton, { icon: 'back', label: '返回' }, { icon: 'close', label: '关闭' }],
  ['LineIcon', LineIcon, { name: 'back' }, { name: 'close', size: 14 }],
  ['MoreFeatures', MoreFeatures, {}, { title: '下载' }],
  ['ChoiceRow', ChoiceRow, { name: '优惠券' }, { name: '发票' }],
  ['ConfirmButton', ConfirmButton, {}, { busy: true }],
  ['LinkButton', LinkButton, { link: noLink }, { link: { ...noLink, mobile: '120' } }],
  ['QuantityStepper', QuantityStepper, { num: 1, atMin: true }, { num: 9, atMax: true }],
  ['SearchBox', SearchBox, { placeholder: '商品', modelValue: '' }, { placeholder: '订单', modelValue: 'a' }],
  ['TickBox', TickBox, { checked: false, label: '甲' }, { checked: true, label: '乙', disabled: true }],
  [
    'ToolGrid',
    ToolGrid,
    { title: '订单', tools: [] },
    { title: '工具', tools: [{ name: '待付款', icon: 'card', route: '', count: 3 }] },
  ],
  ['CardForm', CardForm, { busy: false }, { busy: true, action: '保存', sent: true }],
  [
    'DateRow',
    DateRow,
    { label: '日期', placeholder: '请选择', modelValue: '' },
    { label: '有效期', placeholder: '不限', modelValue: '2026-03-05', required: true, error: '已过期' },
  ],
  [
    'CodeBoxes',
    CodeBoxes,
    { label: '动态码', modelValue: '' },
    { label: '密码', modelValue: '12', length: 6, secret: true },
  ],
  [
    'FormRow',
    FormRow,
    { label: '姓名', modelValue: '' },
    { label: '电话', modelValue: '', required: true, error: '号码有误' },
  ],
  [
    'MomentChoice',
    MomentChoice,
    { label: '日期', placeholder: '请选择', modelValue: '' },
    { label: '日期', placeholder: '不限', modelValue: '2026-03-05' },
  ],
  [
    'PictureChoice',
    PictureChoice,
    { label: '照片', kind: 'a', max: 3, counted: true, modelValue: ['a'] },
    { label: '证件', kind: 'a', max: 2, counted: true, modelValue: ['b', 'c'] },
  ],
  [
    'PictureTiles',
    PictureTiles,
    { label: '照片', modelValue: ['a'] },
    { label: '证件', modelValue: ['a', 'c'], fixed: true, lost: ['a'] },
  ],
  [
    'RadioRow',
    RadioRow,
    { label: '类型', name: 'kind', choices: [shop], modelValue: 1 },
    { label: '类型', name: 'kind', choices: [clinic, shop], modelValue: 2 },
  ],
  [
    'FilterButton',
    FilterButton,
    { filter: { ...filter, isNarrowed: false } },
    { filter: { ...filter, isNarrowed: true } },
  ],
  [
    'SortTabs',
    SortTabs,
    { tabs, filter, modelValue: { order: '', sort: '' } },
    { tabs, filter, modelValue: { order: 'price', sort: 'asc' } },
  ],
  [
    'AdvertCarousel',
    AdvertCarousel,
    { slides: [{ imageUrl: 'a.png', title: '甲' }] },
    { slides: [{ imageUrl: 'b.png', title: '乙', background: 'red', link: { mobile: '120' } }] },
  ],
  ['HeadPicture', HeadPicture, { path: 'a.png' }, { path: 'b.png' }],
  ['PictureStrip', PictureStrip, { paths: 'a.png' }, { paths: 'b.png,c.png', whole: true }],
  [
    'PosterPage',
    PosterPage,
    { path: 'a.png', name: '甲', ground: 'red' },
    { path: 'b.png', name: '乙', ground: 'green' },
  ],
  [
    'ShopPicture',
    ShopPicture,
    { path: 'a.png', alt: '甲' },
    { path: 'b.png', alt: '乙', size: 'mid', ratio: 1.5 },
  ],
  [
    'ConfirmPopup',
    ConfirmPopup,
    question,
    { ...question, title: '注销', text: '不能恢复', proceed: '注销', busy: true },
  ],
  [
    'BottomSheet',
    BottomSheet,
    { show: true, label: '说明' },
    { show: true, label: '规则', heading: true, closable: true, chosen: '3月' },
  ],
  [
    'PromptPopup',
    PromptPopup,
    { show: true, label: '提示' },
    { show: true, label: '公告', closeButton: 'below' },
  ],
  ['InfoSheet', InfoSheet, { show: true, heading: '说明' }, { show: true, heading: '规则' }],
  [
    'ProgressPopup',
    ProgressPopup,
    { transfer: { running: true, progress: 5, progressText: '上传中' } },
    { transfer: { running: true, progress: 100, progressText: '正在识别' } },
  ],
  [
    'TextSheet',
    TextSheet,
    { show: true, label: '说明', text: '甲' },
    { show: true, label: '规则', text: '乙' },
  ],
  ['LoadFailed', LoadFailed, { text: '网络异常' }, { text: '请先登录', needsLogin: true }],
  ['LoadFailed', LoadFailed, { text: '网络异常' }, { text: '活动已结束', refused: true }],
  ['QxEmpty', QxEmpty, {}, { text: '暂无订单', isIndex: true }],
  [
    'TitleBar',
    TitleBar,
    { screen: { window: {}, title: '订单' } },
    { screen: { window: { noBack: true }, title: '发票', share: () => undefined } },
  ],
])('each prop of the component %s counts, also when it changes later', async (_, view, first, next) => {
  // jsdom has no `matchMedia`. This one answers yes to every query.
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  // Likewise, every CSS feature that is asked for counts as supported.
  vi.stubGlobal('CSS', { supports: () => true })
  const show = mountWithProps(view, first, () => '内容')
  // This result of the first set is what all changes are compared with, not the result of the
  // change before.
  const before = await show(first)
  // Each prop also makes a difference alone.
  const known = new Set(Object.values(first))
  // Values are compared as a `Set` does it: text and numbers by content, objects and arrays by
  // identity. For `TickBox`, `known` holds false and 甲, so `checked`, `label` and `disabled` each
  // become a change of their own; with the whole second set that makes four rounds.
  const single = Object.entries(next).flatMap(([name, value]) => (known.has(value) ? [] : { [name]: value }))
  for (const change of [next, ...single]) {
    const names = Object.keys(change).join()
    // Every round starts from the first set again, so a prop changed in one round isn't passed on
    // to the next. The names serve as the message, so a failure tells which props had no effect.
    expect(await show({ ...first, ...change }, names), names).not.toEqual(before)
  }
})
