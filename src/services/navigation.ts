import type { DiyLink } from '@/services/link'
import { makePhoneCall } from '@/platform/device'
import { showModal } from '@/platform/dialogs'
import { launchMiniProgram } from '@/platform/payment'
import {
  back,
  formatAddress,
  openScreens,
  parseAddress,
  push,
  relaunch,
  replace,
  topScreen,
  withParameters,
  type Parameters,
  type ScreenAddress,
} from '@/platform/screens'
import { config } from './config'
import { entryRoute, isRoute, tabRoutes } from './routeTable'
import { withoutSharer } from './scene'

const modes = ['tabbar', 'redirectTo', 'reLaunch'] as const
type RedirectMode = (typeof modes)[number]

/** A mode that came as a parameter. */
export const modeNamed = (name: string | undefined) => modes.find((known) => known === name)

/** Goes back to the newest open screen with this path and these parameters. Returns whether there is one. */
export function backTo({ path, query }: ScreenAddress) {
  const isIt = (screen: ScreenAddress) =>
    screen.path === path && Object.entries(query).every(([name, value]) => screen.query[name] === value)
  const steps = [...openScreens.value].reverse().findIndex(isIt)
  if (steps > 0) back(steps)
  return steps >= 0
}

/**
 * Opens a screen above the current one, in the place of one that is over ("redirectTo", see `leaveTo`), or in the place of all
 * ("reLaunch"). Tabs lose their parameters. If a tab is already open below, the app goes back to it. The bottom navigation
 * ("tabbar") leaves no screen below a tab. With `before`, the new screen finds what the one with that id has kept on the phone.
 */
export function redirectTo(address: string, parameters?: Parameters, mode?: RedirectMode, before?: string) {
  const given = withParameters(parseAddress(address), parameters)
  const tab = given.path === '/' ? entryRoute : tabRoutes.find((route) => `/${address}`.includes(route))
  const target = tab ? { path: tab, query: {} } : given
  if (mode === 'reLaunch' || (tab && mode === 'tabbar')) return relaunch(target, before)
  if ((tab || mode === 'redirectTo') && backTo(target)) return
  if (mode === 'redirectTo') replace(target, before)
  else push(target, before)
}

/**
 * Leaves a screen that is over or can't be used: goes back to the newest open screen with this address, or opens it in the place
 * of the current one. So the back key never leads back into the screen that is over.
 */
export const leaveTo = (address: string, parameters?: Parameters) =>
  redirectTo(address, parameters, 'redirectTo')

/**
 * Leaves a screen that is over for a list with something new in it, such as an order. If the list is already open below, the app
 * goes back to it and opens it afresh.
 */
export function leaveToNew(address: string) {
  const target = parseAddress(address)
  backTo({ path: target.path, query: {} })
  replace(target)
}

/**
 * Opens the login, which leads to `back` afterwards, or else to the customer centre. If `back` is the current screen, what it has
 * kept on the phone is there again after the login.
 */
export function toLogin(back?: string, mode?: RedirectMode) {
  const { id, window } = topScreen.value
  const isHere = back === formatAddress(topScreen.value) && !window.tab
  const parameters = back ? { back: encodeURIComponent(back) } : {}
  redirectTo('/otherpages/login/login/login', parameters, mode, isHere ? id : undefined)
}

/** Opens the current screen anew. Tabs stay as they are. */
export function refreshCurrentPage() {
  const { path, query, window } = topScreen.value
  if (!window.tab) replace({ path, query })
}

/** Goes back one screen. If there is none below, `address` opens in the place of the current one. */
export function goBack(address: string = entryRoute) {
  if (openScreens.value.length > 1) back()
  else leaveTo(address)
}

export const isWebAddress = (address: string | undefined): address is string =>
  /^https?:\/\//i.test(address?.trim() ?? '')

/**
 * The route in a full address of the app, such as its share button copies. Other addresses on the same host, such as those of
 * files, have none.
 */
export function routeBehind(address: string) {
  if (!isWebAddress(address) || !URL.canParse(address)) return undefined
  // Messaging apps and people may write "http" for "https".
  const { href } = new URL(address.trim().replace(/^https?:/i, location.protocol))
  const site = [config.h5Domain, location.origin].find((own) => href.startsWith(`${own}/`))
  const route = site && href.slice(site.length)
  const { path } = parseAddress(route ?? '')
  return path === '/' || isRoute(path) ? route : undefined
}

/** Mini programs need a native shell around the app. */
export async function openMiniProgram(id: string, path = '') {
  const { state } = await launchMiniProgram({ id, path, extraData: {} })
  if (state === 'failed')
    void showModal({ title: '提示', content: '请在手机客户端中打开该小程序', showCancel: false })
}

/**
 * Follows a link set by the shop's staff. Some of its fields may be numbers. The staff may have copied a link that somebody had
 * shared. That person has invited none of the app's users, and is removed from the link.
 */
export function diyRedirectTo(link?: DiyLink | null, mode?: RedirectMode) {
  const given = String(link?.wap_url ?? '').trim()
  const address = routeBehind(given) ?? given
  if (isWebAddress(address)) redirectTo('/otherpages/web/web', { src: address })
  else if (link?.appid) openMiniProgram(link.appid, link.page)
  else if (link?.mobile) makePhoneCall(String(link.mobile))
  else if (address) {
    const { path, query } = parseAddress(address)
    redirectTo(path, withoutSharer(query), mode)
  }
}

/** Some parameters are encoded twice. */
export function decoded(text = '') {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/**
 * The address, if it is a route of the app without a web address in its parameters. It may come from a stranger's link, and a
 * user who has just logged in would take the stranger's page for the shop's.
 */
export function ownRoute(address = '') {
  const { path, query } = parseAddress(address)
  const leadsOut = Object.values(query).some((value) => isWebAddress(decoded(value)))
  return isRoute(path) && !leadsOut ? address : undefined
}

/** Decodes the parameter `back`, which is encoded twice. */
export const returnRoute = (encoded: string | undefined) => ownRoute(decoded(encoded))
