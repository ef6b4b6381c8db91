/** The oldest browsers that the app runs on. */
export const oldest = { chrome: 87, safari: 14 }
