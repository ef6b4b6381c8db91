/*
 * Holds a table of commands that show or change the shop's state by hand, and a page of links made
 * from it. Each entry pairs a handler, run, with its texts. Some handlers are functions of other
 * modules passed as they are, so those must keep the parameter order of state, then query. The
 * page is built once, when the module loads, from the same table, so a new entry appears there by
 * itself.
 */
import { decide } from './distribution/applications.ts'
import { setFault } from './faults.ts'
import { setCategory, setHome } from './layouts/layouts.ts'
import { moveOrder } from './orders/moves.ts'
import { moveRefund } from './orders/refund/life.ts'
import { moveGroup } from './promotions/groups/groups.ts'
import type { ShopState } from './state.ts'

/**
 * The keys of queries are examples for the page. run reads the real query itself, so a key added
 * there changes no behaviour.
 */
interface Switch {
  says: string
  /** Each query, and what it does. */
  queries: Record<string, string>
  run: (shop: ShopState, query: URLSearchParams) => unknown
}

/** What a developer can do in place of the shop's staff and its other customers, by the name below `/_shop/`. */
export const switches: Record<string, Switch> = {
  outbox: { says: 'The SMS that were sent.', queries: { '': 'all of them' }, run: (shop) => shop.outbox },
  order: {
    says: 'Moves an order on: paid, shipped, completed.',
    queries: {
      '': 'the newest one by a step',
      'order_id=12': 'this one',
      'to=shipped': 'as far as that',
      'to=closed': 'closes it',
    },
    run: moveOrder,
  },
  refund: {
    says: 'Moves a refund on.',
    queries: {
      '': 'the newest one by a step',
      'order_goods_id=12001': 'the one of this line',
      'to=refused': 'refuses it',
    },
    run: moveRefund,
  },
  group: {
    says: 'Plays the others of a group.',
    queries: {
      '': 'one joins the newest group',
      'group_id=3&to=complete': 'as many as this one takes',
      'to=won': 'and its first member wins',
      'to=lost': 'and another one wins',
      'to=failed': 'its time is over',
    },
    run: moveGroup,
  },
  distribution: {
    says: 'Accepts a distributor’s application, or pays out requested commission.',
    queries: { 'username=baihe': 'accepts or pays', 'username=baihe&to=refused': 'refuses' },
    run: decide,
  },
  fault: {
    says: 'Makes an endpoint fail, also with times=1, delay=5000, code=-1 or message=….',
    queries: {
      'path=/api/cart/count&kind=refuse': 'refuses',
      'path=/api/cart/count&kind=late': 'answers after three seconds',
      'path=/api/cart/count&kind=silent': 'never answers',
      'path=/api/cart/count&kind=rubbish': 'answers with an error page',
      'path=/api/cart/count': 'works again',
    },
    run(shop, query) {
      setFault(shop.faults, query)
      // Read after setFault, so the answer shows the change. The pairs become a plain object.
      return Object.fromEntries(shop.faults)
    },
  },
  sure: {
    says: 'Sends only what the real shop is sure to send, and the rows of lists in another order.',
    queries: { '': 'only that', 'all=1': 'everything again' },
    // Only the presence of all counts, so all=0 brings everything back as well. The result is the
    // value of the assignment, the new setting.
    run: (shop, query) => (shop.isOnlySure = !query.has('all')),
  },
  home: {
    says: 'Shows another layout on the home screen.',
    queries: { '': 'the usual one, and the names of all', 'layout=ODD': 'one with malformed blocks' },
    // get gives null for a missing parameter, which becomes an omitted argument here. An empty
    // layout= still arrives as an empty string.
    run: ({ layouts }, query) => setHome(layouts, query.get('layout') ?? undefined),
  },
  category: {
    says: 'Shows the category tab in another of its nine layouts.',
    queries: { '': 'the usual one', 'level=3&template=2': 'three levels, the second template' },
    run: ({ layouts }, query) =>
      setCategory(layouts, query.get('level') ?? undefined, query.get('template') ?? undefined),
  },
}

const listed = Object.entries(switches).map(([name, { says, queries }]) => {
  const rows = Object.entries(queries).map(([query, does]) => {
    // An empty key gives just /_shop/order, without a question mark. Any other key is appended as
    // it stands, so it must already be a valid query string.
    const address = `/_shop/${name}${query && `?${query}`}`
    // Ampersands are escaped in the attribute, where a parameter's name could otherwise be read as
    // a character reference.
    return `<li><a href="${address.replaceAll('&', '&amp;')}">${address}</a> ${does}</li>`
  })
  return `<h2>${says}</h2><ul>${rows.join('')}</ul>`
})

/** A page with a link for every query. */
export const switchesPage = `<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>The development shop</title>
<style>body { max-width: 640px; margin: auto; padding: 16px; font: 15px/1.8 sans-serif } h2 { font-size: 15px }</style>
<h1 style="font-size: 20px">The development shop</h1>
${listed.join('')}`
