/*
 * Runs the login guard and the SMS codes on a fake clock, so that pauses and expiry times pass at
 * once, and each test builds its own instance so that no counts carry over.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createLoginGuard } from './loginGuard.ts'
import { createSmsCodes } from './smsCodes.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('after five wrong passwords the pause doubles with each try', () => {
  const guard = createLoginGuard()
  const check = () => guard.check('kangning')
  // Each check comes before its failure: five failures are let through, and only the fifth starts
  // the pause.
  for (let tries = 1; tries <= 5; tries++) {
    expect(check).not.toThrow()
    guard.failed('kangning')
  }
  expect(check).toThrow('请30秒后再试')
  vi.advanceTimersByTime(30_000)
  expect(check).not.toThrow()
  // Waiting out the pause doesn't reset the count, so this sixth failure doubles 30 seconds to 60.
  guard.failed('kangning')
  expect(check).toThrow('请60秒后再试')
  expect(() => guard.check('xinyuan')).not.toThrow()
})

test('an SMS code works once, for its number and purpose, until it expires', () => {
  const mobile = '13800000101'
  const deliver = vi.fn<Parameters<typeof createSmsCodes>[0]>()
  const codes = createSmsCodes(deliver)
  const { key } = codes.send(mobile, '登录')
  const code = deliver.mock.lastCall?.[0].code ?? ''

  // These three refusals must leave the code usable, because the same one succeeds right after
  // them.
  expect(() => codes.use({ key, mobile: '13800000102', code }, '登录')).toThrow('请先获取动态码')
  expect(() => codes.use({ key, mobile, code }, '找回密码')).toThrow('请先获取动态码')
  expect(() => codes.use({ key, mobile, code: 'none' }, '登录')).toThrow('动态码错误')
  codes.use({ key, mobile, code }, '登录')
  expect(() => codes.use({ key, mobile, code }, '登录')).toThrow('请先获取动态码')

  const late = codes.send(mobile, '登录').key
  vi.advanceTimersByTime(6 * 60_000)
  expect(() => codes.use({ key: late, mobile, code }, '登录')).toThrow('动态码已失效')

  for (let sent = 0; sent < 5; sent++) codes.send(mobile, '找回密码')
  expect(() => codes.send(mobile, '找回密码')).toThrow('过于频繁')
})
