import { drawPackage } from './packages.ts'
import { pick, place, text, toneOf, tones, type Drawing, type Tone } from './svg.ts'

const grounds: [Tone, ...Tone[]] = [
  tones.blue,
  tones.teal,
  tones.orange,
  tones.red,
  tones.violet,
  tones.green,
]

/** Invented goods for the packages on an advert. */
const goods = [
  { words: /冬|感冒|呼吸|流感|咳/, names: ['复方感冒灵颗粒', '止咳糖浆', '布洛芬胶囊'] },
  { words: /胃|肠|消化/, names: ['健胃消食片', '铝碳酸镁片', '蒙脱石散'] },
  { words: /饮片|中药|参|滋补|养生/, names: ['黄芪饮片', '枸杞子', '六味地黄丸'] },
  { words: /器械|血压|血糖|监测/, names: ['电子血压计', '血糖仪', '医用口罩'] },
  { words: /维|营养|保健|钙/, names: ['维生素C片', '碳酸钙D3颗粒', '蛋白粉'] },
  { words: /皮肤|外用|夏/, names: ['炉甘石洗液', '莫匹罗星软膏', '藿香正气水'] },
]
const others = ['阿莫西林胶囊', '板蓝根颗粒', '氨溴索口服液']

/**
 * Where packages are drawn in a tall picture: one in front, the others behind it. The numbers are shares of the
 * picture's width, of its height, and of the full size.
 */
const group = [
  { middle: 0.5, ground: 0.95, size: 1 },
  { middle: 0.25, ground: 0.76, size: 0.84 },
  { middle: 0.75, ground: 0.76, size: 0.84 },
]

/** A headline and a line below it, with as many packages as fit: beside the text, or below it in a tall picture. */
export function drawAdvert(fileName: string, width = 710, height = 300): Drawing {
  const [headline = '', line = ''] = fileName.split('_')
  const tone = pick(grounds, headline)
  const names = goods.find(({ words }) => words.test(fileName))?.names ?? others
  const wide = width / height > 1.5
  const side = wide ? height * 0.86 : Math.min(width * 0.82, height * 0.6)
  const count = !wide || width / height > 3 ? 3 : width / height > 2 ? 2 : 1
  const packages = names.slice(0, count).map((name, index) => {
    const drawing = drawPackage(
      { name, specification: '', maker: '' },
      toneOf(name) === tone ? tones.gold : undefined,
    )
    const spot = wide ? undefined : group[index]
    if (spot) {
      const scale = (side / 400) * spot.size
      return place(drawing, width * spot.middle - 200 * scale, height * spot.ground - 346 * scale, scale)
    }
    const scale = (side / 400) * (index === 0 ? 1 : 0.72)
    return place(drawing, width - side * (1 + index * 0.56), height * 0.96 - 346 * scale, scale)
  })
  const start = width * 0.055
  const room = wide ? width - side * (0.92 + (count - 1) * 0.56) - start : width - 2 * start
  const size = wide ? Math.min(height * 0.17, 60) : width * 0.125
  const top = wide ? height * 0.47 : height * 0.16
  return {
    width,
    height,
    body: `<rect width="${width}" height="${height}" fill="${tone.main}"/>
      <circle cx="${width * 0.86}" cy="${height * 0.4}" r="${height * 0.72}" fill="#fff" opacity=".14"/>
      <circle cx="${width * 0.06}" cy="${height * 1.04}" r="${height * 0.4}" fill="${tone.deep}" opacity=".35"/>
      ${packages.reverse().join('')}
      ${text(headline, { x: start, y: top, size, room, weight: 700, anchor: 'start' })}
      ${text(line, { x: start, y: top + size, size: size * 0.52, room, anchor: 'start' })}`,
  }
}
