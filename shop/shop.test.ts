// @vitest-environment node
import { expect, test } from 'vitest'
import { readAs } from '../src/platform/json.ts'
import { normalise } from './paths.ts'
import { routes } from './routes.ts'
import { createShop } from './shop.ts'

/**
 * The tests share this one shop, so what one of them changes stays changed for the next.
 */
const { state, fetch } = createShop()

const send = async (path: string, body: URLSearchParams | FormData) => {
  const address = new URL(path, 'http://shop')
  // Both sides are normalised, so a path may be written in the app's mixed case.
  const route = routes.find((known) => normalise(known.path) === normalise(address.pathname))
  // A form is posted whatever the route allows, since a file can't travel in a query. An unknown
  // path is posted too.
  const isGet = route?.methods.includes('GET') && body instanceof URLSearchParams
  // Added to the query already in the path, so id=11 stays beside the token.
  if (isGet) for (const [name, value] of body) address.searchParams.set(name, value)
  const response = await fetch(new Request(address, isGet ? {} : { method: 'POST', body }))
  const reply: { code: number; data: unknown } = await response.json()
  return reply
}

/**
 * Logs in anew on each call. An unknown username gives an empty token, as if a guest asked.
 */
const tokenOf = (username: string) => {
  const member = state.members.find((other) => other.username === username)
  return member ? state.logIn(member) : ''
}

test('no two subjects answer the same endpoint', () => {
  const paths = routes.map(({ path }) => normalise(path))
  // indexOf finds the first place of a path, so what remains are the repeats.
  expect(paths.filter((path, index) => paths.indexOf(path) !== index)).toEqual([])
})

const info = '/api/member/info'
const audits = '/api/qualification/qualificationAudit'
const team = '/staff/api/salesman/myTeamList?member_id=15'
const reject = '/api/qualification/qualificationAuditReject?id=11'

// The tokens are made while this table is built. The rows for reject depend on their order: the
// refused salesman must come first, because the second one ends the audit of certificate 11.
test.each([
  ['a guest', info, -10009, ''],
  ['someone whose login has ended', info, 8888, 'ended'],
  ['a customer', info, 0, tokenOf('baihe')],
  ['a customer', audits, -1, tokenOf('baihe')],
  ['a salesman', audits, 0, tokenOf('linxiao')],
  ['another customer’s salesman', reject, -1, tokenOf('linjiayi')],
  ['the customer’s salesman', reject, 0, tokenOf('linxiao')],
  ['a colleague', team, -1, tokenOf('linjiayi')],
  ['the salesman’s manager', team, 0, tokenOf('heshuting')],
])('%s asks %s and gets code %i', async (_, path, code, token) => {
  expect(await send(path, new URLSearchParams({ token }))).toMatchObject({ code })
})

test('an upload can’t bring a script into the app', async () => {
  // The content is the same script each time; just the declared type differs.
  const upload = (type: string) => {
    const form = new FormData()
    form.set('token', tokenOf('baihe'))
    form.set('file', new File(['<script>alert(1)</script>'], 'licence', { type }))
    return send('/api/upload/headimg', form)
  }
  expect(await upload('text/html')).toMatchObject({ code: -1 })
  // An SVG is an image, but it can carry scripts.
  expect(await upload('image/svg+xml')).toMatchObject({ code: -1 })

  // The script gets in under an image type, so the headers must keep a browser from running it.
  const { data } = await upload('image/png')
  const { pic_path } = readAs(data, { pic_path: '' })
  const { headers } = await fetch(new Request(`http://shop/${pic_path}`))
  expect(Object.fromEntries(headers)).toMatchObject({
    'content-type': 'image/png',
    'x-content-type-options': 'nosniff',
    'content-security-policy': expect.stringContaining('sandbox'),
  })
})

test('a film is sent in parts, as Safari requires', async () => {
  const get = (range?: string) =>
    fetch(new Request('http://shop/upload/video/film.webm', { headers: range ? { range } : {} }))
  // The whole film, asked for without a range, is the measure for the parts.
  const film = new Uint8Array(await (await get()).arrayBuffer())
  const size = film.length
  // Both ends are included. With a size of 1000, 'bytes=991-' means 991 to 999, and 'bytes=-5'
  // means the last five bytes, 995 to 999.
  for (const [range, start, end] of [
    ['bytes=0-1', 0, 1],
    [`bytes=${size - 9}-`, size - 9, size - 1],
    ['bytes=-5', size - 5, size - 1],
  ] as const) {
    const response = await get(range)
    expect(response.status).toBe(206)
    expect(response.headers.get('content-range')).toBe(`bytes ${start}-${end}/${size}`)
    // slice leaves out its end, hence the + 1.
    expect(new Uint8Array(await response.arrayBuffer())).toEqual(film.slice(start, end + 1))
  }
})

test('a new password ends the other logins of its member', async () => {
  // Two logins of one member: the first changes the password and stays valid, the second must end.
  const [token, other] = [tokenOf('xinyuan'), tokenOf('xinyuan')]
  const change = { token, old_password: 'mall2026', new_password: 'mall20267' }
  expect(await send('/api/member/modifypassword', new URLSearchParams(change))).toMatchObject({ code: 0 })
  expect(await send(info, new URLSearchParams({ token }))).toMatchObject({ code: 0 })
  expect(await send(info, new URLSearchParams({ token: other }))).toMatchObject({ code: 8888 })
})
