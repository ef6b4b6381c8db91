import { shallowReactive } from 'vue'

/** Width by height of pictures that had to be looked at, by their addresses. */
const ratios = shallowReactive(new Map<string, number>())

export const measuredRatio = (address: string) => ratios.get(address)

async function measure(address: string) {
  const picture = new Image()
  picture.src = address
  // One that can't be had stays unknown.
  await picture.decode().catch(() => undefined)
  return { address, ratio: picture.naturalWidth / picture.naturalHeight }
}

/** Looks at the pictures and then tells all their sizes at once, so that what depends on them moves only once. */
export async function measureRatios(addresses: string[]) {
  const measured = await Promise.all(addresses.filter((address) => !ratios.has(address)).map(measure))
  for (const { address, ratio } of measured) {
    if (ratio > 0) ratios.set(address, ratio)
  }
}
