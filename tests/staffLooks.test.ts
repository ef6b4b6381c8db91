import { test } from 'vitest'
import { useApp } from './support/app.ts'
import { areClear } from './support/clear.ts'

const app = useApp()
const work = '/subcontractingPages'

test('on a small phone, salesmen can read and tap all about their tasks and money', async () => {
  await app.openAs('linxiao', '/')
  await areClear(app.page, {
    [`${work}/businessMyTask/businessMyTask`]: '月度单品销售任务',
    [`${work}/businessMyTask/monthlyCustomerTask`]: 'kangning',
    [`${work}/awardList/awardList`]: '奖励金额',
    [`${work}/cashOut/cashOut`]: '待提现',
    [`${work}/cashOut/list`]: '银行卡',
    [`${work}/cashOut/statistics`]: '待提现',
  })
})

test('on a small phone, salesmen can read and tap all about their customers and goods', async () => {
  await app.openAs('linxiao', '/')
  await areClear(app.page, {
    [`${work}/customerVisits/customerVisits`]: '最近下单时间',
    [`${work}/mydataList/mydataList`]: '账号：kangning',
    [`${work}/order/order`]: '订单编号',
    [`${work}/orderDetails/orderDetails`]: '总金额',
    '/highseasPage/highseasMain/highseasMain': '边城药店',
    '/tosubcontract/combinedPackage/combinedPackage': '优惠前',
    '/tosubcontract/customerorder/list/list': '实付款',
    '/tosubcontract/huangou/list/list': '建议零售价',
    '/tosubcontract/newdiscount/list/list': '惠后约',
  })
})
