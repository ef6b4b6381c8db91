import type { ApiResponse, Data, Extra, Path } from '../src/services/endpoint.ts'
import type { Member } from './members.ts'
import type { ShopState } from './state.ts'

/** One request as its endpoint sees it. */
export interface Call {
  /** All fields, as text. */
  fields: Readonly<Record<string, string>>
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

type Answer<P extends Path> = Partial<ApiResponse<Data<P>> & Extra<P>> | BareAnswer<Data<P>>

/** A few old endpoints answer with the bare data. */
interface BareAnswer<Value> {
  bare: Value
}

/** A family of endpoints, type-checked against the contract. */
export type Handlers = { [P in Path]?: (call: Call) => Answer<P> | Promise<Answer<P>> }

/** Thrown by an endpoint to refuse. */
export class Refusal extends Error {
  readonly code: number

  constructor(message: string, code = -1) {
    super(message)
    this.code = code
  }
}

export const ok = <Value>(data: Value, message = '操作成功') => ({ code: 0, message, data })
