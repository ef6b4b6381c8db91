/*
 * Drives the form for a new or a changed address: its errors, what it sends, its title and where
 * it leads. The tests of saving open it with an id, let the stub supply the stored address, type
 * into fields by their labels and then inspect the request. Requests carry text, so numbers are
 * expected as strings. A draft outlives the screen, so the test that sets one also removes it.
 */
import { expect, onTestFinished, test } from 'vitest'
import { addressDraft } from '@/features/address/addressBook'
import { noAddress } from '@/features/address/contract'
import { topScreen } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import AddressEdit from './address_edit.vue'

const customer = { member_id: 102, staff_type: 0 }

test('each error of an address ends with its correction, that of the region with a choice', async () => {
  const { page, tap, enter } = openScreen(AddressEdit, '/otherpages/member/address_edit/address_edit', {
    'address/lists': [{ id: 11, name: '北京市' }],
    'member/info': customer,
  })
  const errors = () =>
    [...page.querySelectorAll('.form-row__error')].map(({ textContent }) => textContent.trim())
  await tap('保存')
  await expect.poll(errors).toEqual(['请输入姓名', '请输入手机号', '请选择地区', '请输入详细地址'])
  // The picker is confirmed without being moved, which takes the region on offer. That choice
  // alone has to clear the region's error, as nothing is typed there.
  await tap('请选择省市区县')
  await tap('确定')
  await expect.poll(errors).toEqual(['请输入姓名', '请输入手机号', '请输入详细地址'])
  // The mobile number stays empty, so its error has to outlast the correction of the others.
  await enter('详细地址', '示例路 2 号')
  await enter('姓名', '王欣')
  await expect.poll(errors).toEqual(['请输入手机号'])
})

test('a changed address keeps all that the customer hasn’t changed', async () => {
  // The name is ten characters repeated to 40, so a field that cut long names would change it. The
  // telephone, the ids and the coordinates are never touched by the test and have to come back as
  // they were.
  const known = {
    id: 7,
    type: 2,
    is_default: 0,
    name: '欣源医药连锁有限公司'.repeat(4),
    mobile: '13800000102',
    telephone: '0571-88888888',
    province_id: 330000,
    city_id: 330100,
    district_id: 330106,
    full_address: '浙江省-杭州市-西湖区',
    address: '示例路 2 号',
    latitude: 30.25,
    longitude: 120.13,
  }
  const { enter, tap, sentTo } = openScreen(
    AddressEdit,
    '/otherpages/member/address_edit/address_edit?id=7',
    {
      'memberaddress/info': known,
      'member/info': customer,
      'memberaddress/edit': { code: 0, message: '' },
    },
  )
  // Texts from other apps may have several lines.
  await enter('详细地址', '示例路 2 号\n后门收货 ')
  await tap('保存')
  // The line break has become a space and the trailing space is gone. All other values return as
  // text, such as 30.25 as '30.25', and the coordinates stay although words were added to the
  // street.
  await expect
    .poll(() => sentTo('memberaddress/edit'))
    .toEqual([
      expect.objectContaining(
        Object.fromEntries(
          Object.entries({ ...known, address: '示例路 2 号 后门收货' }).map(([name, value]) => [
            name,
            String(value),
          ]),
        ),
      ),
    ])
})

test('a saved address without a region can be corrected, but its street can’t be left out', async () => {
  const { page, enter, tap, sentTo } = openScreen(
    AddressEdit,
    '/otherpages/member/address_edit/address_edit?id=7',
    {
      'memberaddress/info': { id: 7, name: '周宁', mobile: '13800000102', address: '示例路 2 号' },
      'member/info': customer,
      'memberaddress/edit': { code: 0, message: '' },
    },
  )
  await enter('联系电话', '13800000103')
  await enter('详细地址', '')
  await tap('保存')
  // This reads the first error on the page. The region's error would stand before that of the
  // street, so the check also shows that a stored address without a region raises none.
  await expect.poll(() => page.querySelector('.form-row__error')?.textContent.trim()).toBe('请输入详细地址')
  await enter('详细地址', '示例路 2 号')
  await tap('保存')
  // The stored address has no region, so its id is sent as '0' and its name as empty text.
  await expect
    .poll(() => sentTo('memberaddress/edit'))
    .toMatchObject([{ mobile: '13800000103', province_id: '0', full_address: '' }])
})

test('a new street has a different place on the map, and spaces that keyboards add are left out', async () => {
  const { enter, tap, sentTo } = openScreen(
    AddressEdit,
    '/otherpages/member/address_edit/address_edit?id=7',
    {
      'memberaddress/info': {
        id: 7,
        name: '周宁',
        mobile: '13800000102',
        full_address: '浙江省-杭州市-西湖区',
        address: '示例路 2 号',
        latitude: 30.25,
        longitude: 120.13,
      },
      'member/info': customer,
      'memberaddress/edit': { code: -1, message: '' },
    },
  )
  await enter('姓名', '周小宁 ')
  await enter('详细地址', '示例路 3 号')
  await tap('保存')
  // The stored coordinates belong to number 2, so changing the street to number 3 resets both to
  // 0. The shop's refusal doesn't matter here, as only the request is checked.
  await expect
    .poll(() => sentTo('memberaddress/edit'))
    .toMatchObject([{ name: '周小宁', address: '示例路 3 号', latitude: '0', longitude: '0' }])
})

test('an address that was changed for a checkout becomes the default one, and leads back to it', async () => {
  const checkout = '/copyPage/order/payment/payment'
  const { tap, sentTo } = openScreen(
    AddressEdit,
    `/otherpages/member/address_edit/address_edit?id=7&back=${checkout}`,
    {
      'memberaddress/info': {
        id: 7,
        name: '周宁',
        mobile: '13800000102',
        full_address: '浙江省-杭州市-西湖区',
        address: '示例路 2 号',
        is_default: 0,
      },
      'member/info': customer,
      'memberaddress/edit': { code: 0, message: '' },
    },
  )
  await tap('保存')
  await expect.poll(() => topScreen.value.path).toBe(checkout)
  // The stored address has 0 here; saving with a `back` parameter turns it into 1. Without that
  // parameter, a stored 0 is sent unchanged.
  expect(sentTo('memberaddress/edit')).toMatchObject([{ is_default: '1' }])
})

// With a place from a map, the query has no id, so the draft decides: the same query gives the
// title for a new address with draft 0, and the one for editing with draft 7.
test.each([
  ['', 0, '新增收货地址'],
  ['?id=7', 0, '编辑收货地址'],
  ['?name=示例大厦&latng=30.25,120.13', 0, '新增收货地址'],
  ['?name=示例大厦&latng=30.25,120.13', 7, '编辑收货地址'],
])(
  'with the parameters "%s" and a draft of the address %i, the screen is called %s',
  async (query, id, title) => {
    // Registered before the draft is set, so that the draft is removed even if a later step fails.
    onTestFinished(() => addressDraft.remove())
    addressDraft.set({ ...noAddress, id })
    const { control } = openScreen(AddressEdit, `/otherpages/member/address_edit/address_edit${query}`, {
      'memberaddress/info': { id: 7, name: '周宁' },
      tranAddressInfo: { province: '浙江省', province_id: 33 },
    })
    // The title is read once, without polling, so the form has to be there first.
    await control('保存')
    expect(topScreen.value.title).toBe(title)
  },
)

test.each([
  ['姓名', 'autocomplete', 'name'],
  ['联系电话', 'type', 'tel'],
  ['详细地址', 'autocomplete', 'street-address'],
  ['电话', 'type', 'tel'],
])('phones help to fill in the field %s by its %s', async (name, attribute, value) => {
  const { control } = openScreen(AddressEdit, '/otherpages/member/address_edit/address_edit', {
    'member/info': customer,
  })
  expect((await control(name)).getAttribute(attribute)).toBe(value)
})
