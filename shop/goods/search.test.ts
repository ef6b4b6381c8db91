/*
 * Checks search together with pageOf on four small candidates. A case gives the wanted fields and
 * the names expected in order, so it covers filtering, sorting and paging alike.
 */
import { expect, test } from 'vitest'
import { makers, type Goods } from '../catalogue/catalogue'
import { pageOf } from '../protocol'
import { search, type Candidate, type Wanted } from './search'

const [firstMaker = '', secondMaker = ''] = makers

/**
 * The id is the length of the name, so candidates used together need names of different lengths.
 */
const candidate = (name: string, more: Partial<Goods> = {}, rest: Partial<Candidate> = {}): Candidate => ({
  goods: {
    goods_id: name.length,
    name,
    maker: firstMaker,
    use: '用于感冒',
    categories: [{ id: 1, name: '西药' }],
    unit: '盒',
    choices: [],
    skus: [],
    ...more,
  },
  stock: 5,
  promotions: [],
  ...rest,
})

/**
 * The first has no use text, so that a search for 感冒 passes it by.
 */
const goods = [
  candidate('维C&钙', { use: '' }, { price: 900 }),
  candidate('布洛芬胶囊', { freeShipping: true }, { price: 1250, promotions: ['discount'] }),
  candidate('无价格的感冒药'),
  candidate(
    '菊花',
    { maker: secondMaker, categories: [{ id: 3, name: '中药饮片' }] },
    { price: 400, stock: 0 },
  ),
]
const [vitamin, ibuprofen, unpriced, flowers] = ['维C&钙', '布洛芬胶囊', '无价格的感冒药', '菊花']

// Price bounds are in yuan and inclusive: '4.00' to '9' finds 400 and 900 cents. Goods without a
// price drop out there, and come last in both sort directions.
test.each<[Wanted & { page?: string; page_size?: string }, (string | undefined)[]]>([
  [{ keyword: '', category_id: '0', min_price: '', brand_id: '' }, [vitamin, ibuprofen, unpriced, flowers]],
  [{ keyword: '维c&钙' }, [vitamin]],
  [{ keyword: ' 感冒  西药 ' }, [ibuprofen, unpriced]],
  [{ keyword: '饮片用药' }, [flowers]],
  [{ category_id: '3' }, [flowers]],
  [{ brand_id: '2' }, [flowers]],
  [{ is_ifstock: '1', is_free_shipping: '1' }, [ibuprofen]],
  [{ activity_type: 'discount' }, [ibuprofen]],
  [{ min_price: '4.00', max_price: '9' }, [vitamin, flowers]],
  [{ order: 'discount_price', sort: 'asc' }, [flowers, vitamin, ibuprofen, unpriced]],
  [{ order: 'discount_price', sort: 'desc' }, [ibuprofen, vitamin, flowers, unpriced]],
  [{ page: '2', page_size: '3' }, [flowers]],
])('%j finds %j', (wanted, names) => {
  expect(pageOf(search(goods, wanted), wanted).list.map((found) => found.goods.name)).toEqual(names)
})
