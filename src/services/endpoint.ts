/** An endpoint of the shop. The app and the development shop both work from it. */
export interface Endpoint<Fields extends object, Data, Extra extends object> {
  readonly path: string
  /** The examples by which answers are read: for `data`, and for the fields next to it. */
  readonly data?: Data
  readonly extra?: Extra
  /** A few old endpoints answer with the bare data. */
  readonly bare?: boolean
  /** Only the code 0 is a success. By default higher codes are, too, unless the answer lacks the `data` described here. */
  readonly strict?: boolean
  /** A field that `data` must have, such as a login's token, or `true` for any data. An answer without it counts as a refusal. */
  readonly needs?: string | true
  /** An answer with the needed data is a success whatever its code, unless the shop finds no valid login. */
  readonly anyCode?: boolean
  /** It changes goods or what belongs to them, so that lasting lists are outdated. */
  readonly changes?: boolean
  /** It doesn't depend on the salesman's customer, so its data stays valid when that customer changes. */
  readonly own?: boolean
  /** Fields of the answer that the real shop may not send, as nobody has seen them yet. The app works without them. */
  readonly unsure?: readonly FieldOf<Data | Extra>[]
  /** The type of the request's fields, for the compiler. An endpoint with fields is called by POST, one without by GET. */
  readonly fields?: Fields
  /** It has fields, but is called by GET when none are given. */
  readonly mayGet?: boolean
}

/** The names of all fields in an answer, however deep. */
type FieldOf<Value> = Value extends readonly (infer Item)[]
  ? FieldOf<Item>
  : Value extends object
    ? string extends keyof Value
      ? never
      : { [Name in keyof Value & string]: Name | FieldOf<Value[Name]> }[keyof Value & string]
    : never

/** An endpoint without fields of its own. */
export type NoFields = Record<string, never>

/**
 * Describes an endpoint: `endpoint('/api/goods/list', { fields: typed<GoodsFilter>(), data: pageOf(noGoods) })`. Without
 * an example, the data of the answer isn't read.
 */
export const endpoint = <
  Fields extends object = NoFields,
  Data = undefined,
  Extra extends object = Record<never, never>,
>(
  path: string,
  parts: Omit<Endpoint<Fields, Data, Extra>, 'path'> & {
    needs?: (keyof NonNullable<Data> & string) | true
  } = {},
): Endpoint<Fields, Data, Extra> => ({ path, ...parts })

/** Names the type of an endpoint's fields. */
export const typed = <Fields extends object>(): Fields | undefined => undefined

/** The fields that every list takes. */
export interface PageFields {
  page?: number
  page_size?: number
}

/** The data of a list, by the example of a row. */
export const pageOf = <Row extends object>(row: Row) => ({ count: 0, page_count: 0, list: [row] })

/** The shop's answer to a request. */
interface ApiResponse<Data = unknown> {
  /** 0 or more for success. */
  code: number
  message: string
  data: Data
  /** The shop's time in seconds, to start countdowns from. */
  timestamp: number
}

export type Reply<Data = unknown, Extra extends object = object> = ApiResponse<Data> &
  Extra & {
    /** The shop has answered, and for this user. */
    answered: boolean
    /**
     * No answer came, so nobody knows whether the request was done; `message` says so. If a reply is neither `answered` nor
     * `lost`, the login or the salesman's customer has changed, or the shop has closed.
     */
    lost: boolean
  }
