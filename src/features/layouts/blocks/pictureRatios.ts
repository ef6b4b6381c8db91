import { shallowReactive } from 'vue'
import { loadPicture } from '@/ui/pictures/loadPicture'

/** The width divided by the height of each picture, by its address. Only for pictures without a size in their layout. */
const ratios = shallowReactive(new Map<string, number>())

export const measuredRatio = (address: string) => ratios.get(address)

/** Measures pictures and publishes all results at once, so that the page moves only once. */
export async function measureRatios(addresses: string[]) {
  const unknown = addresses.filter((address) => !ratios.has(address))
  const pictures = await Promise.all(unknown.map(loadPicture))
  for (const [index, picture] of pictures.entries()) {
    const address = unknown[index]
    if (address && picture?.naturalHeight) ratios.set(address, picture.naturalWidth / picture.naturalHeight)
  }
}
