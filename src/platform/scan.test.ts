/*
 * Plays one whole scan with a made-up detector and camera, and checks the code, the camera asked
 * for and that it is switched off.
 */
import { expect, test, vi } from 'vitest'
import { supply } from '@tests/supply'
import { scan } from './scan'

test('a code is read with the camera at the phone’s back, which is off afterwards', async () => {
  // The first look finds nothing, so `scan` has to pause and look again.
  const codes = [[], [{ rawValue: '8017' }]]
  vi.stubGlobal(
    'BarcodeDetector',
    class {
      detect = () => Promise.resolve(codes.shift())
    },
  )
  /** Which cameras have been on. A phone chooses the front one unless it is asked for the other. */
  const used: string[] = []
  const stop = vi.fn()
  supply(navigator, {
    mediaDevices: {
      getUserMedia({ video }: { video: true | MediaTrackConstraints }) {
        used.push(video !== true && video.facingMode === 'environment' ? 'back' : 'front')
        return Promise.resolve({ getTracks: () => [{ stop }] })
      },
    },
  })
  const video = document.createElement('video')
  video.play = () => Promise.resolve()
  expect(await scan(video, new AbortController().signal)).toBe('8017')
  expect(used).toEqual(['back'])
  // The track is stopped although `scan` returns from the middle of its loop.
  expect(stop).toHaveBeenCalledOnce()
})
