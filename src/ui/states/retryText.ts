/** The text of a button that loads again what has failed. */
export const retryText = (failure = '') => `${failure.replace('，请稍后重试', '') || '加载失败'}，点击重试`
