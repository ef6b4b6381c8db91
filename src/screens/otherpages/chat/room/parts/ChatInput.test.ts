/*
 * Types, picks emoji and taps quick replies in the input of the chat room, and collects what it
 * hands over through onSay. The first test mounts the input by itself with a stubbed fetch; the
 * other two open it as a screen with canned replies. The editor's content is checked after each
 * way of sending, since a quick reply and a busy room must leave it alone, while a sent text must
 * empty it.
 */
import { h, nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@tests/mount'
import { relaunch } from '@/platform/screens'
import { openScreen } from '@tests/openScreen'
import ChatInput from './ChatInput.vue'

test('a message can have words and several emoji, and leaves room for the next one', async () => {
  const data = { is_open: 1, keyword_list: [{ keyword: '有折扣吗' }, { keyword: '怎么开发票' }] }
  // Builds a new Response for each call, because the body of a Response can be read just once.
  vi.stubGlobal('fetch', () => Promise.resolve(Response.json({ code: 0, message: '', data })))
  relaunch({ path: '/otherpages/chat/room/room', query: {} })
  const said: string[] = []
  const page = mount(ChatInput, { busy: false, onSay: (text: string) => said.push(text) })
  const tap = async (selector: string) => {
    const button = page.querySelector<HTMLElement>(selector) ?? expect.fail(`no ${selector}`)
    button.click()
    // Vue updates the page after the click handler has run, so the next selector would otherwise
    // search the old markup.
    await nextTick()
  }
  const editor = page.querySelector('[role=textbox]') ?? expect.fail('no editor')
  editor.append('谢谢')
  for (const name of ['微笑', '点赞']) {
    await tap('[aria-label=表情]')
    await tap(`button:has([alt=${name}])`)
  }
  // A quick reply is sent at once, and what was written stays.
  await vi.waitUntil(() => page.querySelector('.chat-input__reply'))
  await tap('.chat-input__reply:last-child')
  // splice(0) also empties the record, so that said[0] below is the written message and not this
  // quick reply.
  expect(said.splice(0)).toEqual(['怎么开发票'])

  // The src property gives the address resolved against the page, while getAttribute below gives
  // it as written. They are equal only if the message itself holds whole addresses.
  const pictures = [...editor.querySelectorAll('img')].map(({ src }) => src)
  await tap('.chat-input__send')
  const message = document.createElement('div')
  message.innerHTML = said[0] ?? ''
  expect(message.textContent).toBe('谢谢')
  // The shop's service reads the message outside the app, so its pictures need whole addresses.
  expect([...message.querySelectorAll('img')].map((picture) => picture.getAttribute('src'))).toEqual(pictures)
  expect(new Set(pictures).size).toBe(2)
  expect(editor.innerHTML).toBe('')
})

test('a tap on the other panel’s button changes to that panel', async () => {
  const { page, tap } = openScreen(() => h(ChatInput, { busy: false }), '/otherpages/chat/room/room', {})
  const open = () => [...page.querySelectorAll('[aria-expanded=true]')].map(({ ariaLabel }) => ariaLabel)
  // Each tap starts from the panel left open by the one before; the last row taps the open panel's
  // own button, which closes it.
  for (const [name, expected] of [
    ['表情', ['表情']],
    ['更多', ['更多']],
    ['表情', ['表情']],
    ['表情', []],
  ] as const) {
    await tap(name)
    expect(open()).toEqual(expected)
    // Compares two pairs of flags, emoji and more, so the contents on the page have to agree with
    // what aria-expanded says.
    expect([page.querySelector('[alt=点赞]') !== null, page.textContent.includes('图片')]).toEqual(
      ['表情', '更多'].map((panel) => open().includes(panel)),
    )
  }
  // While the user chooses a picture, the messages have their room back.
  await tap('更多')
  await tap('图片')
  expect(open()).toEqual([])
  // Ends the pending choice of a file the way a browser reports a dismissed file dialog.
  document.querySelector('body > input[type=file]')?.dispatchEvent(new Event('cancel'))
})

test('a text stays while another message is on its way, and replies that the shop has switched off aren’t offered', async () => {
  const said: string[] = []
  const { page, tap, sentTo } = openScreen(
    () => h(ChatInput, { busy: true, onSay: (text: string) => said.push(text) }),
    '/otherpages/chat/room/room',
    { '/chat/keyword': { is_open: 0, keyword_list: [{ keyword: '有折扣吗' }] } },
  )
  const editor = page.querySelector('[role=textbox]')
  editor?.append('再见')
  await tap('发送')
  // With busy set, the tap neither hands over the text nor clears the editor.
  expect([editor?.textContent, said]).toEqual(['再见', []])
  await expect.poll(() => sentTo('/chat/keyword')).toHaveLength(1)
  // Until the answer has been read.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(page.textContent).not.toContain('有折扣吗')
})
