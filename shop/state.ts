/*
 * Builds the one object that holds everything the shop remembers, and derives its type. Most parts
 * come from a `create…` function of their own subject; a few are plain lists that start empty, and
 * some are copies of constants. Parts that depend on each other are created first and handed over,
 * so that they work on the same accounts, payments and wallets. Functions such as
 * `createVisitHistory` and `createTaskHistory` take the finished state and fill it afterwards.
 */
import { usualWords } from '../src/features/distribution/contract.ts'
import { createAccounts } from './account/accounts.ts'
import { clients } from './account/clients.ts'
import { createReferrals } from './account/reward/referrals.ts'
import type { Message } from './account/smsCodes.ts'
import { createAddresses } from './address/addresses.ts'
import { createCarts } from './cart/carts.ts'
import { localHours } from './checkout/delivery.ts'
import { createCoupons } from './coupons/coupons.ts'
import { createDistribution } from './distribution/distributors.ts'
import { createFollows } from './distribution/follows.ts'
import type { Faults } from './faults.ts'
import { createBlindBoxes } from './games/blindBoxes.ts'
import { createBoxSales } from './games/cabinets.ts'
import { createDraws } from './games/draws.ts'
import { createPacketGroups } from './games/packets.ts'
import { goodsFiles } from './goods/files.ts'
import { createRemembered } from './goods/remembered.ts'
import { createReviews } from './goods/reviews.ts'
import { createStock } from './goods/stock.ts'
import { createLayouts } from './layouts/layouts.ts'
import { firstSaleFiles } from './member/files.ts'
import { createGifts } from './member/gifts.ts'
import { createCards } from './member/levels/cards.ts'
import { createSignIns } from './member/signIns.ts'
import { createLikes } from './notes/likes.ts'
import { createOrders } from './orders/orders.ts'
import { createPayments } from './payment/payments.ts'
import { createBargains } from './promotions/bargain/launches.ts'
import { createGroups } from './promotions/groups/groups.ts'
import { createExchanges } from './promotions/point/exchanges.ts'
import type { PresaleOrder } from './promotions/presale/orders.ts'
import { promotions } from './promotions/routes.ts'
import { templateFiles } from './qualifications/files.ts'
import { createQualifications } from './qualifications/qualifications.ts'
import { appVersion } from './site/appVersion.ts'
import { siteFiles } from './site/files.ts'
import { addonsWith } from './site/seed.ts'
import type { Payout } from './staff/payouts.ts'
import { createPool } from './staff/pool/pool.ts'
import { createStaff } from './staff/staff.ts'
import type { Stockout } from './staff/stockoutRoutes.ts'
import type { Task } from './staff/tasks.ts'
import { createVisits } from './staff/visits.ts'
import { createChats } from './support/chats.ts'
import type { Uploads } from './uploads/uploads.ts'
import { createBankAccounts } from './wallet/bankAccounts.ts'
import type { Recharge } from './wallet/recharges.ts'
import { createWallets } from './wallet/wallets.ts'
import { createWithdrawals } from './wallet/withdrawals.ts'
import { createZones } from './zones/zones.ts'

/**
 * The shop's memory, fresh at every start. Each subject keeps its own part under one name. Other subjects need the
 * accounts, so these are created first. `onMessage` is called with every SMS.
 */
export function createState(onMessage?: (message: Message) => void) {
  const accounts = createAccounts(onMessage)
  // The same `members` go to each subject that needs them and also reach the state through the
  // spread of `accounts` at its end. A second call of `createAccounts` would give those subjects
  // other members than `shop.members`.
  const { members } = accounts
  // Kept in a variable because exchanges get it too. Both the state and the exchanges must refer
  // to the same payments.
  const payments = createPayments()
  // Withdrawals are created with these wallets, so they have to exist before the returned object
  // is put together.
  const wallets = createWallets(members)
  const faults: Faults = new Map()
  // Merges the files of four subjects into one map by their keys. If two subjects used the same
  // key, the later one would win. The chat looks up pictures here and refuses those that aren't in
  // the map.
  const uploads: Uploads = new Map(
    Object.entries({ ...siteFiles, ...goodsFiles, ...firstSaleFiles, ...templateFiles }),
  )
  // `appVersion`, `fenxiaoWords` and `localHours` are copied, so setting one of their fields
  // leaves the imported constants as they are for the next state. The copies are shallow: objects
  // nested inside them would still be shared. The empty lists are cast because their element type
  // can't be inferred from `[]`. As `accounts` is spread last, its keys would replace equal ones
  // above.
  return {
    faults,
    /** Whether answers leave out what the real shop isn't sure to send. */
    isOnlySure: false,
    uploads,
    addons: addonsWith(Object.keys(promotions)),
    addresses: createAddresses(clients),
    appVersion: { ...appVersion },
    bargains: createBargains(members),
    blindBoxes: createBlindBoxes(members),
    boxSales: createBoxSales(),
    bankAccounts: createBankAccounts(),
    cards: createCards(),
    carts: createCarts(),
    chats: createChats(),
    coupons: createCoupons(),
    distribution: createDistribution(members),
    draws: createDraws(),
    follows: createFollows(),
    exchanges: createExchanges(payments, members),
    fenxiaoWords: { ...usualWords },
    gifts: createGifts(),
    groups: createGroups(members),
    layouts: createLayouts(),
    likes: createLikes(),
    localHours: { ...localHours },
    orders: createOrders(),
    packetGroups: createPacketGroups(),
    payments,
    payouts: [] as Payout[],
    pool: createPool(members),
    presales: [] as PresaleOrder[],
    qualifications: createQualifications(members),
    recharges: [] as Recharge[],
    referrals: createReferrals(),
    remembered: createRemembered(),
    reviews: createReviews(),
    signIns: createSignIns(),
    staff: createStaff(members),
    stock: createStock(),
    stockouts: [] as Stockout[],
    tasks: [] as Task[],
    visits: createVisits(),
    wallets,
    withdrawals: createWithdrawals(wallets),
    zones: createZones(),
    ...accounts,
  }
}

/**
 * Follows from what `createState` returns, so a new part is typed without a second declaration.
 * Subjects that this module imports can use it in turn with `import type`, which leaves no import
 * at run time and so causes no cycle there.
 */
export type ShopState = ReturnType<typeof createState>
