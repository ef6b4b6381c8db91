import { wait } from './wait'

/** Reads codes with the camera, where the browser can. */

interface Detector {
  detect: (picture: HTMLVideoElement) => Promise<{ rawValue: string }[]>
}
declare global {
  interface Window {
    BarcodeDetector?: { new (): Detector; getSupportedFormats?: () => Promise<string[]> }
  }
}

/** Many browsers have the class without the service behind it. Pages without a secure connection have no camera. */
export async function canScan(): Promise<boolean> {
  const formats = await window.BarcodeDetector?.getSupportedFormats?.().catch(() => undefined)
  return Boolean(formats?.includes('qr_code')) && 'mediaDevices' in navigator
}

/** Shows the camera in `video` until there is a code in front of it, or the scan is stopped. Rejects without a camera. */
export async function scan(video: HTMLVideoElement, signal: AbortSignal): Promise<string | undefined> {
  if (!window.BarcodeDetector) throw new Error('This browser reads no codes')
  const camera = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })
  try {
    const detector = new window.BarcodeDetector()
    video.srcObject = camera
    await video.play()
    while (!signal.aborted) {
      const [code] = await detector.detect(video)
      if (code) return code.rawValue
      await wait(200)
    }
    return undefined
  } finally {
    camera.getTracks().forEach((track) => track.stop())
  }
}
