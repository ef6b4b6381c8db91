/*
 * Calls `deliveryFault` with a proposal, the customer's choices and delivery hours, and compares
 * the text that it returns, where `undefined` means that the order may go on. Most cases share
 * `window`, open from 09:00 to 18:00, and change only what they are about.
 */
import { expect, test } from 'vitest'
import { noAddress } from '@/features/address/contract'
import { deliveryFault } from './deliveryFault'
import { deliveryHours } from './deliveryHours'

const hours = { time_is_open: true, time_type: 0, time_week: [], start_time: 0, end_time: 0 }
/**
 * The real function supplies the remaining fields, while the times and `isOpen` are fixed here, so
 * that no result depends on a clock.
 */
const window = { ...deliveryHours(hours, 0), start: '09:00', end: '18:00', isOpen: true }
const express = { delivery_type: 'express' }
const store = { delivery_type: 'store', store_id: 3 }
const local = { delivery_type: 'local' }
const virtual = { is_virtual: 1 }

// Each row has a name, the choices, the expected text, changes to the proposal and the rules of
// the kind of order. The landline has eleven digits like a mobile number, so it is refused for its
// beginning and not for its length. Pickup passes without an address, because it only needs a
// store and a number.
test.each<[string, Parameters<typeof deliveryFault>[1], string | undefined, object?, object?]>([
  ['express', { delivery: express }, undefined],
  [
    'express without an address',
    { delivery: express },
    '请先选择您的收货地址',
    { member_address: undefined },
  ],
  ['pickup without a store', { delivery: { ...store, store_id: 0 } }, '没有可提货的门店,请选择其他配送方式'],
  ['pickup without a number', { delivery: store }, '请输入预留手机'],
  [
    'a number with a digit missing',
    { delivery: store, member_address: { mobile: '1380000010' } },
    '请输入正确的预留手机',
  ],
  ['a landline', { delivery: store, member_address: { mobile: '12345678901' } }, '请输入正确的预留手机'],
  [
    'pickup',
    { delivery: store, member_address: { mobile: '19200000101' } },
    undefined,
    { member_address: undefined },
  ],
  ['virtual goods', { delivery: {} }, '请输入您的手机号码', virtual],
  ['virtual goods in a package', { delivery: {} }, undefined, virtual, { withoutMobile: true }],
  [
    'virtual goods with a digit missing',
    { delivery: {}, member_address: { mobile: '1380000010' } },
    '请输入正确的手机号码',
    virtual,
  ],
  ['no way of delivery', { delivery: {} }, undefined],
  ['too early', { delivery: local, buyer_ask_delivery_time: '08:59' }, '送达时间不能小于配送开始时间'],
  ['the first minute', { delivery: local, buyer_ask_delivery_time: '09:00' }, undefined],
  ['the last minute', { delivery: local, buyer_ask_delivery_time: '18:00' }, undefined],
  ['too late', { delivery: local, buyer_ask_delivery_time: '18:01' }, '送达时间范围：09:00~18:00'],
])('%s', (_, choices, fault, changes = {}, kind = {}) => {
  // An address is there by default, so a row that is about a missing one has to set it to
  // `undefined`.
  const proposal = { is_virtual: 0, member_address: noAddress, ...changes }
  expect(deliveryFault(proposal, choices, window, kind)).toBe(fault)
})

// Both ends belong to the window: 22:00 and 02:00 pass, and a minute outside either end is
// refused.
test.each([
  ['21:59', '送达时间不能小于配送开始时间'],
  ['22:00', undefined],
  ['02:00', undefined],
  ['02:01', '送达时间不能小于配送开始时间'],
])('hours across midnight at %s', (buyer_ask_delivery_time, fault) => {
  const choices = { delivery: local, buyer_ask_delivery_time }
  const proposal = { is_virtual: 0, member_address: noAddress }
  expect(deliveryFault(proposal, choices, { ...window, start: '22:00', end: '02:00' })).toBe(fault)
})

test('a shop that delivers all day does so at any time', () => {
  const choices = { delivery: local, buyer_ask_delivery_time: '12:30' }
  const proposal = { is_virtual: 0, member_address: noAddress }
  // Equal times mean the whole day. Taken as a window, 00:00 to 00:00 would leave out 12:30.
  expect(deliveryFault(proposal, choices, { ...window, start: '00:00', end: '00:00' })).toBeUndefined()
})

test('goods in a presale need a way of delivery', () => {
  const proposal = { is_virtual: 0, member_address: noAddress }
  // The same choices pass in the table above, where `needsWay` isn't set.
  expect(deliveryFault(proposal, { delivery: {} }, window, { needsWay: true })).toBe('店铺未设置配送方式')
})

test('a closed shop only delivers on a later day, and an order that needs delivery hours is refused without them', () => {
  const proposal = { is_virtual: 0, member_address: noAddress }
  expect(deliveryFault(proposal, { delivery: local }, { ...window, isOpen: false })).toBe('本店已休息')
  // No time is chosen here, and none is missed: a closed shop's later delivery is accepted before
  // times are compared.
  expect(
    deliveryFault(proposal, { delivery: local }, { ...window, isOpen: false }, { comesLater: true }),
  ).toBeUndefined()
  // Without a rule the hours are unset, which is decided before `isOpen` is looked at.
  const unset = deliveryHours(undefined, 0)
  expect(deliveryFault(proposal, { delivery: local }, unset)).toBeUndefined()
  expect(deliveryFault(proposal, { delivery: local }, unset, { needsHours: true })).toBe('店铺未设置配送时间')
})
