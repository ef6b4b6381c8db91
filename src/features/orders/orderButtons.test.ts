/*
 * Runs the same checks on the two rows of buttons, in the list and in the details, so that they
 * can't drift apart.
 */
import { type Component } from 'vue'
import { expect, test } from 'vitest'
import { mount } from '@tests/mount'
import DetailButtons from './detail/detail-buttons.vue'
import CardButtons from './list/card-buttons.vue'

const buttons = [
  { action: 'orderClose', title: '关闭订单' },
  { action: 'orderPay', title: '支付' },
  { action: 'trace', title: '查看物流', disabled: true },
]

test.each<[string, Component]>([
  ['a list', CardButtons],
  ['the details', DetailButtons],
])(
  'in %s, the main action stands out, and nothing else can be done until the last action is over',
  (_, row) => {
    const run: string[] = []
    // Mounts the row afresh for each state, while `run` collects the actions of both.
    const shownWhile = (busy: boolean) => {
      const page = mount(row, { buttons, busy, onRun: (action: string) => run.push(action) })
      return [...page.querySelectorAll('button')]
    }
    const isDisabled = ({ disabled }: HTMLButtonElement) => disabled
    const shown = shownWhile(false)
    // The third button is disabled by its own field, even when nothing is busy.
    expect(shown.map(isDisabled)).toEqual([false, false, true])
    expect(shown.map(({ classList }) => classList.contains('button--primary'))).toEqual([false, true, false])
    // The click has to report the name of the action, not its title.
    shown[1]?.click()
    expect(run).toEqual(['orderPay'])
    expect(shownWhile(true).every(isDisabled)).toBe(true)
  },
)
