export {
  parseAddress,
  formatAddress,
  withParameters,
  type ScreenAddress,
  type Parameters,
  type Query,
} from './address'
export {
  back,
  comingScreen,
  handleBack,
  holdBackKey,
  isOnTop,
  keptScreens,
  lead,
  openScreens,
  push,
  relaunch,
  replace,
  startScreens,
  topScreen,
  wasLeft,
  type Routes,
  type Screen,
  type ScreenWindow,
  type ShareMessage,
} from './stack'
export { leaveFor, reloadApp } from './history'
export * from './hooks'
