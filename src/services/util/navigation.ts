import type { DiyLink } from '@/contract/diyview'
import { makePhoneCall, openMiniProgram } from '@/platform/device'
import {
  back,
  openScreens,
  parseAddress,
  push,
  relaunch,
  replace,
  topScreen,
  withParameters,
  type Parameters,
} from '@/platform/screens'
import { entryRoute, isRoute, tabRoutes } from '../routeTable'

export type RedirectMode = 'tabbar' | 'redirectTo' | 'reLaunch'

/**
 * Opens a screen: above the current one, or in the place of it ("redirectTo") or of all ("reLaunch"). The parameters
 * reach it as exactly the texts given. An address that holds a tab's route always switches to that tab, without any.
 */
export function redirectTo(address: string, parameters?: Parameters, mode?: RedirectMode) {
  const tab = tabRoutes.find((route) => `/${address}`.includes(route))
  if (tab) return relaunch({ path: tab, query: {} })
  const target = withParameters(parseAddress(address), parameters)
  if (mode === 'redirectTo') replace(target)
  else if (mode === 'reLaunch') relaunch(target)
  else push(target)
}

/** Opens the current screen anew. */
export const refreshCurrentPage = () => redirectTo(topScreen.value.path, topScreen.value.query, 'redirectTo')

/** Goes back one screen, or to the address when there is none behind this one. */
export function goBack(address: string = entryRoute) {
  if (openScreens.value.length > 1) back()
  else redirectTo(address)
}

export const isWebAddress = (address: string | undefined): address is string =>
  /^https?:\/\//i.test(address?.trim() ?? '')

/** Follows a link that the shop's staff have set; the shop writes some of its fields as numbers. */
export function diyRedirectTo(link?: DiyLink | null) {
  const address = String(link?.wap_url ?? '').trim()
  if (isWebAddress(address)) redirectTo('/otherpages/web/web', { src: address })
  else if (link?.appid) openMiniProgram(link.appid, link.page)
  else if (link?.mobile) makePhoneCall(String(link.mobile))
  else if (address) redirectTo(address)
}

/** A route handed over in an address or a stored value, when it is one of ours. */
export const ownRoute = (address: string | undefined) =>
  address && isRoute(parseAddress(address).path) ? address : undefined

/** The screen to return to, from the parameter `back`, which carries an encoding of its own. */
export function returnRoute(encoded: string | undefined) {
  try {
    return ownRoute(decodeURIComponent(encoded ?? ''))
  } catch {
    return ownRoute(encoded)
  }
}

export function setTitle(title: string) {
  topScreen.value.title = title
}
