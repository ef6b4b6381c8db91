import DOMPurify from 'dompurify'
import { config } from '@/services/config'

/** What the shop's editor produces. Other tags are removed, but their text stays. */
const tags =
  'a abbr b big blockquote br caption center code col colgroup dd del div dl dt em figcaption figure font h1 h2 h3 ' +
  'h4 h5 h6 hr i img ins li mark ol p pre q s section small span strike strong sub sup table tbody td tfoot th ' +
  'thead tr u ul'
const attributes =
  'align alt bgcolor border cellpadding cellspacing color colspan face height href rowspan size span src start ' +
  'style title valign width'

const purify = DOMPurify()

purify.addHook('afterSanitizeAttributes', (element) => {
  // It could cover the app.
  if (element instanceof HTMLElement && /fixed|sticky/.test(element.style.position)) {
    element.style.removeProperty('position')
  }
  if (!(element instanceof HTMLImageElement)) return
  const source = element.getAttribute('src')?.trim() ?? ''
  if (/^data:(?!image\/)/i.test(source)) element.removeAttribute('src')
  // Stored pictures have paths without a host.
  else if (!/^(data:|https?:|\/\/)/i.test(source))
    element.src = `${config.imgDomain}/${source.replace(/^\//, '')}`
  element.setAttribute('loading', 'lazy')
})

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
