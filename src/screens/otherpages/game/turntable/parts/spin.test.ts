/*
 * Plays the light through to its end without timers by adding up the `stay` of each step, which
 * makes the rests exact numbers.
 */
import { expect, test } from 'vitest'
import { firstLight, nextLight, type Light } from './spin'

/** Runs the light until it stops. The shop answers after `answer` milliseconds. */
function spin(target: number, answer = 0) {
  let light: Light = firstLight
  let time = light.stay
  for (;;) {
    const next = nextLight(light, time >= answer ? target : undefined)
    if (!next) return { slot: light.slot, time }
    light = next
    time += light.stay
  }
}

// Rounds 1 to 4 take 2350 ms, round 5 takes 2150 and slot 0 of round 6 stays 500, together 5000.
// Slot 3 adds 550, 600 and 650, which makes 6800.
test.each([
  [0, 5000],
  [3, 6800],
  [7, 9700],
])('the light rests on slot %i after %i ms', (slot, time) => {
  expect(spin(slot)).toEqual({ slot, time })
  // An answer after 2000 ms changes nothing, since the target is first needed at the end of round
  // 4, at 2350 ms.
  expect(spin(slot, 2000)).toEqual({ slot, time })
})

test('the light runs on until the shop has answered', () => {
  // Round 4 repeats at 400 ms a time until 20350 ms; the slow steps to slot 2 then take another
  // 3800.
  const { slot, time } = spin(2, 20_000)
  expect(slot).toBe(2)
  expect(time).toBeGreaterThan(22_000)
})
