import type { Endpoint } from '../src/services/endpoint.ts'
import type { Member } from './members.ts'
import type { ShopState } from './state.ts'

/** One request as its endpoint sees it. */
export interface Call<Fields extends object = object> {
  /** All fields, as text. */
  fields: Readonly<Partial<Record<keyof Fields | 'page' | 'page_size', string>>>
  /** The uploaded file, if there is one. */
  file?: File
  shop: ShopState
  /** The shop's own address, as the app used it. */
  origin: string
  /** Who is logged in; absent for a visitor. */
  visitor?: Member
  /** Who is logged in; refuses a visitor. */
  member: () => Member
  /** The same; refuses everyone but salesmen. */
  salesman: () => Member
}

/** Records may leave out fields that the app then takes as usual, or bring more than it reads. */
type Loose<Value> = Value extends (infer Item)[]
  ? Loose<Item>[]
  : Value extends object
    ? { [Field in keyof Value]?: Loose<Value[Field]> | null }
    : Value

type Answer<Data, Extra> = Loose<Extra> & { code?: number; message?: string; data?: Loose<Data> | null }

/** An endpoint with its answer, by the contract that the app reads it by. */
export interface Route {
  path: string
  answer: (call: Call<Record<string, string>>) => object | Promise<object>
}

export const on = <Fields extends object, Data, Extra extends object>(
  { path, bare }: Endpoint<Fields, Data, Extra>,
  handle: (call: Call<Fields>) => Answer<Data, Extra> | Promise<Answer<Data, Extra>>,
): Route => ({
  path,
  answer: async (call) => {
    const reply = await handle(call as Call<Fields>)
    return bare ? { bare: reply.data } : reply
  },
})

export const ok = <Data>(data: Data, message = '操作成功') => ({ code: 0, message, data })

export type Handlers = Record<string, (call: Call<Record<string, string>>) => object | Promise<object>>
