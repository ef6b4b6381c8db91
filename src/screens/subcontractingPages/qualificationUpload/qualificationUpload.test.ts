/*
 * Runs the whole upload screen with its popups against prepared answers, from the cards through
 * the sheet for the details to the upload of a photo. Where the browser's own parts are needed,
 * such as `XMLHttpRequest` and `Image`, the tests put simple replacements in their place that
 * answer at once or not at all. Most tests use slices of the same `config` and `saved`, so
 * changing the order of those lists changes what the tests cover.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { notice } from '@/platform/dialogs/dialogs'
import { beginLogin } from '@/services/session'
import { openScreen } from '@tests/openScreen'
import { withPopups } from '@tests/withPopups'
import { openPopups } from '@tests/openPopups'
import Upload from './qualificationUpload.vue'

/**
 * The three differ on purpose: the first has a note and examples, the second a template, and the
 * third is optional but asks for a number.
 */
const config = [
  {
    id: 1,
    identify: 'licence',
    name: '营业执照',
    is_must: 1,
    is_need_card_no: 1,
    is_need_long_time: 1,
    content: '需加盖公章',
    example_photos: '<p>示例</p>',
  },
  { id: 2, identify: 'permit', name: '许可证', is_must: 1, template_url: 'upload/a.pdf' },
  { id: 3, identify: 'letter', name: '委托书', is_must: 0, is_need_card_no: 1 },
]
/**
 * Nothing is saved for the permit, and the letter has no number yet, so the cards show both a
 * certificate that is missing and one that is incomplete.
 */
const saved = [
  { identify: 'licence', image: 'a.jpg', card_no: 'A1', long_term: 1, status: 1 },
  {
    identify: 'letter',
    image: 'c.jpg',
    expiration_start_date: '2026-01-01',
    expiration_end_date: '2028-12-31',
    status: 0,
  },
]

test('each certificate has its own state and links, and keeps what is entered for it', async () => {
  onTestFinished(() => localStorage.clear())
  const screen = openScreen(
    withPopups(Upload),
    '/subcontractingPages/qualificationUpload/qualificationUpload',
    {
      getQualificationConfig: config,
      getMemberQualification: saved,
      'member/info': { member_id: 7 },
      'site/info': { contacts: '王芳', site_tel: '4000000000' },
    },
  )
  // All white space is removed, so the expected texts don't depend on the layout of the card.
  const cards = () =>
    [...screen.page.querySelectorAll('article')].map(({ textContent }) => textContent.replace(/\s+/g, ''))
  const licence = '注：需加盖公章审核通过点击重新上传营业执照示例详情*证件编号：A1有效期：长期'
  const permit = '*点击上传许可证下载模板有效期：-'
  const letter = (number: string) =>
    `待审核点击重新上传委托书*证件编号：${number}有效期：2026-01-01-2028-12-31`
  await expect.poll(cards).toEqual([licence, permit, letter('-')])
  await screen.shows('客服顾问：王芳 4000000000')
  // The number the letter is expected to have at the start of each round: none at first, then C3.
  let before = ''
  for (const number of ['C3', 'C4']) {
    // A missing number is shown as a dash. The number is part of the name to tap, because the
    // licence has such a row too.
    await screen.tap(`*证件编号：${before || '-'} `)
    const field = await screen.control('证件编号')
    // In the second round this shows that the sheet opens with the entry from the first, although
    // nothing has been submitted.
    expect(field).toMatchObject({ value: before })
    await screen.enter('证件编号', number)
    await screen.tap('保存')
    await expect.poll(cards).toEqual([licence, permit, letter(number)])
    // The sheet has to be gone before the next round looks for its own fields.
    await expect.poll(() => openPopups().length).toBe(0)
    before = number
  }
})

test('the warning about a certificate’s dates follows what is entered', async () => {
  onTestFinished(() => localStorage.clear())
  const dates = { expiration_start_date: '2019-01-01', expiration_end_date: '2020-12-31' }
  const screen = openScreen(
    withPopups(Upload),
    '/subcontractingPages/qualificationUpload/qualificationUpload',
    {
      getQualificationConfig: config.slice(1),
      getMemberQualification: [{ identify: 'permit', image: 'a.jpg', expire_prompt: 3, status: 1, ...dates }],
    },
  )
  await screen.shows('*已过期，急需上传新证件并更新资质信息 审核通过')
  await screen.tap('有效期：2019-01-01 - 2020-12-31')
  // Only the year changes, and the end stays on 31 December. 2018 lies before the start on
  // 2019-01-01, 2020 lies after it but is over, and 2098 and 2099 are fine. The last year is the
  // one that is saved.
  for (const [year, warning] of [
    ['2098', undefined],
    ['2018', '结束时间早于开始时间，请核对'],
    ['2020', '证件已过期，请核对'],
    ['2099', undefined],
  ] as const) {
    await screen.tap('结束时间')
    await screen.tap(year)
    await screen.tap('确定')
    // Without a warning there is no such element, which gives undefined.
    await expect.poll(() => screen.page.querySelector('.form-row__error')?.textContent.trim()).toBe(warning)
  }
  await screen.tap('保存')
  await screen.shows('有效期：2019-01-01 - 2099-12-31')
})

test('each certificate leads to its own examples and template', async () => {
  const asked: string[] = []
  // Records each address that is opened and never answers, so the download starts but doesn't
  // finish.
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      upload = {}
      open = (_: string, url: string) => asked.push(url)
      send = () => undefined
    },
  )
  const address = '/subcontractingPages/qualificationUpload/qualificationUpload'
  const { shows, page } = openScreen(withPopups(Upload), address, {
    getQualificationConfig: ['licence', 'permit'].map((identify, index) => ({
      id: index + 1,
      identify,
      name: identify,
      is_must: 1,
      example_photos: `<p>样张${index + 1}</p>`,
      template_url: `upload/${identify}.pdf`,
    })),
    getMemberQualification: [],
  })
  await shows('permit')
  // Two links for each card, in the order of the cards: index 2 is the example of the second
  // certificate and index 3 its template.
  const ways = [...page.querySelectorAll<HTMLElement>('.qualification__links button')]
  expect(ways.map(({ textContent }) => textContent.trim())).toEqual([
    '示例详情',
    '下载模板',
    '示例详情',
    '下载模板',
  ])
  ways[3]?.click()
  // Exactly one address, so the first certificate's template wasn't requested as well.
  await expect.poll(() => asked).toEqual(['upload/permit.pdf'])
  ways[2]?.click()
  await shows('样张2')
})

test('another member who logs in finds their own certificates, and nothing that was entered before', async () => {
  onTestFinished(() => localStorage.clear())
  // Only the letter, with a number that tells the two members apart.
  const own = (card_no: string) => saved.slice(1).map((letter) => ({ ...letter, card_no }))
  const answers = { getQualificationConfig: config.slice(2), getMemberQualification: own('A1') }
  const address = '/subcontractingPages/qualificationUpload/qualificationUpload'
  const { shows, text, tap, enter } = openScreen(withPopups(Upload), address, answers)
  await tap('*证件编号：A1')
  await enter('证件编号', 'A2')
  await tap('保存')
  await shows('证件编号：A2')
  // Has to be changed before the login, because the certificates are loaded again after it.
  answers.getMemberQualification = own('B2')
  beginLogin('another')
  await shows('证件编号：B2')
  // The former member's entry A2 must not cover the number that was loaded for the new one.
  expect(text()).not.toContain('A2')
})

test('a photo that fails to upload leaves the former one, and nothing can be sent before the certificates show', async () => {
  onTestFinished(() => localStorage.clear())
  supply(URL, { createObjectURL: () => '', revokeObjectURL: () => undefined })
  // Reports each picture as loaded. The microtask gives the code time to set `onload` even after
  // `src`.
  vi.stubGlobal(
    'Image',
    class {
      onload?: () => void
      set src(_: string) {
        queueMicrotask(() => this.onload?.())
      }
    },
  )
  // One reply for each upload, in the same order as the rounds below: first a failure, then a
  // stored path.
  const answers = [
    { code: -1, message: '存储已满' },
    { code: 0, data: { pic_path: 'upload/new.jpg' } },
  ]
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      upload = {}
      response?: Blob
      onload?: () => void
      open = () => undefined
      abort = () => undefined
      send() {
        this.response = new Blob([JSON.stringify(answers.shift())])
        // Answers after `send` has returned, as a real request would.
        queueMicrotask(() => this.onload?.())
      }
    },
  )
  // Replaced by the promise's `resolve` below. Until it is called, the configuration stays on its
  // way.
  let show: (data: object) => void = () => undefined
  const address = '/subcontractingPages/qualificationUpload/qualificationUpload'
  const { page, tap, control } = openScreen(withPopups(Upload), address, {
    getQualificationConfig: new Promise<object>((resolve) => (show = resolve)),
    getMemberQualification: saved.slice(1),
    'member/info': { member_id: 7 },
  })
  const isDisabled = async () => (await control('提交')).matches(':disabled')
  // The certificates haven't been loaded yet, so there is nothing to submit.
  expect(await isDisabled()).toBe(true)
  show(config.slice(2))
  await expect.poll(isDisabled).toBe(false)
  const photo = () => page.querySelector<HTMLImageElement>('.qualification__picture')?.src
  // After the failure the card still has the saved c.jpg; after the success it shows the new path.
  for (const [title, path] of [
    ['资质上传失败', 'c.jpg'],
    ['资质上传成功', 'upload/new.jpg'],
  ] as const) {
    // Hides the message of the round before, so that the poll below waits for a new one.
    notice.shown = false
    await tap('点击重新上传委托书')
    const album = document.querySelector('input[type=file]') ?? expect.fail('no album')
    // The `files` of an input can't be filled with a plain array, so the property is defined anew
    // on this element.
    Object.defineProperty(album, 'files', { value: [new File(['a'], 'a.gif', { type: 'image/gif' })] })
    album.dispatchEvent(new Event('change'))
    await expect.poll(() => notice.shown && notice.title).toBe(title)
    await expect.poll(photo).toContain(path)
  }
})
