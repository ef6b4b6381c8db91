import { shallowReactive } from 'vue'

/** Width divided by height by address, for pictures whose layout has no size. */
const ratios = shallowReactive(new Map<string, number>())

export const measuredRatio = (address: string) => ratios.get(address)

async function measure(address: string) {
  const picture = new Image()
  picture.src = address
  // A missing picture stays unknown.
  await picture.decode().catch(() => undefined)
  return { address, ratio: picture.naturalWidth / picture.naturalHeight }
}

/** Measures pictures and publishes all results at once, so that the page moves only once. */
export async function measureRatios(addresses: string[]) {
  const measured = await Promise.all(addresses.filter((address) => !ratios.has(address)).map(measure))
  for (const { address, ratio } of measured) {
    if (ratio > 0) ratios.set(address, ratio)
  }
}
