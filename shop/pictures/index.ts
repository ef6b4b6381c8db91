import { drawAdvert } from './adverts.ts'
import { drawAppPicture } from './appPictures.ts'
import { drawInvoice, drawLicence, drawQrCode } from './documents.ts'
import { drawPacketPoster } from './games.ts'
import { drawGoods } from './packages.ts'
import { drawPoster } from './rewards.ts'
import { drawEntry, drawHead, drawStore, drawTitle, goodsWithoutPicture, logo } from './siteIcons.ts'
import { toSvg, type Drawing } from './svg.ts'

interface PicturePath {
  /** Without folder, size and extension. */
  name: string
  /** All that follows the first folder. A web address has slashes of its own. */
  rest: string
  /** A folder like `345x200` says how large the picture is. */
  width?: number
  height?: number
}

/**
 * What is drawn in which folder below `upload/`. A file's name says what the picture shows:
 *
 *     app/…                                the app's own pictures
 *     advert/秋冬常备药_满300减30.jpg       headline and the line below it; advert/345x200/… in another shape
 *     entry/中成药.png                      an entry of a graphic navigation
 *     title/限时秒杀.png                    the title of a part of a page
 *     goods/阿莫西林胶囊_0.25g×24粒_维康制药.jpg   a package; …-2.jpg and so on are further pictures of it
 *     licence/营业执照.jpg                  a scanned licence
 *     invoice/康宁大药房_26000012_¥128.00.png     an invoice
 *     qrcode/<text, encoded as a part of an address>.png
 *     poster/<inviter, slash and link, encoded likewise>.png
 *     packet/<inviter, _, a line, slash and link, encoded likewise>.png
 *     head/周康宁.png, store/康宁大药房.png, site/logo.png, default/(goods|head|store).png
 */
const folders: Record<string, (path: PicturePath) => Drawing> = {
  advert: ({ name, width, height }) => drawAdvert(name, width, height),
  entry: ({ name }) => drawEntry(name),
  title: ({ name }) => drawTitle(name),
  goods: ({ name }) => drawGoods(name),
  licence: ({ name }) => drawLicence(name),
  invoice: ({ name }) => drawInvoice(name),
  qrcode: ({ rest }) => drawQrCode(rest),
  poster: ({ rest }) => drawPoster(rest),
  packet: ({ rest }) => drawPacketPoster(rest),
  head: ({ name }) => drawHead(name),
  store: ({ name }) => drawStore(name),
  site: () => logo,
  default: ({ name }) =>
    name === 'head' ? drawHead('') : name === 'store' ? drawStore('') : goodsWithoutPicture,
}

const sizes: Record<string, number> = { BIG: 2, MID: 1, SMALL: 0.5 }

/** The SVG file for a path below `upload/`. */
export function drawPicture(path: string): string {
  const [, address = '', size = ''] = /^(.*?)(?:_(BIG|MID|SMALL))?(?:\.\w+)?$/s.exec(path) ?? []
  const [, folder = '', ...parts] = address.split('/').filter(Boolean)
  if (folder === 'app') return toSvg(drawAppPicture(parts.join('/')))
  const [, width, height] = parts.map((part) => /^(\d{2,4})x(\d{2,4})$/.exec(part)).find(Boolean) ?? []
  const drawing = folders[folder]?.({
    name: parts.at(-1) ?? '',
    rest: address.replace(/^\/?\w+\/\w+\//, ''),
    width: width ? Number(width) : undefined,
    height: height ? Number(height) : undefined,
  })
  return toSvg(drawing ?? goodsWithoutPicture, sizes[size] ?? 2)
}
