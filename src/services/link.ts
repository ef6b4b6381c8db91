/** A link set by the shop's staff, in a layout, menu or advert. */
export type DiyLink = Partial<typeof noLink>
export const noLink = {
  name: '',
  /** A route or a web address. */
  wap_url: '',
  /** Another vendor's mini program, and a page in it. */
  appid: '',
  page: '',
  mobile: '',
}
