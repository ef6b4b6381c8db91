import { readAs, readJson } from '@/platform/json'
import { img } from '@/services/pictures'
import { diyInfo, urgentBlocks } from './contract'

const advert = { controller: '', list: [{ imageUrl: '' }] }

/** Loads the picture of the first advert in the shop's answer, so that it is there when the blocks are drawn. */
export function fetchAdvert(answer: string | undefined) {
  const { data } = readAs(readJson(answer), { data: diyInfo.data })
  const blocks = readAs(data?.value?.value.slice(0, urgentBlocks), [advert])
  const [first] = blocks.find(({ controller }) => controller === 'ImageAds')?.list ?? []
  if (first?.imageUrl) new Image().src = img(first.imageUrl)
}
