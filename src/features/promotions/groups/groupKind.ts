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

/** What differs between group purchases and group rebates on the screens of their members and of invited friends. */
export interface GroupKind {
  endpoints: ReturnType<typeof groupEndpoints>
  /** The add-on that the customer's orders need, and what the user reads when it is off. */
  addon: readonly [name: string, refusal: string]
  /** The name of the promotion's id in addresses. */
  idName: 'pintuan_id' | 'pinfan_id'
  listRoute: Route
  detailRoute: Route
  /** The screens with the customer's orders, for inviting friends, and for the friends who follow the invitation. */
  ordersRoute: Route
  shareRoute: Route
  landingRoute: Route

  noOrders: string
  /** What a customer who didn't get the goods can look at instead. */
  consolation?: (order: GroupOrder) => { text: string; address: string; parameters: Parameters } | undefined

  /** The faces on the screen for inviting friends, and the pictures after them. */
  sharedFaces: (group: FollowedGroup) => { members: FollowedGroup['member_list']; places: Place[] }
  /** What that screen says when the group is full. */
  full: string
  /** The picture of the rules. */
  rules: string

  /** The pictures after the faces on the screen for invited friends. */
  places: (group: FollowedGroup) => Place[]
  /** A tap on the goods on that screen opens the goods' own screen. */
  opensGoods?: boolean
}

type Size = Pick<FollowedGroup, 'pintuan_num' | 'pintuan_count'>

/** How many can still join. */
export const placesIn = ({ pintuan_num, pintuan_count }: Size) => Math.max(pintuan_num - pintuan_count, 0)

const shownPlaces = 4

/** A picture for each open place. If there are many, the last picture stands for the rest. */
export function openPlaces(group: Size): Place[] {
  const places: Place[] = Array.from({ length: Math.min(placesIn(group), shownPlaces) }, () => openPlace)
  return placesIn(group) > shownPlaces ? [...places.slice(1), morePlaces] : places
}
