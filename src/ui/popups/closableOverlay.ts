/** For a popup's `overlay-props`: Vant makes the overlay behind the popup a button without a name. */
export const closableOverlay = { lockScroll: true, 'aria-label': '收起' }
