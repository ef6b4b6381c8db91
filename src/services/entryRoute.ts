/** In a file of its own, because the app's first file needs it without the table of routes. */
export const entryRoute = '/pages/index/index/index'
