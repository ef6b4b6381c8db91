/*
 * Follows one customer's licence through renewals, rejection and expiry, and checks after each
 * stage what the customer is still allowed. The steps build on each other, since they all change
 * the same stored record.
 */
import { expect, test } from 'vitest'
import { seedMembers } from '../account/seed'
import { createQualifications } from './qualifications'

test('a certificate that hasn’t expired stays valid until its renewal has passed', () => {
  const members = seedMembers()
  const customer = members.find(({ username }) => username === 'kangning') ?? expect.fail('no customer')
  const qualifications = createQualifications(members)
  const licence = () => {
    const found = qualifications.of(customer).find(({ identify }) => identify === 'drug_license')
    return found ?? expect.fail('no licence')
  }
  // Sends just the certificate's own fields, without its status or scopes, as a customer would.
  const renew = (expiration_end_date: string) => {
    const { identify, image, card_no, long_term, expiration_start_date, custom } = licence()
    const certificate = { identify, image, card_no, long_term, expiration_start_date, custom }
    qualifications.submit(customer, [{ ...certificate, expiration_end_date }])
  }
  const allowed = () => [qualifications.standingOf(customer), qualifications.grants(customer, 3)]

  renew('2039-02-28')
  // Renewing again while the first renewal waits must not lose the passed version behind it.
  renew('2039-03-01')
  expect([licence().status, ...allowed()]).toEqual([0, 'passed', true])
  licence().status = -1
  expect(allowed()).toEqual(['passed', true])

  // With the passed version itself expired, nothing valid remains to bridge the next audit.
  licence().expiration_end_date = '2020-01-01'
  licence().status = 1
  renew('2039-02-28')
  expect(allowed()).toEqual(['waiting', false])
})
