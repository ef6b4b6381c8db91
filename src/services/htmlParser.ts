import DOMPurify from 'dompurify'
import { config } from './config'

/** What staff write with the shop's editor; anything else is dropped and its text stays. */
const tags =
  'a abbr b big blockquote br caption center code col colgroup dd del div dl dt em figcaption figure font h1 h2 h3 ' +
  'h4 h5 h6 hr i img ins li mark ol p pre q s section small span strike strong sub sup table tbody td tfoot th ' +
  'thead tr u ul'
const attributes =
  'align alt bgcolor border cellpadding cellspacing color colspan face height href rowspan size span src start ' +
  'style title valign width'

/** Properties that take an element out of its place, where it could lie over the app. */
const displacing = [
  'position',
  'z-index',
  'transform',
  'translate',
  'inset',
  'top',
  'right',
  'bottom',
  'left',
]

const purify = DOMPurify()

purify.addHook('afterSanitizeAttributes', (element) => {
  if (element instanceof HTMLElement) {
    for (const property of displacing) element.style.removeProperty(property)
    if (!element.getAttribute('style')) element.removeAttribute('style')
  }
  if (element instanceof HTMLImageElement) {
    const source = element.getAttribute('src') ?? ''
    if (/^data:(?!image\/)/i.test(source)) element.removeAttribute('src')
    // Stored pictures are given without their host.
    else if (source) element.src = new URL(source, `${config.imgDomain}/`).href
    element.loading = 'lazy'
  }
})

/** Makes HTML from the shop safe to show: texts, tables, pictures and links, nothing that acts or covers the app. */
export const sanitise = (html: string): string =>
  purify.sanitize(html, {
    ALLOWED_TAGS: tags.split(' '),
    ALLOWED_ATTR: attributes.split(' '),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    ALLOWED_URI_REGEXP: /^(?:https?:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  })
