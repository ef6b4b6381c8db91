import { computed, watchEffect } from 'vue'
import { onShow, useScreen } from '@/platform/screens'
import { addonGate } from '@/services/addonGate'
import { appState } from '@/services/appState'
import { useFenxiaoWords } from './fenxiaoWords'

type Words = ReturnType<typeof useFenxiaoWords>

/**
 * What the screens of the referral programme have in common: a title in the operator's words, and that they only open
 * while the programme is on. What may only be requested then belongs in a component with `v-if="isOpen"`.
 */
export function useFenxiaoScreen(title?: (words: Words) => string) {
  const screen = useScreen()
  const words = useFenxiaoWords()
  if (title) {
    watchEffect(() => {
      screen.title = title(words)
    })
  }

  onShow(() => void addonGate('fenxiao', '商家未开启分销'))
  return { words, isOpen: computed(() => appState.isOn('fenxiao')) }
}
