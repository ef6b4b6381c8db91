import { expect, test } from 'vitest'
import { openScreen } from '../../../../../tests/support/openScreen'
import AddressEdit from './address_edit.vue'

test('each error of an address ends with its correction, that of the region with a choice', async () => {
  const { page, tap, enter } = openScreen(AddressEdit, '/otherpages/member/address_edit/address_edit', {
    'address/lists': [{ id: 11, name: '北京市' }],
  })
  const errors = () =>
    [...page.querySelectorAll('.form-row__error')].map(({ textContent }) => textContent.trim())
  await tap('保存')
  await expect.poll(errors).toEqual(['请输入姓名', '请输入手机号', '请选择地区', '请输入详细地址'])
  await tap('请选择省市区县')
  await tap('确定')
  await expect.poll(errors).toEqual(['请输入姓名', '请输入手机号', '请输入详细地址'])
  await enter('详细地址', '示例路 2 号')
  await enter('姓名', '王欣')
  await expect.poll(errors).toEqual(['请输入手机号'])
})
