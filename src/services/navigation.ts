import type { DiyLink } from '@/services/link'
import { makePhoneCall } from '@/platform/device'
import { showModal } from '@/platform/dialogs'
import { launchMiniProgram } from '@/platform/payment'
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
import { entryRoute, isRoute, tabRoutes } from './routeTable'

export type RedirectMode = 'tabbar' | 'redirectTo' | 'reLaunch'

/**
 * Opens a screen above the current one, in its place ("redirectTo") or in the place of all ("reLaunch"). Addresses of
 * tabs always switch to the tab and lose their parameters.
 */
export function redirectTo(address: string, parameters?: Parameters, mode?: RedirectMode) {
  const target = withParameters(parseAddress(address), parameters)
  const tab = target.path === '/' ? entryRoute : tabRoutes.find((route) => `/${address}`.includes(route))
  if (tab) return relaunch({ path: tab, query: {} })
  if (mode === 'redirectTo') replace(target)
  else if (mode === 'reLaunch') relaunch(target)
  else push(target)
}

/** Opens the login, which leads to `back` afterwards; to the customer centre unless given. */
export const toLogin = (back?: string, mode?: RedirectMode) =>
  redirectTo('/otherpages/login/login/login', back ? { back: encodeURIComponent(back) } : {}, mode)

export const refreshCurrentPage = () => redirectTo(topScreen.value.path, topScreen.value.query, 'redirectTo')

/** Goes back one screen, or to `address` from the first one. */
export function goBack(address: string = entryRoute) {
  if (openScreens.value.length > 1) back()
  else redirectTo(address)
}

/** Goes back to the newest open screen with this route, or opens it in the place of the current one. */
export function returnTo(route: string) {
  const { path } = parseAddress(route)
  const steps = [...openScreens.value].reverse().findIndex((screen) => screen.path === path)
  if (steps < 0) redirectTo(route, {}, 'redirectTo')
  else back(steps)
}

export const isWebAddress = (address: string | undefined): address is string =>
  /^https?:\/\//i.test(address?.trim() ?? '')

/** Mini programs need a native shell around the app. */
export async function openMiniProgram(id: string, path = '') {
  const { state } = await launchMiniProgram({ id, path, extraData: {} })
  if (state === 'failed')
    void showModal({ title: '提示', content: '请在手机客户端中打开该小程序', showCancel: false })
}

/** Follows a link set by the shop's staff. Some of its fields may be numbers. */
export function diyRedirectTo(link?: DiyLink | null) {
  const address = String(link?.wap_url ?? '').trim()
  if (isWebAddress(address)) redirectTo('/otherpages/web/web', { src: address })
  else if (link?.appid) openMiniProgram(link.appid, link.page)
  else if (link?.mobile) makePhoneCall(String(link.mobile))
  else if (address) redirectTo(address)
}

/** The address, if it is a route of the app. */
export const ownRoute = (address: string | undefined) =>
  address && isRoute(parseAddress(address).path) ? address : undefined

/** Decodes the parameter `back`, which is encoded twice. */
export function returnRoute(encoded: string | undefined) {
  try {
    return ownRoute(decodeURIComponent(encoded ?? ''))
  } catch {
    return ownRoute(encoded)
  }
}
