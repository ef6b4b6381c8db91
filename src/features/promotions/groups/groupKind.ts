import type { Parameters } from '@/platform/screens'
import type { Route } from '@/services/routeTable'
import type { FollowedGroup, GroupOrder, groupEndpoints } from './contract'

/** A picture after the faces of a group. */
export interface Place {
  picture: string
  name: string
}
export const openPlace: Place = { picture: 'spelling_who.png', name: '空位' }
export const morePlaces: Place = { picture: 'spelling_who_omit.png', name: '更多成员' }

/** What differs between the screens of those who are in a group purchase and in a group rebate, and of their friends. */
export interface GroupKind {
  endpoints: ReturnType<typeof groupEndpoints>
  /** The add-on that the customer's orders need, and what he is told when it is off. */
  addon: readonly [name: string, refusal: string]
  /** What its id is called in addresses. */
  idName: 'pintuan_id' | 'pinfan_id'
  listRoute: Route
  detailRoute: Route
  /** The customer's orders, the screen from which he invites friends, and the one to which they come. */
  ordersRoute: Route
  shareRoute: Route
  landingRoute: Route

  noOrders: string
  /** What a customer can look at who didn't get the goods. */
  consolation?: (order: GroupOrder) => { text: string; address: string; parameters: Parameters } | undefined

  /** How many faces he sees when he invites friends, and what follows them. */
  sharedFaces: (group: FollowedGroup) => { members: FollowedGroup['member_list']; places: Place[] }
  /** Told to him when the group is full. */
  full: string
  /** The picture of the rules. */
  rules: string

  /** What follows the faces that his friends see. */
  places: (group: FollowedGroup) => Place[]
  /** Friends get to the goods by a tap on it. */
  opensGoods?: boolean
}

type Size = Pick<FollowedGroup, 'pintuan_num' | 'pintuan_count'>

/** How many can still join. */
export const placesIn = ({ pintuan_num, pintuan_count }: Size) => Math.max(pintuan_num - pintuan_count, 0)

const shownPlaces = 4

/** A picture for each of them. Of many the last one stands for the rest. */
export function openPlaces(group: Size): Place[] {
  const places: Place[] = Array.from({ length: Math.min(placesIn(group), shownPlaces) }, () => openPlace)
  return placesIn(group) > shownPlaces ? [...places.slice(1), morePlaces] : places
}
