/*
 * Mounts FormQuestion for one question at a time and compares what it shows and stores with the
 * question's settings. `ask` builds the question and its first answer, and feeds each update of
 * the component back into that answer. A test can therefore read the answer after a tap, or change
 * it directly and look at the page after a tick.
 */
import { h, nextTick, reactive } from 'vue'
import { expect, test } from 'vitest'
import { notice } from '@/platform/dialogs/dialogs'
import { readAs } from '@/platform/json'
import { mount } from '@tests/mount'
import { firstAnswer } from './answers'
import { noQuestion } from './contract'
import FormQuestion from './FormQuestion.vue'

const options = ['甲', '乙', '丙']
const ends = {
  is_show_default_start: 1,
  default_start: '2026-03-01',
  is_show_default_end: 1,
  default_end: '2026-03-31',
}

/** Shows a question with its first answer. */
function ask(controller: string, value: object = {}) {
  // firstAnswer searches `options` without a check, so a partial question has to go through readAs
  // first.
  const question = readAs({ controller, value: { title: '资料', ...value } }, noQuestion)
  // Updates are merged into this one reactive object, so the page renders again and a test that
  // holds `answer` sees the change.
  const answer = reactive(firstAnswer(question))
  const page = mount({
    render: () =>
      h(FormQuestion, {
        name: 'one',
        question,
        modelValue: answer,
        'onUpdate:modelValue': (changed) => void Object.assign(answer, changed),
      }),
  })
  // Drops all white space, so the expected texts don't depend on the layout of the template.
  return { page, answer, text: () => page.textContent.replace(/\s+/g, '') }
}

test.each([
  ['Text', {}, '资料'],
  ['Select', { options, default: '乙' }, '资料请选择资料甲乙丙'],
  ['Checkbox', { options }, '资料甲乙丙'],
  ['Radio', { options }, '资料甲乙丙'],
  ['Img', {}, '资料添加图片'],
  ['Date', {}, '资料请选择日期'],
  ['Date', { is_show_default: 1, default: '2026-03-05' }, '资料2026-03-05'],
  ['Time', {}, '资料请选择时间'],
  ['Datelimit', {}, '资料开始日期至结束日期'],
  ['Datelimit', ends, '资料2026-03-01至2026-03-31'],
  ['Timelimit', {}, '资料开始时间至结束时间'],
  ['City', { default_type: 1 }, '资料请选择省市'],
  ['City', { default_type: 2 }, '资料请选择省市区县'],
])('a question of the kind %s with %o', (controller, value, text) => {
  const asked = ask(controller, value)
  expect(asked.text()).toBe(text)
})

test('only what the shop needs to know is marked as required', () => {
  const isMarked = (required: number) =>
    ask('Text', { required }).page.querySelector('.form-row__label--required') !== null
  expect([isMarked(1), isMarked(0)]).toEqual([true, false])
})

test.each([
  ['Date', { is_show_default: 1, default: '1965-03-05' }],
  ['Datelimit', { ...ends, default_start: '1965-03-05' }],
])('somebody’s birthday can be the answer to a question of the kind %s', async (controller, value) => {
  const { page } = ask(controller, value)
  page.querySelector('button')?.click()
  // Polls because the status may appear some time after the click; until then the optional
  // chaining yields undefined instead of throwing.
  await expect.poll(() => page.querySelector('[role=status]')?.textContent).toBe('1965-03-05')
})

test('several options can be ticked and unticked, but only one of a few can be chosen', async () => {
  const tap = async ({ page }: ReturnType<typeof ask>, ...indexes: number[]) => {
    for (const index of indexes) {
      // Looks the options up anew for each tap, and waits for the render after it, so that no tap
      // goes to an element that has been replaced.
      page.querySelectorAll<HTMLElement>('[role=checkbox], [role=radio]')[index]?.click()
      await nextTick()
    }
  }
  const several = ask('Checkbox', { options, default: '乙' })
  // 乙 is ticked at first by the default. The taps add 甲 and 丙 and then remove 乙.
  await tap(several, 0, 2, 1)
  expect(several.answer.chosen).toEqual(['甲', '丙'])
  const one = ask('Radio', { options })
  await tap(one, 1, 2)
  expect(one.answer.text).toBe('丙')
})

test('a question takes as many pictures as the shop wants', async () => {
  const { page, answer } = ask('Img', { max_count: 2 })
  answer.pictures = ['a.png', 'b.png']
  await nextTick()
  expect(page.querySelectorAll('img')).toHaveLength(2)
  const buttons = [...page.querySelectorAll('button')]
  // With two of two pictures present, the button must give the notice. If the button weren't
  // found, no click would happen and the title wouldn't match.
  buttons.find(({ textContent }) => textContent.trim() === '添加图片')?.click()
  expect(notice.title).toBe('最多上传2张图片')
})

test('a question without a limit takes more than one picture', async () => {
  // `notice` is shared by the tests of this module, and the one above leaves its title there.
  notice.title = ''
  const { page, answer } = ask('Img')
  answer.pictures = ['a.png']
  await nextTick()
  const buttons = [...page.querySelectorAll('button')]
  buttons.find(({ textContent }) => textContent.trim() === '添加图片')?.click()
  // The file input is a child of the body, not of the mounted page, hence the search in the
  // document.
  const chooser = document.querySelector<HTMLInputElement>('body > input[type=file]')
  expect(chooser?.multiple).toBe(true)
  // Ends the choice without a file, which must not bring up a notice either.
  chooser?.dispatchEvent(new Event('cancel'))
  expect(notice.title).toBe('')
})
