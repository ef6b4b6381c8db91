import DOMPurify from 'dompurify'
import { config } from '@/services/config'

/** What the shop's editor produces. Other tags are removed, but their text stays. */
const tags =
  'a abbr b big blockquote br caption center code col colgroup dd del div dl dt em figcaption figure font h1 h2 h3 ' +
  'h4 h5 h6 hr i img ins li mark ol p pre q s section small span strike strong sub sup table tbody td tfoot th ' +
  'thead tr u ul'
const attributes =
  'align alt bgcolor border cellpadding cellspacing color colspan data-src face height href rowspan size span src start ' +
  'style title valign width'

/** Stored files have paths without a host. */
export const fileAddress = (path: string) =>
  /^(data:|https?:|\/\/)/i.test(path) ? path : `${config.imgDomain}/${path.replace(/^\//, '')}`

const purify = DOMPurify()

purify.addHook('afterSanitizeAttributes', (element) => {
  if (!(element instanceof HTMLElement)) return
  const { style } = element
  // It could cover the app.
  if (/fixed|sticky/.test(style.position)) style.removeProperty('position')
  // What is wider than a phone would be cut at its edge. Tables scroll.
  if (/^\d{3,}px$/.test(style.minWidth) && parseInt(style.minWidth) > 300) style.removeProperty('min-width')
  if (style.whiteSpace === 'nowrap' && !element.matches('table, tr') && element.textContent.length > 12) {
    style.whiteSpace = 'normal'
    if (element.matches('td, th')) style.minWidth = '12em'
  }
  if (style.whiteSpace === 'pre') style.whiteSpace = 'pre-wrap'
  if (!(element instanceof HTMLImageElement)) return
  // Copied pages load their pictures late, by a script.
  const source = (element.getAttribute('data-src') || element.getAttribute('src') || '').trim()
  element.removeAttribute('data-src')
  if (!source || /^data:(?!image\/)/i.test(source)) element.removeAttribute('src')
  else element.src = fileAddress(source)
  element.setAttribute('loading', 'lazy')
  unindent(element)
})

/** The indent of a text would push a picture that it begins with over the edge. */
function unindent(picture: HTMLImageElement) {
  const block = picture.closest<HTMLElement>('p, div, section, td, li')
  if (!block) return
  const before = new Range()
  before.setStart(block, 0)
  before.setEndBefore(picture)
  if (!before.toString().trim()) block.style.textIndent = '0'
}

/** Makes the shop's HTML safe to show: no scripts, forms or frames, and nothing outside its box. */
export const sanitise = (html: string): string =>
  purify.sanitize(html, {
    ALLOWED_TAGS: tags.split(' '),
    ALLOWED_ATTR: attributes.split(' '),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    // http(s), phone numbers and relative addresses.
    ALLOWED_URI_REGEXP: /^(?:https?:|tel:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  })
