import { h, type Component } from 'vue'
import { popupStack } from '@/ui/popups/openPopup'

/** A screen together with the popups that it opens, for `openScreen`. */
export const withPopups = (screen: Component): Component => ({
  render: () => [
    h(screen),
    popupStack.map(({ id, view, props, show, close }) =>
      h(view, { ...props, key: id, show, onClose: close }),
    ),
  ],
})
