/*
 * Checks the header of the customer centre in three respects: which head picture it shows, where
 * its controls lead, and how level and layout change it. Cases about looks mount the header alone,
 * while those about navigation open it as a screen, tap a control by its name and read the path
 * from the top screen.
 */
import { h, nextTick, reactive } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@tests/mount'
import { noMember, usualMemberIndex } from '@/features/member/contract'
import { topScreen } from '@/platform/screens'
import { appState } from '@/services/appState'
import { openScreen } from '@tests/openScreen'
import MemberHeader from './MemberHeader.vue'

test('a head picture that is missing or lost is replaced, until there is a new one', async () => {
  const { defaultImages } = appState
  // The app's state outlives this test, so the pictures are put back even if an assertion fails.
  onTestFinished(() => void (appState.defaultImages = defaultImages))
  appState.defaultImages = { ...defaultImages, default_headimg: 'https://shop.example/nobody.png' }
  // The member is reactive so that a later change of headimg reaches the mounted header.
  const member = reactive({ ...noMember, headimg: '' })
  const page = mount(MemberHeader, { member, layout: usualMemberIndex })
  const head = page.querySelector<HTMLImageElement>('.member-header__head') ?? expect.fail('no picture')
  const shown = async (headimg: string) => {
    member.headimg = headimg
    // Vue updates the page asynchronously, so without this wait the src would still be that of the
    // previous picture.
    await nextTick()
    return head.src.split('/').at(-1)
  }
  expect(await shown('')).toBe('nobody.png')
  expect(await shown('upload/lost.png')).toBe('lost.png')
  head.dispatchEvent(new Event('error'))
  // The same address after an error must not bring the lost picture back; only a different one, as
  // in the next check, ends the replacement.
  expect(await shown('upload/lost.png')).toBe('nobody.png')
  expect(await shown('upload/new.png')).toBe('new.png')
})

const member = { ...noMember, status: 1, nickname: '康宁大药房', member_level_name: '金牌客户' }

// The last two cases tap the same label, and only the type of the level decides between the level
// screen and the card screen.
test.each([
  ['个人资料', 0, 'info/info'],
  ['设置', 0, 'info/info'],
  ['关联账户', 0, 'multiaccount/index'],
  ['正常 金牌客户', 0, 'level/level'],
  ['正常 金牌客户', 1, 'card/card'],
])('%s, of a level of the type %i, leads to %s', async (name, member_level_type, path) => {
  const header = () => h(MemberHeader, { member: { ...member, member_level_type }, layout: usualMemberIndex })
  const { tap } = openScreen({ render: header }, '/pages/member/index/index', {})
  await tap(name)
  expect(topScreen.value.path).toBe(`/otherpages/member/${path}`)
})

test('a member without a level sees none, and the shop’s staff choose the colour of the text', () => {
  const layout = { ...usualMemberIndex, topStyle: 'custom', textColor: 'rgb(1, 2, 3)' }
  const page = mount(MemberHeader, { member: { ...member, member_level_name: '' }, layout })
  expect(page.querySelector('.member-header__level')).toBeNull()
  expect(page.querySelector('header')?.style.color).toBe('rgb(1, 2, 3)')
})
