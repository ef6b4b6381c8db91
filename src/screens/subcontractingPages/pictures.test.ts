/*
 * Checks that pictures from the answers reach the right place on many screens, and in the right
 * size. The first test gives each screen two pictures and compares all that it shows, in order,
 * which catches a row that repeats its neighbour's picture. The second covers screens with a
 * single picture. Both tables name the expected suffix: `_MID` where the screen must ask for the
 * smaller copy, and an empty one where it must use the file as it was uploaded.
 */
import type { Component } from 'vue'
import { expect, test } from 'vitest'
import { openScreen } from '@tests/openScreen'
import ZonePages from '../controlSales/goodsPage/index.vue'
import Reservations from '../highseasPage/myUserReservationInfo/myUserReservationInfo.vue'
import Customer from '../highseasPage/userReservation/userReservation.vue'
import CustomerOrders from '../tosubcontract/customerorder/list/list.vue'
import ZoneGoods from '../tosubcontract/salControl/list/index.vue'
import Varieties from '../tosubcontract/varieties/list/list.vue'
import Business from './business/business.vue'
import Cart from './businessList/cart.vue'
import Team from './businessList/businessList.vue'
import Everybody from './businessList/q_businessList.vue'
import Tasks from './businessMyTask/businessMyTask.vue'
import ItemTasks from './businessMyTask/itemTask.vue'
import Sales from './businessMyTask/monthlySales.vue'
import Task from './businessMyTask/q_businessMyTaskDetails.vue'
import Visits from './customerVisits/customerVisits.vue'
import Online from './mydataList/mydataList.vue'
import Orders from './orderDetails/orderDetails.vue'
import Audit from './qualificationAudit/qualificationAudit.vue'
import Upload from './qualificationUpload/qualificationUpload.vue'

/**
 * The short names matter: the pattern that collects the pictures below accepts only `a` or `b`
 * directly after `upload/`. A picture with a longer name would be skipped and the test would never
 * see it.
 */
const [first, second] = ['upload/a.jpg', 'upload/b.jpg']
/**
 * Reservations carry their pictures as one text joined by commas, so the screen has to split it.
 * Unsplit, it would give one broken address instead of two pictures.
 */
const both = `${first},${second}`

/** The answer has both pictures, in this order. Only those of goods have smaller copies. */
test.each<[string, Component, string, Record<string, object>]>([
  [
    'customerVisits/customerVisits',
    Visits,
    '',
    {
      customerVisitNum: {
        data: [
          { username: '1', headImg: first },
          { username: '2', headImg: second },
        ],
      },
    },
  ],
  [
    'orderDetails/orderDetails',
    Orders,
    '',
    {
      customerOrderNum: {
        data: [
          { username: '1', headImg: first },
          { username: '2', headImg: second },
        ],
      },
    },
  ],
  [
    'mydataList/mydataList',
    Online,
    '',
    {
      onlineCustomerList: [
        { username: '1', headimg: first },
        { username: '2', headimg: second },
      ],
    },
  ],
  [
    'businessList/businessList?level=1',
    Team,
    '',
    {
      myTeamList: {
        data: [
          { member_id: 1, headimg: first },
          { member_id: 2, headimg: second },
        ],
      },
    },
  ],
  [
    'businessList/q_businessList?type=salesman',
    Everybody,
    '',
    {
      salesmanList: {
        data: [
          { salesman_account: 'a', headimg: first },
          { salesman_account: 'b', headimg: second },
        ],
      },
    },
  ],
  [
    'businessList/cart?member_id=1',
    Cart,
    '_MID',
    {
      goodslists: [
        { cart_id: 1, goods_state: 1, stock: 5, num: 1, sku_image: first },
        { cart_id: 2, goods_state: 1, stock: 5, num: 1, sku_image: second },
      ],
    },
  ],
  [
    'businessMyTask/itemTask',
    ItemTasks,
    '_MID',
    {
      salesmanTaskGoodsList: {
        data: [
          { goods_id: 1, goods_image: first },
          { goods_id: 2, goods_image: second },
        ],
      },
    },
  ],
  [
    'businessMyTask/monthlySales',
    Sales,
    '_MID',
    {
      salesmanTaskOrder: {
        data: [{ order_no: 'D1', salesmanOrder: [{ goods_image: first }, { goods_image: second }] }],
      },
    },
  ],
  [
    'qualificationAudit/qualificationAudit',
    Audit,
    '',
    {
      qualificationAudit: [
        { id: 1, image: first },
        { id: 2, image: second },
      ],
    },
  ],
  [
    '../highseasPage/userReservation/userReservation?member_id=1',
    Customer,
    '',
    { getMemberAppointmentDetail: { appointment_info: [{ visit_images: both }] } },
  ],
  [
    '../highseasPage/myUserReservationInfo/myUserReservationInfo',
    Reservations,
    '',
    { memberAppointmentList: [{ username: 'a', visit_address: '{}', visit_images: both }] },
  ],
  [
    '../controlSales/goodsPage/index',
    ZonePages,
    '',
    {
      'salecontrol/lists': {
        data: [
          { id: 1, img: first },
          { id: 2, img: second },
        ],
      },
    },
  ],
  [
    '../tosubcontract/salControl/list/index?sale_control=4',
    ZoneGoods,
    '_MID',
    {
      pagecomponents: {
        list: [
          { sku_id: 1, goods_image: first },
          { sku_id: 2, goods_image: second },
        ],
      },
    },
  ],
  [
    '../tosubcontract/varieties/list/list',
    Varieties,
    '_MID',
    {
      goodsListSc: {
        list: [
          { sku_id: 1, goods_image: first },
          { sku_id: 2, goods_image: second },
        ],
      },
    },
  ],
  [
    '../tosubcontract/customerorder/list/list',
    CustomerOrders,
    '_MID',
    {
      getAgentOrderList: {
        list: [
          { order_id: 1, order_goods: [{ order_goods_id: 1, sku_image: first }] },
          { order_id: 2, order_goods: [{ order_goods_id: 2, sku_image: second }] },
        ],
      },
    },
  ],
  [
    'qualificationUpload/qualificationUpload',
    Upload,
    '',
    {
      getQualificationConfig: [
        { id: 1, identify: 'a' },
        { id: 2, identify: 'b' },
      ],
      getMemberQualification: [
        { identify: 'a', image: first },
        { identify: 'b', image: second },
      ],
    },
  ],
])('each picture on %s is that of its own row', async (address, view, size, answers) => {
  // The addresses are relative to this folder's screens, so those of its neighbours begin with
  // `../`. The upload screen needs two answers, which it has to join by `identify`.
  const { page } = openScreen(view, `/subcontractingPages/${address}`, answers)
  // Keeps what follows `upload/`, such as `a.jpg` or `a_MID.jpg`. Icons and other images don't
  // match, and the empty array makes `flatMap` drop them. The pattern takes both sizes on purpose:
  // a picture of the wrong size stays in the list and fails the comparison visibly.
  const shown = () =>
    [...page.querySelectorAll('img')].flatMap(({ src }) => /upload\/([ab][._].*)/.exec(src)?.[1] ?? [])
  // With the suffix `_MID` this expects `a_MID.jpg` and then `b_MID.jpg`. The whole list is
  // compared, so a missing, doubled or swapped picture fails too. It is polled because the rows
  // appear only after the answers.
  await expect.poll(shown).toEqual([`a${size}.jpg`, `b${size}.jpg`])
})

// The business screen comes twice, since both account types must show the person's picture. The
// task of one goods item is the only case here with a smaller copy.
test.each<[string, Component, string, Record<string, object>]>([
  ['business/business', Business, '', { 'Salesman/info': { account_type: 0, headimg: first } }],
  ['business/business', Business, '', { 'Salesman/info': { account_type: 1, headimg: first } }],
  ['businessMyTask/businessMyTask', Tasks, '', { 'Salesman/info': { headimg: first }, salesmanCentre: {} }],
  [
    'businessMyTask/q_businessMyTaskDetails?task_id=1',
    Task,
    '_MID',
    { getSalesmanTaskDetail: { goods: { goods_image: first } } },
  ],
])('the picture on %s is that of the person or the goods', async (address, view, size, answers) => {
  const { page } = openScreen(view, `/subcontractingPages/${address}`, answers)
  // Until the answer is there, the image may be absent or have another source, so this tries again
  // until the source fits.
  await expect.poll(() => page.querySelector('img')?.src).toContain(`upload/a${size}.jpg`)
  // No other image may be on the page, icons included. This also makes sure that the first image,
  // which was checked above, is the only one.
  expect(page.querySelectorAll('img')).toHaveLength(1)
})
