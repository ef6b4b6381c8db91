import { homeLayout } from './home.ts'
import { oddLayout } from './odd.ts'
import { pages } from './pages.ts'
import { storePages } from './servicePage.ts'

/** The layout of the home screen. */
const homeName = 'DIYVIEW_INDEX'

/** The layout of the category tab. */
const categoryName = 'DIYVIEW_GOODS_CATEGORY'
const categoryLayout = (level: string, template: string) => ({
  // The screen keeps its own title.
  global: { title: '两级分类布局' },
  value: [{ controller: 'GoodsCategory', level, template }],
})

const seed: Record<string, object> = {
  [homeName]: homeLayout,
  [categoryName]: categoryLayout('2', '3'),
  ODD: oddLayout,
  ...pages,
  ...storePages,
}

/** Page editor layouts by name. */
export const createLayouts = () => new Map(Object.entries(seed))

/** Chooses the layout of the home screen, as in `/_shop/home?layout=ODD`. Without a name, it is the usual one. */
export function setHome(layouts: Map<string, object>, name = homeName) {
  const chosen = seed[name]
  if (chosen) layouts.set(homeName, chosen)
  return { layout: name, known: Object.keys(seed) }
}

/** Chooses one of the category tab's nine layouts, as in `/_shop/category?level=3&template=2`. */
export function setCategory(layouts: Map<string, object>, level = '2', template = '3') {
  layouts.set(categoryName, categoryLayout(level, template))
  return { level, template }
}
