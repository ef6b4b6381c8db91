export {
  parseAddress,
  formatAddress,
  withParameters,
  type Address,
  type Parameters,
  type Query,
} from './address'
export {
  afterPause,
  back,
  holdBackKey,
  keptScreens,
  openScreens,
  push,
  relaunch,
  replace,
  startScreens,
  topScreen,
  type Screen,
  type ShareMessage,
} from './stack'
export * from './hooks'
