/*
 * Mounts the category browser in various layouts and checks which categories are marked, whose
 * goods are requested and what an empty category says. `open` looks the layout up, serves the tree
 * and an empty goods page as the shop's answers, and hands back the screen's helpers. Its `asked`
 * reads the category of the latest goods request. Answers arrive asynchronously, so the tests poll
 * until the expected state is there.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { openScreen } from '@tests/openScreen'
import CategoryBrowser from './CategoryBrowser.vue'
import { categoryLayout } from './categoryLayouts'

const named = (category_id: number, category_name: string) => ({ category_id, category_name })

/** Shows the categories in a layout, from a shop that has no goods. */
function open(level: number, template: number, tree: object[]) {
  // A pair that the table of layouts lacks fails the test here, instead of mounting the browser
  // without a layout.
  const layout = categoryLayout({ level, template }) ?? expect.fail('no layout')
  const screen = openScreen(
    () => h(CategoryBrowser, { level, template, layout }),
    '/pages/goods/category/category',
    { 'goodscategory/tree': tree, 'goodssku/page': { list: [] } },
  )
  // Reads the requests anew on each call, so it gives the latest id, as a string, or undefined as
  // long as no goods were requested.
  return { ...screen, asked: () => screen.sentTo('goodssku/page').at(-1)?.category_id }
}

test('the chosen categories are marked, also the first ones, and show their own goods', async () => {
  const { page, asked, tap, sentTo } = open(2, 3, [
    { ...named(1, '西药'), child_list: [named(11, '感冒'), named(12, '肠胃')] },
    { ...named(2, '中成药'), child_list: [named(21, '心脑'), named(22, '妇科')] },
  ])
  // The pane's category comes first, then the chooser's, as in "西药,全部".
  const chosen = () =>
    [...page.querySelectorAll('[aria-pressed=true]')].map(({ textContent }) => textContent.trim()).join()
  // Marks and request are compared as one string, so a mark that moves without a new request
  // fails, and so does the reverse.
  const state = () => `${chosen()} ${asked()}`
  await expect.poll(state).toBe('西药,全部 1')
  // The order matters, as each tap starts from the state that the former one left. 感冒, the first
  // subcategory, is tapped after 肠胃 so that choosing it is a real change, and 中成药 has to reset the
  // chooser to 全部, which asks for the parent's id 2.
  for (const [name, expected] of [
    ['肠胃', '西药,肠胃 12'],
    ['感冒', '西药,感冒 11'],
    ['中成药', '中成药,全部 2'],
    ['妇科', '中成药,妇科 22'],
    ['全部', '中成药,全部 2'],
  ] as const) {
    await tap(name)
    await expect.poll(state).toBe(expected)
  }
  // The ids alone say of which level the categories are.
  expect(sentTo('goodssku/page').filter(({ category_level }) => category_level)).toEqual([])
  // None of these has an advert.
  expect(page.querySelectorAll('.category-advert')).toHaveLength(0)
})

test('shelves follow the chosen subcategory', async () => {
  const { page, tap } = open(3, 3, [
    {
      ...named(1, '饮片'),
      child_list: [
        { ...named(11, '根茎'), child_list: [named(111, '黄芪'), named(112, '当归')] },
        { ...named(12, '花草'), child_list: [named(121, '菊花')] },
      ],
    },
    { ...named(2, '器械'), child_list: [{ ...named(21, '敷料'), child_list: [named(211, '纱布')] }] },
  ])
  const shelves = () => [...page.querySelectorAll('h2')].map(({ textContent }) => textContent.trim()).join()
  // The first subcategory, 根茎, is chosen without a tap, so its two children are the first shelves.
  await expect.poll(shelves).toBe('黄芪,当归')
  for (const [name, expected] of [
    ['花草', '菊花'],
    ['根茎', '黄芪,当归'],
    ['器械', '纱布'],
  ] as const) {
    await tap(name)
    await expect.poll(shelves).toBe(expected)
  }
})

test.each([
  ['2.1', '9', '9'],
  ['2.2', '9', '9'],
  ['3.1', '9', '9'],
  ['3.2', '9', '9'],
  // Here the first category shows its shelves until somebody taps on it.
  ['3.3', '91', '9'],
])('in layout %s, a category with only a few goods shows all of them', async (name, first, tapped) => {
  // "3.3" becomes level 3 and template 3. The zeros below only satisfy the types, and `open` would
  // fail on them.
  const [level, template] = name.split('.').map(Number)
  const child_list = [{ ...named(90, '课程'), child_list: [named(91, '药师课程')] }]
  const { asked, tap } = open(level ?? 0, template ?? 0, [
    { ...named(9, '药房服务'), is_goods: 1, child_list },
  ])
  // Layout 3.3 begins with the shelf of the third-level category 91, and the tap then replaces it
  // with the goods of category 9 itself. Elsewhere 9 is requested from the start, and the tap
  // changes nothing.
  await expect.poll(asked).toBe(first)
  await tap('药房服务')
  await expect.poll(asked).toBe(tapped)
})

test.each([
  ['2.1', '暂无商品分类', 0, undefined],
  ['2.2', '暂无商品分类', 1, undefined],
  ['2.3', '暂无商品', 1, '9'],
  ['3.1', '暂无商品分类', 0, undefined],
  ['3.3', '暂无商品', 1, '9'],
])('in layout %s, a category without subcategories says “%s”', async (name, text, adverts, category_id) => {
  const [level, template] = name.split('.').map(Number)
  const { page, shows, asked } = open(level ?? 0, template ?? 0, [
    { ...named(9, '药房服务'), image_adv: 'upload/a.png' },
  ])
  // The pane's name and the message are expected side by side, with nothing between them.
  await shows(`药房服务${text}`)
  // Only the layouts that show goods make a request. The others have no subcategory to present, so
  // the id stays undefined.
  expect([page.querySelectorAll('.category-advert').length, asked()]).toEqual([adverts, category_id])
})

test('a customer who comes back to the categories keeps the chosen one, and sees new ones', async () => {
  const tree = [named(1, '西药'), named(2, '中成药')]
  const { page, tap, comeBack, shows } = open(2, 3, tree)
  await tap('中成药')
  // The shop's answer is this same array, so the next request for the tree also returns the third
  // category.
  tree.push(named(3, '器械'))
  comeBack()
  await shows('器械')
  // Looks only in the pane, as the chooser marks its choice with `aria-pressed` too.
  const chosen = page.querySelector('.categories__pane [aria-pressed=true]')
  expect(chosen?.textContent.trim()).toBe('中成药')
})
