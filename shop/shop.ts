import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { handlers } from './endpoints/index.ts'
import { faultFor, setFault } from './faults.ts'
import { drawPicture } from './pictures/index.ts'
import { type Call } from './protocol.ts'
import { Refusal } from './refusal.ts'
import { createState, type Message, type ShopState } from './state.ts'

/** Real shops ignore letter case, doubled slashes and a missing first one. */
const normalise = (path: string) => `/${path.toLowerCase()}`.replace(/\/{2,}/g, '/').replace(/\/$/, '')

const byPath = new Map(Object.entries(handlers).map(([path, handler]) => [normalise(path), handler]))

/** The paths that belong to the shop; all others are the app's. */
export const isShopPath = (path: string) =>
  /^\/(?:[a-z]+\/)?api\/|^\/upload\/|^\/static\/images\/|^\/_shop\b/.test(normalise(path))

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

async function readFields(request: Request) {
  const { searchParams } = new URL(request.url)
  const fields: Record<string, string> = Object.fromEntries(searchParams)
  let file: File | undefined
  if (request.method === 'POST') {
    const multipart = request.headers.get('content-type')?.startsWith('multipart/form-data')
    const form = multipart ? await request.formData() : new URLSearchParams(await request.text())
    for (const [name, value] of form) {
      if (typeof value === 'string') fields[name] = value
      else file = value
    }
  }
  return { fields, file }
}

async function answer(shop: ShopState, path: string, request: Request): Promise<object> {
  const handler = byPath.get(path)
  if (!handler) throw new Refusal('接口不存在')
  const { fields, file } = await readFields(request)
  const visitor = shop.memberOf(fields.token)
  const member = () => {
    if (visitor) return visitor
    throw fields.token ? new Refusal('登录已失效，请重新登录', 8888) : new Refusal('请先登录')
  }
  const salesman = () => {
    if (member().role !== 'salesman') throw new Refusal('您不是销售员')
    return member()
  }
  const { origin } = new URL(request.url)
  const call: Call = { fields, file, shop, origin, visitor, member, salesman }
  return handler(call)
}

/** A shop with its own state, as a Hono application. */
export function createShop(onMessage?: (message: Message) => void) {
  const shop = createState(onMessage)
  const app = new Hono()
  app.use(cors())

  app.get('/_shop/outbox', (c) => c.json(shop.outbox))
  app.all('/_shop/fault', (c) => {
    setFault(shop, new URL(c.req.url).searchParams)
    return c.json(Object.fromEntries(shop.faults))
  })

  // The home screen can show another of the shop's layouts, as in `/_shop/home?layout=ODD`.
  app.all('/_shop/home', (c) => {
    shop.homeLayout = c.req.query('layout') ?? 'DIYVIEW_INDEX'
    return c.json({ layout: shop.homeLayout, known: [...shop.layouts.keys()] })
  })

  app.all('*', async (c) => {
    const path = normalise(new URL(c.req.url).pathname)
    if (path.startsWith('/upload/') || path.startsWith('/static/')) return drawPicture(shop, c.req.raw)

    const fault = faultFor(shop, path, c.req.header('x-shop-fault'))
    if (fault?.kind === 'silent') await pause(120_000)
    if (fault?.kind === 'late') await pause(fault.delay ?? 3000)
    if (fault?.kind === 'rubbish') return c.html('<h1>502 Bad Gateway</h1>', 502)
    const timestamp = Math.floor(Date.now() / 1000)
    try {
      if (fault?.kind === 'refuse') throw new Refusal(fault.message ?? '系统繁忙，请稍后再试', fault.code)
      const reply = await answer(shop, path, c.req.raw)
      return c.json('bare' in reply ? reply.bare : { code: 0, message: '操作成功', timestamp, ...reply })
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      return c.json({ code: error.code, message: error.message, data: null, timestamp })
    }
  })

  return { state: shop, fetch: app.fetch }
}

export type Shop = ReturnType<typeof createShop>
