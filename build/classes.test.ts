import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const classesIn = (text: string) => [...text.matchAll(/\.([a-z][\w-]*)/gi)].map(([, name = '']) => name)

/** The classes that a style sheet's rules begin with. */
function styledClasses(css: string) {
  const selectors = css.replace(/\/\*.*?\*\//gs, '').matchAll(/([^{};]+)\{/g)
  return [...selectors].flatMap(([, list = '']) =>
    list.split(',').flatMap((selector) => classesIn(selector.trim().split(/[\s>+~:]/)[0] ?? '')),
  )
}

const read = (ending: string, folder = 'src') =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith(ending))
    .map((file) => ({ file, text: readFileSync(`${folder}/${file}`, 'utf8') }))

/** Otherwise, a screen's looks would depend on which screens were open before. */
test('no two components style the same class', () => {
  const common = new Set(read('.css').flatMap(({ text }) => styledClasses(text)))
  const owners = new Map<string, string[]>()
  for (const { file, text } of read('.vue')) {
    const [template = '', ...styles] = text.split(/<style[^>]*>/)
    const used = new Set(
      [...template.matchAll(/class="([^"]*)"/g)].flatMap(([, names = '']) => names.split(' ')),
    )
    for (const name of new Set(styledClasses(styles.join()))) {
      if (used.has(name) && !common.has(name)) owners.set(name, [...(owners.get(name) ?? []), file])
    }
  }
  expect([...owners].filter(([, files]) => files.length > 1)).toEqual([])
})

/** After a rename, such a test could pass without checking anything. */
test('no test looks for a class that no component has', () => {
  const scripts = [...read('.ts'), ...read('.ts', 'tests')]
  const texts = [...read('.vue'), ...scripts].map(({ text }) => text)
  // Where an element gets its class, there is no dot before it, and no slash or "<" as before the name of a component. A template
  // may build the end of the class.
  const given = new Set(texts.join(' ').match(/(?<![./<\w-])[a-z][\w-]*/g))
  const isGiven = (name: string) => given.has(name) || given.has(name.replace(/(?<=__|--)[a-z\d]+$/, ''))
  // The classes of libraries begin with "van-" and "vue-".
  const missing = scripts.flatMap(({ file, text }) =>
    [...text.matchAll(/(?<!\w)\.(?!van-|vue-)([a-z]+[-_][\w-]*[a-z\d])/g)]
      .filter(([, name = '']) => !isGiven(name))
      .map(([selector]) => `${file}: ${selector}`),
  )
  expect(missing).toEqual([])
})
