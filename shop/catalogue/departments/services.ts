/*
 * Lists the services sold beside the goods. Being `virtual`, they are refused by the cart and
 * bought directly, and the given stock applies to each size instead of a derived one.
 */
import type { Department } from '../table.ts'

export const services: Department = {
  name: '药房服务',
  unit: '份',
  virtual: true,
  stock: 9999,
  groups: {
    经营服务: {
      培训课程: {
        use: '在线观看，购买后可在服务有效期内反复学习。',
        goods: [
          ['药师继续教育课程', '岐序学堂', { '30学时': 180, '60学时': 320 }, { choices: ['学时'] }],
          ['药品经营质量管理培训', '岐序学堂', { 单人: 98, 五人: 398 }, { choices: ['人数'] }],
        ],
      },
      门店支持: {
        use: '购买后由服务顾问在一个工作日内联系您。',
        goods: [
          ['门店陈列指导', '岐序学堂', { 单店: 299 }],
          ['首营资料代办', '岐序学堂', { '1年': 199 }, { perCustomer: 1 }],
        ],
      },
    },
  },
}
