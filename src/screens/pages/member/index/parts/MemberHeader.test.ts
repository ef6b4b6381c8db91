import { nextTick, reactive } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import { mount } from '@/platform/mount'
import { noMember, usualMemberIndex } from '@/features/member/contract'
import { appState } from '@/services/appState'
import MemberHeader from './MemberHeader.vue'

test('a head picture that is missing or lost is replaced, until there is a new one', async () => {
  const { defaultImages } = appState
  onTestFinished(() => void (appState.defaultImages = defaultImages))
  appState.defaultImages = { ...defaultImages, default_headimg: 'https://shop.example/nobody.png' }
  const member = reactive({ ...noMember, headimg: '' })
  const page = mount(MemberHeader, { member, layout: usualMemberIndex })
  const head = page.querySelector<HTMLImageElement>('.member-header__head') ?? expect.fail('no picture')
  const shown = async (headimg: string) => {
    member.headimg = headimg
    await nextTick()
    return head.src.split('/').at(-1)
  }
  expect(await shown('')).toBe('nobody.png')
  expect(await shown('upload/lost.png')).toBe('lost.png')
  head.dispatchEvent(new Event('error'))
  expect(await shown('upload/lost.png')).toBe('nobody.png')
  expect(await shown('upload/new.png')).toBe('new.png')
})
