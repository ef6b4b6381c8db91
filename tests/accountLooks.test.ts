import { test } from 'vitest'
import { useApp } from './support/app.ts'
import { areClear, isClear } from './support/clear.ts'

const app = useApp()
const { button, memberOf, openAs } = app
const member = '/otherpages/member'
const memberCentre = '/pages/member/index/index'

/** As long as some names of businesses are. */
const longName = '示例市康宁大药房连锁有限公司城东新区第一分店'

test('on a small phone, visitors can read and tap all on their way to an account', async () => {
  await areClear(app.page, {
    '/otherpages/login/login/login': '使用账号登录',
    '/otherpages/login/register/register': '注：“*”为必填信息',
    '/otherpages/login/find/find': '下一步',
    [memberCentre]: '立即登录/注册',
  })
})

test('on a small phone, customers can read and tap all in the customer centre', async () => {
  const { page } = app
  Object.assign(memberOf('kangning'), { nickname: longName, realname: longName })
  await openAs('kangning', memberCentre)
  for (const tab of ['个人信息', /^资质管理/, '经营范围', '首营资料']) {
    await page.getByRole('tab', { name: tab }).tap()
    await isClear(page)
  }
})

test('on a small phone, customers can read and tap all that is in their lists', async () => {
  const { page } = app
  await openAs('kangning', memberCentre)
  await areClear(page, {
    [`${member}/address/address`]: '周小宁',
    [`${member}/coupon/coupon`]: '去使用',
    [`${member}/collection/collection`]: '六味地黄丸',
    [`${member}/invoiceList/invoiceList`]: '下载发票PDF',
    [`${member}/level/level`]: '客户礼包',
    [`${member}/level/level_growth_rules`]: '铂金客户',
    [`${member}/footprint/footprint`]: '六味地黄丸',
  })
  await button('管理').tap()
  await isClear(page)
  await page.goto(`${member}/level/level`)
  await button('查看优惠券').tap()
  await page.getByRole('dialog').getByRole('listitem').first().waitFor()
  await isClear(page, '.bottom-sheet')
})

test('on a small phone, customers can read and tap all that changes their data', async () => {
  Object.assign(memberOf('kangning'), { nickname: longName, realname: longName })
  await openAs('kangning', memberCentre)
  const edit = `${member}/info_edit/info_edit?action=`
  await areClear(app.page, {
    [`${member}/info/info`]: '账号注销',
    [`${edit}realName`]: '保存',
    [`${edit}sex`]: '保存',
    [`${edit}birthday`]: '保存',
    [`${edit}password`]: '保存',
    [`${member}/modify_face/modify_face`]: '点击上传',
    [`${member}/multiaccount/index`]: '当前登录用户',
    [`${member}/address_edit/address_edit`]: '保存',
  })
})

test('on a small phone, customers can read and tap all about their certificates and the end of their account', async () => {
  await openAs('kangning', memberCentre)
  await areClear(app.page, {
    [`${member}/cancellation/cancellation`]: '下一步',
    [`${member}/assets/assets`]: '申请注销',
    '/subcontractingPages/qualificationUpload/qualificationUpload': '营业执照',
    '/subcontractingPages/qrcodeInvitation/qrcodeInvitation': '您的邀请码',
  })
  const { records } = app.shop.state.cancellations
  records.set(101, { status: 0, reason: '' })
  await areClear(app.page, { [`${member}/cancelstatus/cancelstatus?condition=1`]: '撤销申请' })
  records.set(101, { status: -1, reason: '尚有订单未完成' })
  await areClear(app.page, { [`${member}/cancelrefuse/cancelrefuse`]: '重新申请' })
})

test('on a small phone, salesmen can read and tap all about their customer', async () => {
  const { page } = app
  await openAs('linxiao', memberCentre)
  for (const tab of ['代客信息', /^资质管理/, '资质审核']) {
    await page.getByRole('tab', { name: tab }).tap()
    await isClear(page)
  }
  await areClear(page, { '/subcontractingPages/qualificationAudit/qualificationAudit': '证件编号' })
})

test('on a small phone, customers can read all of their gifts', async () => {
  const { page } = app
  await openAs('jiren', memberCentre)
  for (const name of ['生日贺礼', '迎新采购节']) {
    const gift = page.getByRole('dialog', { name })
    await gift.waitFor()
    await isClear(page, `[role=dialog][aria-label="${name}"]`)
    await gift.getByRole('button', { name: '关闭' }).tap()
  }
})
