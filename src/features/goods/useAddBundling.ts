import { showToast } from '@/platform/dialogs'
import { useAppState } from '@/services/appState'
import { refused, request } from '@/services/request'
import { useAction } from '@/ui/form/useAction'
import { addBundling, type BundlingTerms } from './detailContract'

/** Puts combination packages into the cart. */
export const useAddBundling = () =>
  useAction(async ({ bl_id: id }: Pick<BundlingTerms, 'bl_id'>, num: number) => {
    const { code, data, message } = await request(addBundling, { id, num })
    if (refused({ code, message: typeof data === 'string' && data ? data : message })) return
    showToast({ title: '加入购物车成功' })
    await useAppState().getCartNumber()
  })
