import { openPopup } from '@/ui/popups/openPopup'

/** Asks for the qualifications that buying requires. The shop writes the texts into the goods' `sale_control`. */
export const openLoginAuth = ({ popup_title, popup_desc }: { popup_title: string; popup_desc: string }) =>
  openPopup(() => import('./qx-login-auth.vue'), { title: popup_title, text: popup_desc })
