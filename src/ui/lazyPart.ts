import { defineAsyncComponent, type Component } from 'vue'
import { untilLoaded } from '@/platform/retries'

/** A component with code of its own, which shows once that has arrived. */
export const lazyPart = <View extends Component>(load: () => Promise<{ default: View }>): View =>
  defineAsyncComponent(() => untilLoaded(load))
