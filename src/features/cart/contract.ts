export { addToCart, cartGoodsNum, editCartLine, isDone } from '../../services/cart.ts'
