import { defineAsyncComponent, type Component } from 'vue'
import { untilLoaded } from '@/platform/retries'

/** A component whose code is loaded separately. It shows once the code has arrived. */
export const lazyPart = <View extends Component>(load: () => Promise<{ default: View }>): View =>
  defineAsyncComponent(() => untilLoaded(load))
