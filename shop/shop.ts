/*
 * Builds an HTTP application around one shop state and answers calls from a table of routes. The
 * switch pages, the payment callback and the invoice download have their own handlers; other
 * requests reach the catch-all, which serves the web page and files first, then applies any fault
 * set for the path, and only then looks up the route. The route's handler gets a call object with
 * the fields, the shop and the visitor. A Refusal thrown on the way becomes a JSON envelope with
 * its own code, while other errors go on to Hono.
 */
import { Hono } from 'hono'
import type { Message } from './account/smsCodes.ts'
import { promoteFor } from './distribution/commissions.ts'
import { createDistributionHistory } from './distribution/history.ts'
import { faultFor } from './faults.ts'
import { createGameHistory } from './games/history.ts'
import { giveLevelGifts } from './member/levels/levels.ts'
import { createRewardHistory } from './member/rewardHistory.ts'
import { onlySure } from './onlySure.ts'
import { createHistory } from './orders/history.ts'
import { invoiceFile } from './orders/invoices.ts'
import { createRefundHistory } from './orders/refund/history.ts'
import { normalise } from './paths.ts'
import { endGroups } from './promotions/groups/groups.ts'
import { createPromotionHistory } from './promotions/history.ts'
import { endPresales } from './promotions/presale/orders.ts'
import type { Call } from './protocol.ts'
import { Refusal } from './refusal.ts'
import { routes } from './routes.ts'
import { releaseCustomers } from './staff/customers.ts'
import { createPayoutHistory } from './staff/payouts.ts'
import { createPoolHistory } from './staff/pool/history.ts'
import { saleStatisticsPage } from './staff/saleStatistics.ts'
import { createTaskHistory } from './staff/tasks.ts'
import { createVisitHistory } from './staff/visits.ts'
import { createState, type ShopState } from './state.ts'
import { createTalks } from './support/history.ts'
import { switches, switchesPage } from './switches.ts'
import { serveFile } from './uploads/uploads.ts'
import { createWalletHistory } from './wallet/history.ts'

/**
 * The keys go through the same normalise as the incoming path, or a lookup would miss. If two
 * routes end up with the same key, the later one wins.
 */
const byPath = new Map(routes.map((route) => [normalise(route.path), route]))

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/**
 * A malformed multipart body becomes a Refusal, so the client gets an ordinary envelope with a
 * message and not a server error.
 */
const readForm = (request: Request) =>
  request.formData().catch(() => {
    throw new Refusal('请求格式错误')
  })

/**
 * Body fields are written over query parameters of the same name, and the last value wins when a
 * name is repeated. One file at most is kept, again the last.
 */
async function readFields(request: Request) {
  const { searchParams } = new URL(request.url)
  const fields: Record<string, string> = Object.fromEntries(searchParams)
  let file: File | undefined
  if (request.method === 'POST') {
    // A POST with another content type, or none, is read as URL-encoded text; an empty body then
    // simply adds no fields.
    const multipart = request.headers.get('content-type')?.startsWith('multipart/form-data')
    const form = multipart ? await readForm(request) : new URLSearchParams(await request.text())
    for (const [name, value] of form) {
      if (typeof value === 'string') fields[name] = value
      else file = value
    }
  }
  return { fields, file }
}

async function readCall(shop: ShopState, request: Request): Promise<Call<Record<string, string>>> {
  const { fields, file } = await readFields(request)
  // Nothing here runs on a timer, so whatever has run out by now is settled at the start of each
  // call. This has to come before the route's handler, which would otherwise still see expired
  // bonds, groups and presales.
  releaseCustomers(shop)
  endGroups(shop)
  endPresales(shop)
  const visitor = shop.memberOf(fields.token)
  if (visitor?.role === 'customer') shop.visits.seen(visitor)
  // These are functions and not values, so that routes open to guests can run without a login: the
  // refusal comes only when a handler asks for the member. A token that matches nobody gives 8888,
  // no token at all gives -10009.
  const member = () => {
    if (visitor) return visitor
    throw fields.token ? new Refusal('登录已失效，请重新登录', 8888) : new Refusal('请先登录', -10009)
  }
  const salesman = () => {
    if (member().role !== 'salesman') throw new Refusal('您不是销售员')
    return member()
  }
  const { origin } = new URL(request.url)
  return { fields, file, shop, origin, token: fields.token, visitor, member, salesman }
}

const envelope = (code: number, message: string, data: unknown) => ({
  code,
  message,
  data,
  timestamp: Math.floor(Date.now() / 1000),
})

async function answer(shop: ShopState, path: string, request: Request): Promise<unknown> {
  const route = byPath.get(path)
  if (!route) throw new Refusal('接口不存在')
  if (!route.methods.includes(request.method)) throw new Refusal('请求方式错误')
  // The path and the method are checked before this line, so a refused request neither has its
  // body read nor settles anything in the shop.
  const { data = null, extra } = await route.answer(await readCall(shop, request))
  // The extra fields are spread last and can therefore replace those of the envelope. A bare route
  // sends its data alone, and its extra is dropped.
  const body = route.bare ? data : { ...envelope(0, '操作成功', data), ...extra }
  return shop.isOnlySure ? onlySure(body, route.unsure) : body
}

/** A shop with its own state, as a Hono application. */
export function createShop(onMessage?: (message: Message) => void) {
  const shop = createState(onMessage)
  // The listeners add the shop themselves, because they are called with just the order or the
  // growth.
  shop.orders.whenCompleted.push((order) => promoteFor(shop, order))
  shop.wallets.whenGrown.push((...growth) => giveLevelGifts(shop, ...growth))
  createHistory(shop)
  createRefundHistory(shop)
  createTalks(shop)
  createWalletHistory(shop)
  createVisitHistory(shop)
  createPoolHistory(shop)
  createTaskHistory(shop)
  createPayoutHistory(shop)
  createRewardHistory(shop)
  createDistributionHistory(shop)
  createGameHistory(shop)
  createPromotionHistory(shop)
  const app = new Hono()

  app.get('/_shop', (c) => c.html(switchesPage))
  for (const [name, { run }] of Object.entries(switches)) {
    // Takes any HTTP method. The switch reads its settings from the query string, and what it
    // returns is sent as JSON.
    app.all(`/_shop/${name}`, (c) => c.json(run(shop, new URL(c.req.url).searchParams)))
  }
  // 204 if the payment could be settled, otherwise 410. The body is null because a 204 response
  // may not have one.
  app.post('/_shop/pay', (c) => c.body(null, shop.payments.settle(c.req.query('out_trade_no')) ? 204 : 410))

  app.get('/api/member/downloadPdf', (c) => invoiceFile(shop, c.req.query('id')))

  // Must stay the last route: Hono tries handlers in the order they were added, and this one
  // matches every path.
  app.all('*', async (c) => {
    const { pathname } = new URL(c.req.url)
    const path = normalise(pathname)
    if (path === '/webview') return c.html(saleStatisticsPage)
    if (path.startsWith('/upload/') || path.startsWith('/static/')) {
      // The normalised path only decides that this is a file; the lookup gets the pathname as it
      // was sent.
      return serveFile(shop.uploads, pathname, c.req.header('range'))
    }

    const fault = faultFor(shop.faults, path)
    // Silent and late faults only delay the call. After the pause it is still carried out, with
    // all its effects on the state, even if the client has given up by then.
    if (fault?.kind === 'silent') await pause(120_000)
    if (fault?.kind === 'late') await pause(fault.delay ?? 3000)
    if (fault?.kind === 'rubbish') return c.html('<h1>502 Bad Gateway</h1>', 502)
    try {
      // Thrown inside the try, so that a staged refusal takes the same way out as a real one.
      if (fault?.kind === 'refuse') throw new Refusal(fault.message ?? '系统繁忙，请稍后再试', fault.code)
      // The await has to be inside the try as well, or a Refusal from the handler would escape the
      // catch below.
      return Response.json(await answer(shop, path, c.req.raw))
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      return c.json(envelope(error.code, error.message, error.data))
    }
  })

  // The state is handed out along with fetch, so a caller can read or change the very object that
  // the routes work on.
  return { state: shop, fetch: app.fetch }
}

export type Shop = ReturnType<typeof createShop>
