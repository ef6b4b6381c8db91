/*
 * Derives the category tree from the goods once, when the module is loaded, so a category without
 * goods doesn't appear. `level` finds the categories of one depth, and the nested maps call it
 * again for each parent, three levels down. Each node also carries the ids of the categories above
 * it.
 */
import type { CategoryNode } from '../../src/features/goods/categoryContract.ts'
import { catalogue } from './catalogue.ts'

type Category = (typeof catalogue)[number]['categories'][number]

/** The categories of a level. With a `parent`, only those below it. */
function level(index: number, parent?: Category) {
  const paths = catalogue.map(({ categories }) => categories)
  // The parent is looked up one level higher in each path, so the top level has to be asked for
  // without one.
  const found = paths
    .filter((path) => !parent || path[index - 1]?.id === parent.id)
    .map((path) => path[index])
  // Each shelf has its own objects even for a shared department, so duplicates are dropped by id
  // and not by identity. The order of the catalogue is kept.
  return [
    ...new Map(
      found.filter((category) => category !== undefined).map((category) => [category.id, category]),
    ).values(),
  ]
}

/** Shown where there is little room. */
const shortNames: Partial<Record<string, string>> = { 骨科与神经: '骨科' }

/**
 * The image is found by the category's name, so renaming a category also needs a renamed picture.
 */
const node = ({ id, name }: Category) => ({
  category_id: id,
  category_name: name,
  short_name: shortNames[name] ?? '',
  image: `upload/entry/${name}.png`,
})

export const categoryNodes = level(0).map((first) => ({
  ...node(first),
  category_id_1: first.id,
  // This category has too few goods to be worth subcategories.
  is_goods: first.name === '药房服务' ? 1 : 0,
  image_adv: `upload/advert/540x160/${first.name}_正品保障，次日送达.jpg`,
  child_list: level(1, first).map((second) => ({
    ...node(second),
    category_id_1: first.id,
    category_id_2: second.id,
    child_list: level(2, second).map((third) => ({
      ...node(third),
      category_id_1: first.id,
      category_id_2: second.id,
      category_id_3: third.id,
    })),
  })),
})) satisfies (Partial<Omit<CategoryNode, 'child_list'>> & { child_list: object[] })[]
