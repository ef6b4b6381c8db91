/*
 * Supplies the certificates that the shop starts with, the kinds a customer can upload and the
 * scopes they grant. The identify value ties the three together, so it must be spelled the same in
 * each. The papers function builds the three required certificates of one member, and
 * seedCertificates joins those sets with single records for customers 101 and 104. It builds new
 * records on each call, with one end date counted from today: 25 days ahead, which falls within
 * the 60 days of notice in warnings.ts.
 */
import type { BusinessScopeOption, QualificationConfig } from '../../src/features/qualifications/contract.ts'
import { clients } from '../account/clients.ts'
import type { CertificateRecord } from './certificates.ts'

/**
 * Builds the HTML shown beside an upload: the general advice, one paragraph for each hint, then
 * the picture. The picture name serves as both file name and alt text, so it must match a file in
 * /upload/licence. Without hints the middle part is empty.
 */
const example = (picture: string, ...hints: string[]) =>
  `<p>请拍摄证件原件，四角完整，文字清晰，无反光遮挡。</p>${hints.map((hint) => `<p>${hint}</p>`).join('')}` +
  `<p><img src="/upload/licence/${picture}.jpg" alt="${picture}示例"></p>`

/**
 * Spread first in each kind below, so that a kind states just what differs. For example,
 * purchase_authorization sets is_need_card_no back to 0, while food_license changes none of these
 * values.
 */
const common = {
  content: '',
  example_photos: '',
  template_url: '',
  is_need_card_no: 1,
  is_need_long_time: 0,
  custom: undefined,
}

/**
 * Warnings are listed in this order. A kind with is_must 1 gives a warning even when nothing was
 * uploaded; one with 0 is mentioned only once a record exists.
 */
export const qualificationConfig: QualificationConfig[] = [
  {
    ...common,
    id: 1,
    identify: 'business_license',
    name: '营业执照',
    is_must: 1,
    is_need_long_time: 1,
    example_photos: example('营业执照', '经营范围较长时，请连同附页一起拍摄。'),
  },
  {
    ...common,
    id: 2,
    identify: 'drug_license',
    name: '药品经营许可证',
    is_must: 1,
    content: '诊所和医院请上传《医疗机构执业许可证》',
    example_photos: example('药品经营许可证'),
  },
  {
    ...common,
    id: 3,
    identify: 'purchase_authorization',
    name: '采购委托书',
    is_must: 1,
    is_need_card_no: 0,
    content: '请下载模板，打印填写并加盖公章后拍照上传',
    template_url: '/upload/template/采购委托书.pdf',
    custom: [
      { key: 'agent_name', name: '受托人姓名', value: '' },
      { key: 'agent_mobile', name: '受托人电话', value: '' },
    ],
  },
  {
    ...common,
    id: 4,
    identify: 'device_license',
    name: '医疗器械经营许可证',
    is_must: 0,
    example_photos: example('医疗器械经营许可证'),
  },
  { ...common, id: 5, identify: 'food_license', name: '食品经营许可证', is_must: 0 },
]

/** The scopes that each certificate can grant. */
export const businessScopes: Record<string, BusinessScopeOption[]> = {
  drug_license: [
    { type_id: 1, name: '中药饮片' },
    { type_id: 2, name: '中成药' },
    { type_id: 3, name: '化学药制剂' },
    { type_id: 4, name: '抗生素制剂' },
    { type_id: 5, name: '生化药品' },
    { type_id: 6, name: '生物制品' },
  ],
  device_license: [
    { type_id: 11, name: '二类医疗器械' },
    { type_id: 12, name: '三类医疗器械' },
  ],
}

/**
 * Takes three ids in a row from firstId: papers(103, 11, 0) uses 11, 12 and 13. Callers must leave
 * room for them, as customer 104 does with 21 to 23 here and 24 for the separate device licence.
 * Clients start at ten times their member_id. The status applies to all three certificates.
 */
const papers = (member_id: number, firstId: number, status: number): CertificateRecord[] => {
  // The first and third certificates share this one empty scopes array, so give a record a new
  // array instead of pushing to it.
  const record = { member_id, status, refuse_reason: '', scopes: [], long_term: 0, custom: undefined }
  // Scopes are granted only with status 1, and then they stop at 5. That leaves scope 6 closed to
  // customer 101, while customer 104 gets it because seedCertificates replaces a list that isn't
  // empty with 1 to 6.
  return [
    {
      ...record,
      id: firstId,
      identify: 'business_license',
      image: 'upload/licence/营业执照.jpg',
      card_no: `91000000MA0EX${member_id}LE`,
      long_term: 1,
      expiration_start_date: '',
      expiration_end_date: '',
    },
    {
      ...record,
      id: firstId + 1,
      identify: 'drug_license',
      image: 'upload/licence/药品经营许可证.jpg',
      card_no: `示例-AA${member_id}0001`,
      expiration_start_date: '2024-03-01',
      expiration_end_date: '2029-02-28',
      scopes: status === 1 ? [1, 2, 3, 4, 5] : [],
    },
    {
      ...record,
      id: firstId + 2,
      identify: 'purchase_authorization',
      image: 'upload/licence/采购委托书.jpg',
      card_no: '',
      expiration_start_date: '2026-01-01',
      expiration_end_date: '2028-12-31',
      custom: [
        { key: 'agent_name', name: '受托人姓名', value: '周小宁' },
        { key: 'agent_mobile', name: '受托人电话', value: '13800000199' },
      ],
    },
  ]
}

/** One certificate is always about to expire. */
const soon = () => new Date(Date.now() + 25 * 86_400_000).toISOString().slice(0, 10)

/**
 * Customer 101's certificates have passed, but don't cover all goods; 103's are waiting. Customer 104 may buy
 * everything. The clients may buy most medicines.
 */
export const seedCertificates = (): CertificateRecord[] => [
  ...papers(101, 1, 1),
  {
    id: 4,
    member_id: 101,
    identify: 'device_license',
    image: 'upload/licence/医疗器械经营许可证.jpg',
    card_no: '示例-QX1010001',
    long_term: 0,
    expiration_start_date: '2020-06-01',
    expiration_end_date: '2025-05-31',
    status: 1,
    refuse_reason: '',
    scopes: [11],
    custom: undefined,
  },
  {
    id: 5,
    member_id: 101,
    identify: 'food_license',
    image: 'upload/licence/食品经营许可证.jpg',
    card_no: '示例-SP1010001',
    long_term: 0,
    expiration_start_date: '2022-01-20',
    expiration_end_date: soon(),
    status: 1,
    refuse_reason: '',
    scopes: [],
    custom: undefined,
  },
  ...papers(103, 11, 0),
  ...papers(104, 21, 1).map((record) => ({
    ...record,
    scopes: record.scopes.length ? [1, 2, 3, 4, 5, 6] : [],
  })),
  {
    id: 24,
    member_id: 104,
    identify: 'device_license',
    image: 'upload/licence/医疗器械经营许可证.jpg',
    card_no: '示例-QX1040001',
    long_term: 0,
    expiration_start_date: '2024-06-01',
    expiration_end_date: '2029-05-31',
    status: 1,
    refuse_reason: '',
    scopes: [11, 12],
    custom: undefined,
  },
  ...clients.flatMap(({ member_id }) => papers(member_id, member_id * 10, 1)),
]
