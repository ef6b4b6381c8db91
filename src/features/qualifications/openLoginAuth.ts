import { useStillHere } from '@/platform/screens'
import { redirectTo } from '@/services/navigation'
import { openPopup } from '@/ui/popups/openPopup'
import QxLoginAuth from './qx-login-auth.vue'

/** Asks for the qualifications that buying requires. The shop writes the texts into the goods' `sale_control`. */
export async function openLoginAuth(saleControl: { popup_title: string; popup_desc: string }) {
  const ifStillHere = useStillHere()
  const { popup_title: title, popup_desc: text } = saleControl
  const wantsToUpload = await openPopup(QxLoginAuth, { title, text })
  if (wantsToUpload)
    ifStillHere(() => redirectTo('/subcontractingPages/qualificationUpload/qualificationUpload'))
}
