/*
 * Checks the rules for storing who invited a visitor by running QR scenes and shared links in a
 * row against one local storage.
 */
import { beforeEach, expect, test } from 'vitest'
import { invitingCustomer, invitingSalesman, keepInviter, keepSharer } from './inviter'

beforeEach(() => localStorage.clear())

const inviters = () => [invitingSalesman.get(), invitingCustomer.get()]

test('the latest QR code names the inviter, and a shared link never replaces a salesman', () => {
  keepSharer('6')
  keepSharer('7.Reply')
  expect(inviters()).toEqual([undefined, '7'])
  keepInviter('salesman_id-15')
  keepSharer('8')
  expect(inviters()).toEqual(['15', undefined])
  keepInviter('m-9-1')
  expect(inviters()).toEqual([undefined, '9'])
  // None of these four holds an id with a digit above 0, so customer 9 stays.
  keepInviter('m')
  keepInviter('salesman_id-。回T退订')
  keepSharer(undefined)
  keepSharer('0')
  expect(inviters()).toEqual([undefined, '9'])
})
