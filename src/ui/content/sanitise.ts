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

const isFull = (path: string) => /^(data:|https?:|\/\/)/i.test(path)

/** Stored files have paths without a host. */
export const fileAddress = (path: string) =>
  isFull(path) ? path : `${config.imgDomain}/${path.replace(/^\//, '')}`

const purify = DOMPurify()

purify.addHook('afterSanitizeAttributes', (element) => {
  if (!(element instanceof HTMLElement)) return
  const { style } = element
  // Such a block could cover the app.
  if (/fixed|sticky/.test(style.position)) style.removeProperty('position')
  // What is wider than a phone would be cut at its edge. Tables scroll.
  const isNarrow =
    /%$/.test(style.minWidth) || (/px$/.test(style.minWidth) && parseFloat(style.minWidth) <= 300)
  if (!isNarrow) style.removeProperty('min-width')
  const isCell = element.matches('td, th')
  // `nowrap` on a row or table applies to its cells. Short cells keep it.
  const line = isCell ? element.closest<HTMLElement>('[style*=nowrap]') : element
  if (
    line?.style.whiteSpace === 'nowrap' &&
    !element.matches('table, tr') &&
    element.textContent.length > 12
  ) {
    style.whiteSpace = 'normal'
    if (isCell) style.minWidth = 'min(12em, 40vw)'
  }
  if (style.whiteSpace === 'pre') style.whiteSpace = 'pre-wrap'
  if (!(element instanceof HTMLImageElement)) return
  const present = element.getAttribute('src')?.trim() ?? ''
  const late = element.getAttribute('data-src')?.trim() ?? ''
  // Pictures copied from other sites have their address in `data-src`, from where a script would load them late. A path there
  // without a host isn't one of the shop's, so it is the last resort.
  const source = late && (isFull(late) || !present || /^data:/i.test(present)) ? late : present
  element.removeAttribute('data-src')
  if (!source || /^data:(?!image\/)/i.test(source)) element.removeAttribute('src')
  else element.src = fileAddress(source)
  element.setAttribute('loading', 'lazy')
  unindent(element)
})

/** A text that begins with a picture loses its indent, which would push the picture over the edge. */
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
