import type { ApiResponse, Data, Extra, Path } from '../src/contract/endpoints.ts'
import type { Member } from './members.ts'
import type { ShopState } from './state.ts'

/** One request as its endpoint sees it. */
export interface Call {
  /** Every field as the text that arrived. */
  fields: Readonly<Record<string, string>>
  /** The uploaded file, if there is one. */
  file?: File
  shop: ShopState
  /** The address under which the app has reached the shop. */
  origin: string
  /** Who asks; a visitor is nobody. */
  visitor?: Member
  /** Who asks; turns a visitor away. */
  member: () => Member
  /** The same for what only salesmen may do. */
  salesman: () => Member
}

type Answer<P extends Path> = Partial<ApiResponse<Data<P>> & Extra<P>> | BareAnswer<Data<P>>

/** A few old endpoints answer with their data alone. */
export interface BareAnswer<Value> {
  bare: Value
}

/** A family of endpoints; the compiler holds it to what the app expects. */
export type Handlers = { [P in Path]?: (call: Call) => Answer<P> | Promise<Answer<P>> }

/** Thrown by an endpoint to say no. */
export class Refusal extends Error {
  readonly code: number

  constructor(message: string, code = -1) {
    super(message)
    this.code = code
  }
}

export const ok = <Value>(data: Value, message = '操作成功') => ({ code: 0, message, data })
