import { config } from '@/services/config'

const files = {
  微笑: 'smile',
  大笑: 'laugh',
  眨眼: 'wink',
  喜欢: 'love',
  害羞: 'shy',
  得意: 'cool',
  惊讶: 'surprise',
  无语: 'speechless',
  睡觉: 'sleep',
  难过: 'sad',
  流泪: 'cry',
  生气: 'angry',
  点赞: 'thumb',
  好的: 'ok',
  爱心: 'heart',
  鲜花: 'flower',
}

/**
 * The pictures' addresses, by the tokens that the service writes for them, such as "[emjoy_微笑]". The pictures come with the
 * app, in `public`, and have to stay there: the messages of customers, which the shop keeps, contain these addresses.
 */
export const emjoyList: Partial<Record<string, string>> = Object.fromEntries(
  Object.entries(files).map(([name, file]) => [`[emjoy_${name}]`, `${config.h5Domain}/emoji/${file}.svg`]),
)

const inLine = 'display: inline-block; width: 18px !important; height: 18px !important; padding: 0 1px'

/** A message's HTML with pictures for its tokens. Unknown ones stay. */
export const withEmoji = (text: string): string =>
  text.replace(/\[emjoy_[^[\]]*\]/g, (token) => {
    const address = emjoyList[token]
    return address ? `<img src="${address}" alt="${token.slice(7, -1)}" style="${inLine}">` : token
  })
