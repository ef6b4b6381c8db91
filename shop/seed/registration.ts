/*
 * Holds the settings for registering, the customer types to choose from and the two agreements to
 * read. The agreements are written as headings with paragraphs and become HTML once, when the
 * module loads.
 */
import type { AgreementText, CustomerType, RegisterConfig } from '../../src/features/account/contract.ts'

/**
 * Several values share one string, separated by commas: login accepts mobile or username, while
 * register lists just username.
 */
export const registerConfig: RegisterConfig = {
  register: 'username',
  login: 'mobile,username',
  pwd_len: 8,
  pwd_complexity: 'number,letter',
  third_party: 0,
  bind_mobile: 0,
}

/**
 * The position gives the id, so add new types at the end; one inserted earlier would shift the ids
 * after it.
 */
const customerTypes = [
  '单体药店',
  '连锁药店',
  '诊所',
  '乡镇卫生院',
  '社区卫生服务中心',
  '民营医院',
  '医药公司',
]

/**
 * The index starts at 0 and ids at 1: 单体药店 gets 1 and 医药公司 gets 7.
 */
export const labels: CustomerType[] = customerTypes.map((label_name, index) => ({
  label_id: index + 1,
  label_name,
}))

/** Writes an agreement the way the shop's editor does. */
const toHtml = (sections: Record<string, string[]>) =>
  Object.entries(sections)
    .map(
      ([heading, paragraphs]) => `<h3>${heading}</h3>${paragraphs.map((text) => `<p>${text}</p>`).join('')}`,
    )
    .join('')

/**
 * Paragraphs are inserted as HTML, which is what lets the strong tag below work. A literal < in
 * the text would have to be escaped.
 */
export const userAgreement: AgreementText = {
  title: '用户服务协议',
  content: toHtml({
    '一、适用范围': [
      '本平台仅面向依法取得《药品经营许可证》《医疗机构执业许可证》等资质的单位提供药品采购服务，不向个人消费者销售药品。',
      '注册账号即表示您代表所在单位接受本协议的全部条款。',
    ],
    '二、账号与资质': [
      '注册时请如实填写单位名称、联系人、联系电话和收货地址。信息变更后，请在 7 个工作日内更新。',
      '首次采购前须上传有效资质并通过审核。资质过期、被吊销或与实际经营不符的，<strong>平台有权暂停供货</strong>。',
      '账号仅限本单位使用，请妥善保管密码。因保管不善造成的损失由账号所属单位承担。',
    ],
    '三、订单与价格': [
      '商品价格、库存和促销以提交订单时页面显示为准。部分品种按区域和客户类型供应，无经营权限的品种不显示价格。',
      '订单提交后请在页面提示的时间内付款，逾期未付款的订单将自动取消。',
    ],
    '四、收货与售后': [
      '收货时请当面核对品名、批号、有效期和数量。冷藏药品请同时核对运输温度记录。',
      '除质量问题外，药品售出后不予退换。发现质量问题请在收货后 3 日内通过订单页申请售后，并保留原包装。',
    ],
    '五、协议的变更': ['协议修改后将在本页面公布。您继续使用本平台，视为接受修改后的协议。'],
  }),
}

export const privacyPolicy: AgreementText = {
  title: '隐私政策',
  content: toHtml({
    '一、我们收集的信息': [
      '注册信息：账号、联系人姓名、联系电话、单位名称和收货地址。',
      '资质信息：您上传的证照图片及其编号和有效期，仅用于首营审核和药品监管要求的留档。',
      '交易信息：订单、付款、发票和售后记录。',
    ],
    '二、信息的使用': [
      '我们使用上述信息处理订单、安排配送、开具发票、提供售后，并由负责您所在区域的销售人员与您联系。',
      '未经您同意，我们不会将信息用于与药品采购无关的用途。',
    ],
    '三、信息的共享': [
      '为完成配送，我们会向物流公司提供收货人、电话和地址。',
      '药品监督管理部门依法查询时，我们会按要求提供交易和资质记录。',
    ],
    '四、信息的保存与安全': [
      '药品购销记录按规定保存至有效期满后一年，且不少于五年。密码经过加密处理，任何工作人员都无法查看。',
    ],
    '五、您的权利': ['您可以在“个人资料”中查看和更正信息，也可以联系客服申请注销账号。'],
  }),
}
