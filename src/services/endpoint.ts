/** An endpoint of the shop. The app and the development shop both work from it. */
export interface Endpoint<Fields extends object, Data, Extra extends object> {
  readonly path: string
  /** The examples by which answers are read: `data`, and what stands next to it. */
  readonly data?: Data
  readonly extra?: Extra
  /** A few old endpoints answer with the bare data. */
  readonly bare?: boolean
  /** Only the code 0 is a success. Elsewhere a code above it is one, too, unless the answer lacks the `data` described here. */
  readonly strict?: boolean
  /** Without this field of `data`, such as a login's token, or with `true` without any data, a good answer counts as refused. */
  readonly needs?: string | true
  /** With the data that it needs, an answer is a success whatever its code. */
  readonly anyCode?: boolean
  /** It changes goods or what belongs to them, so that lasting lists are outdated. */
  readonly changes?: boolean
  /** Whom a salesman serves makes no difference to it, so its data also counts when he has got another customer since. */
  readonly own?: boolean
  /** Fields of the answer that nobody has seen the real shop send here. The app does without them where it has to. */
  readonly unsure?: readonly FieldOf<Data | Extra>[]
  /** Their type, for the compiler. An endpoint that has fields is asked by POST, one without by GET. */
  readonly fields?: Fields
  /** It has fields, but is a GET when it is asked without them. */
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
     * There was no answer, so that nobody knows whether it was done; `message` says so. Neither `answered` nor `lost`: the user
     * or his customer is another one by now, or the shop has closed.
     */
    lost: boolean
  }
