/*
 * Takes one list that arrives in a single answer through a failure, a retry, a quiet reload, a
 * failed refresh and an empty answer. `answer` is what the next request gets, and `gate` can hold
 * it back until `open` is called, so that the state during a load can be read. Each step builds on
 * the rows that the one before it left.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick } from 'vue'
import { mount } from '@tests/mount'
import { relaunch } from '@/platform/screens'
import { endpoint } from '@/services/endpoint'
import { request } from '@/services/request'
import PagedScrollList from './paged-scroll-list.vue'
import { useWholeList } from './useWholeList'

const groups = endpoint('/api/groups', { data: [{ name: '' }] })

test('a list that the shop sends at once says that it is whole or empty, or why it can’t be loaded', async () => {
  relaunch({ path: '/', query: {} })
  let answer: object = { code: -1, message: '无权查看' }
  let gate = Promise.resolve()
  vi.stubGlobal('fetch', async () => {
    await gate
    return { text: () => Promise.resolve(JSON.stringify(answer)) }
  })
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe = () => undefined
      disconnect = () => undefined
    },
  )
  let list: ReturnType<typeof useWholeList<{ name: string }>> | undefined
  const page = mount({
    setup() {
      const opened = useWholeList(() => request(groups))
      list = opened
      return () => h(PagedScrollList, { list: opened }, () => opened.rows.map(({ name }) => name))
    },
  })
  const reads = (text: string) => expect.poll(() => page.textContent.replace(/\s/g, '')).toBe(text)
  await reads('无权查看返回首页重试')

  answer = { code: 0, data: [{ name: '连锁药店' }, { name: '诊所' }] }
  page.querySelector<HTMLElement>('button:last-of-type')?.click()
  await reads('连锁药店诊所没有更多了')
  let open = () => {}
  gate = new Promise((resolve) => (open = resolve))
  // Nobody has to see that a list is brought up to date.
  answer = { code: 0, data: [{ name: '连锁药店' }, { name: '医院' }] }
  void list?.reload()
  await nextTick()
  // `reload` leaves `isRefreshed` false, so the state stays `ended` while the request waits at the
  // gate.
  await reads('连锁药店诊所没有更多了')
  open()
  await reads('连锁药店医院没有更多了')
  // Once rows are there, a failed refresh keeps them.
  answer = { code: -1, message: '无权查看' }
  gate = new Promise((resolve) => (open = resolve))
  void list?.refresh()
  // `refresh` sets `isRefreshed`, so the state is `loading` although rows are there.
  await reads('连锁药店医院加载中')
  open()
  await reads('连锁药店医院无权查看，点击重试')

  answer = { code: 0, data: [] }
  // The gate is already open, so this retry gets its answer without waiting.
  page.querySelector('button')?.click()
  await reads('暂无数据')
})
