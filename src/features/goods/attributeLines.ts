/*
 * Turns a medicine's record into the labelled lines that describe it. Rows for the attributes are
 * built first, then hidden ones are taken out, pairs are joined, and the rest is chosen by kind or
 * by the caller's list. After that, empty lines drop out and unwanted titles are cleared; extra
 * lines join at the front or back, and the last step moves lines behind others. The order matters:
 * a hidden attribute can't become a partner, and extra lines stay even without a value.
 */
import { readAs } from '@/platform/json'
import { noAttributes, type MedicineRecord } from './contract'

type AttributeName = '规格' | '库存' | '产地' | '单位' | '效期' | '商品规格' | '生产日期' | '厂家'
type ExtraName = '数量' | 'ERPID' | '税率' | '销售量' | '销售额'
type LineName = AttributeName | ExtraName

/** Puts `next` beside or behind `main`. */
interface Pair<Name> {
  main: Name
  next: Name
}

export interface LineChoice {
  /** "default" shows the lines for the kind of medicine; otherwise `wesArr` or `traArr` chooses and orders them. */
  type?: string
  /**
   * Used for the kind 'wes', as `traArr` is for 'tra'. An empty or absent list keeps all the rows
   * that are left.
   */
  wesArr?: readonly AttributeName[]
  traArr?: readonly AttributeName[]
  rowArr?: readonly Pair<AttributeName>[]
  notShowArr?: readonly AttributeName[]
  /**
   * Clears the label of the line itself; a partner keeps its own.
   */
  notShowTitle?: readonly AttributeName[]
  expandArr?: readonly ExtraName[]
  /** "back" or "front"; with any other value the extra lines are left out. */
  expandDirection?: string
  expandEdit?: readonly Pair<LineName>[]
}

interface AttributeLine {
  name: LineName
  /** Empty when only the value is shown. */
  label: string
  value: string
  isRed?: boolean
  partner?: AttributeLine
}

type Kind = 'wes' | 'tra'

interface AttributeRow extends AttributeLine {
  name: AttributeName
  kinds: Kind[]
}

/**
 * Zero counts as given, so a stock of 0 is shown as '0' instead of giving way to `goods_stock`.
 */
const isGiven = (value: unknown) => value !== undefined && value !== null && value !== ''
const firstGiven = (...values: unknown[]) => String(values.find(isGiven) ?? '')

/**
 * The last usable mark decides: `findLast` passes over missing, negative and non-numeric ones, and
 * the leading 0 makes 'wes' the result when no other is left. With marks 0, 0, undefined, 1 the
 * kind is 'tra'; a last mark of 2 gives no kind.
 */
function kindOf({ is_medicinal, goods, is_chinese_medicine }: MedicineRecord): Kind | undefined {
  const marks = [0, is_medicinal, goods?.is_medicinal, is_chinese_medicine]
  const mark = Number(marks.findLast((value) => isGiven(value) && Number(value) >= 0))
  if (mark === 0) return 'wes'
  return mark === 1 ? 'tra' : undefined
}

/** The attributes of a medicine, from the first field that has any. A national code alone isn't enough. */
export const medicineAttributes = ({ attr, goods_attr, goods_attr_format }: MedicineRecord) =>
  [attr, goods_attr].find(
    (given) => given && Object.values({ ...given, attr_country_code: '' }).some(Boolean),
  ) ?? readAs(goods_attr_format, noAttributes)

function attributesOf(info: MedicineRecord): AttributeRow[] {
  const attr = medicineAttributes(info)
  const row = (name: AttributeName, kinds: Kind[], ...values: unknown[]): AttributeRow => ({
    name,
    label: name,
    kinds,
    value: firstGiven(...values),
  })
  return [
    row('规格', ['wes', 'tra'], attr.attr_specs),
    row('库存', ['wes', 'tra'], info.stock_name, info.stock, info.goods_stock),
    row('产地', ['tra'], attr.attr_place),
    row('单位', ['wes', 'tra'], info.unit),
    row('效期', ['wes'], attr.attr_validity.trim()),
    row('商品规格', ['tra'], attr.attr_goods_attr),
    row('生产日期', ['tra'], attr.attr_production_date),
    row('厂家', ['wes', 'tra'], attr.attr_factory),
  ]
}

function extraLine(info: MedicineRecord, name: ExtraName): AttributeLine {
  const line = (value: string, isRed = false): AttributeLine => ({ name, label: name, value, isRed })
  const { total_order_count: count, total_order_money: money } = info
  switch (name) {
    case '数量':
      return line(firstGiven(info.num))
    case 'ERPID':
      return line(firstGiven(info.goods_erp_spid))
    case '税率':
      return line(firstGiven(info.tax_rate))
    case '销售量':
      // A count of 0 gives an empty value, not '0'.
      return line(count ? String(count) : '', true)
    case '销售额':
      return line(money ? `￥${money.toFixed(2)}` : '', true)
  }
}

/** Puts the second of each pair beside the first. */
function join(rows: AttributeRow[], pairs: readonly Pair<AttributeName>[]) {
  // A joined row leaves the list, so a later pair can't find it as its `main` or `next`.
  for (const { main, next } of pairs) {
    const first = rows.find((row) => row.name === main)
    const second = rows.find((row) => row.name === next)
    if (!first || !second) continue
    first.partner = second
    rows = rows.filter((row) => row !== second)
  }
  return rows
}

function choose(rows: AttributeRow[], kind: Kind | undefined, { type, wesArr, traArr }: LineChoice) {
  // Without a kind no row passes, so 'default' then shows no attributes.
  if (type === 'default') return rows.filter(({ kinds }) => kind && kinds.includes(kind))
  const names = kind === 'wes' ? wesArr : kind === 'tra' ? traArr : undefined
  // Going through the names gives the caller's order; a name whose row was hidden or joined adds
  // nothing.
  return names?.length ? names.flatMap((name) => rows.filter((row) => row.name === name)) : rows
}

/** Puts the second of each pair right behind the first. */
function move(lines: AttributeLine[], pairs: readonly Pair<LineName>[]) {
  for (const { main, next } of pairs) {
    const moved = lines.find((line) => line.name === next)
    // Both lines must be there, or the order stays as it is; without this check a missing `main`
    // would make the moved line vanish.
    if (!moved || !lines.some((line) => line.name === main)) continue
    lines = lines.flatMap((line) => {
      if (line === moved) return []
      return line.name === main ? [line, moved] : [line]
    })
  }
  return lines
}

/** The lines that describe a medicine, in the order they are shown. */
export function attributeLines(info: MedicineRecord | undefined | null, choice: LineChoice): AttributeLine[] {
  if (!info) return []
  const { notShowArr = [], rowArr = [], notShowTitle = [], expandArr = [], expandEdit = [] } = choice
  const shown = attributesOf(info).filter(({ name }) => !notShowArr.includes(name))
  // Joining comes before choosing, so a partner doesn't get a line of its own even if `wesArr`
  // names it.
  const lines = choose(join(shown, rowArr), kindOf(info), choice)
    .filter(({ value }) => value !== '')
    .map((line) => ({ ...line, label: notShowTitle.includes(line.name) ? '' : line.label }))
  const extras = expandArr.map((name) => extraLine(info, name))
  if (choice.expandDirection === 'front') return move([...extras, ...lines], expandEdit)
  return move(choice.expandDirection === 'back' ? [...lines, ...extras] : lines, expandEdit)
}
