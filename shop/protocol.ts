import type { Endpoint, NoFields } from '../src/services/endpoint.ts'
import type { Member } from './account/members.ts'
import type { ShopState } from './state.ts'

/** One request as its endpoint sees it. */
export interface Call<Fields extends object = NoFields> {
  /** The fields sent, as text. Any may be missing. */
  fields: Readonly<Partial<Record<FieldName<Fields>, string>>>
  /** The uploaded file, if there is one. */
  file?: File
  shop: ShopState
  /** The shop's own address, as the app used it. */
  origin: string
  /** The login that was sent with the request. */
  token?: string
  /** Who is logged in; absent for a guest. */
  visitor?: Member
  /** Who is logged in; refuses a guest. */
  member: () => Member
  /** Who is logged in; refuses everyone but salesmen. */
  salesman: () => Member
}

type FieldName<Fields> = [Fields] extends [NoFields] ? never : keyof Fields

/**
 * What the shop may send for a value of the contract: fields can be missing, switches can be 1 or 0, a list can be
 * wrapped in `data`, and a record can be sent as its JSON text.
 */
export type Sent<Value> = Value extends boolean
  ? boolean | 0 | 1
  : Value extends (infer Item)[]
    ? Sent<Item>[] | { data: Sent<Item>[] }
    : Value extends object
      ? { [Field in keyof Value]?: Sent<Value[Field]> | JsonText<Value[Field]> | null }
      : Value

type JsonText<Value> = Extract<Value, object> extends never ? never : string

interface Answer<Data, Extra> {
  data?: Data
  /** Fields next to `data`. */
  extra?: Extra
}

/**
 * The answer to a request that succeeds: its data, and the fields that are sent next to `data`, as in
 * `ok({ token }, { message: '登录成功' })`. To refuse, throw a `Refusal`.
 */
export const ok = <Data, Extra>(
  // Only the endpoint determines these types, so a misspelt field doesn't compile.
  data?: NoInfer<Data>,
  extra?: NoInfer<Extra> & { message?: string },
): Answer<Data, Extra> => ({ data, extra })

/** An endpoint and the function that answers it. */
export interface Route {
  path: string
  /** The HTTP methods that it accepts. */
  methods: readonly string[]
  bare?: boolean
  unsure?: readonly string[]
  answer: (call: Call<Record<string, string>>) => Answer<unknown, object> | Promise<Answer<unknown, object>>
}

type Handler<Fields extends object, Data, Extra> = (
  call: Call<Fields>,
) => Answer<Sent<Data> | null, Sent<Extra>> | Promise<Answer<Sent<Data> | null, Sent<Extra>>>

export const on = <Fields extends object, Data, Extra extends object>(
  endpoint: Endpoint<Fields, Data, Extra>,
  handle: NoInfer<Handler<Fields, Data, Extra>>,
): Route => ({
  path: endpoint.path,
  bare: endpoint.bare,
  unsure: endpoint.unsure,
  methods: [...('fields' in endpoint ? ['POST'] : ['GET']), ...(endpoint.mayGet ? ['GET'] : [])],
  answer: (call) => handle(call as Call<Fields>),
})

/** The requested page of a list; a `page_size` of 0 asks for all rows. */
export function pageOf<Row>(
  rows: readonly Row[],
  { page, page_size }: { page?: string; page_size?: string },
) {
  const size = page_size === '0' ? Math.max(rows.length, 1) : Number(page_size) || 10
  const start = (Math.max(Number(page) || 1, 1) - 1) * size
  return {
    count: rows.length,
    page_count: Math.ceil(rows.length / size),
    list: rows.slice(start, start + size),
  }
}
