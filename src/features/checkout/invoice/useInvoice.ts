/*
 * Derives from the shop's proposal and the customer's choices what the checkout says about the
 * invoice, and opens the sheet where it is changed. Nothing is stored here: the sheet's changes go
 * back through the two setters of the caller, and the computed values follow. `invoiceVerify` is
 * for the moment before an order is sent.
 */
import { computed, reactive, type Ref } from 'vue'
import { showToast } from '@/platform/dialogs'
import { openPopup } from '@/ui/popups/openPopup'
import type { OrderCreateData, OrderPaymentData } from '../contract'
import type { CheckoutKind } from '../kind'
import InvoiceSheet from './InvoiceSheet.vue'
import { invoiceFault, invoiceNames, invoiceTypes, type InvoiceChoices } from './invoice'

interface Purchase {
  proposal: Readonly<Ref<OrderPaymentData | undefined>>
  choices: Readonly<Ref<OrderCreateData>>
  /**
   * Takes changes that leave the price alone, such as the title.
   */
  set: (changes: Partial<OrderCreateData>) => unknown
  /**
   * Takes changes that may alter the price, such as the type, so the order is calculated again.
   */
  choose: (changes: Partial<OrderCreateData>) => unknown
}

/** The invoice of an order in a promotion, where the shop gives one. */
export function useInvoice(
  { invoice }: Pick<CheckoutKind, 'invoice'>,
  { proposal, choices, set, choose }: Purchase,
) {
  // Absent until there is a proposal, and always for a kind of order without invoices.
  const offer = computed(() => (invoice ? proposal.value?.shop_goods_list.invoice : undefined))

  // Empty entries are dropped, so a list of nothing but '' counts as no content to choose.
  const contents = computed(() => offer.value?.invoice_content_array.filter(Boolean) ?? [])

  const text = computed(() => {
    const { is_invoice, invoice_type, invoice_content } = choices.value
    const content = contents.value.length ? `(${invoice_content ?? ''})` : ''
    return is_invoice ? `${invoiceNames[invoice_type] ?? '电子'}发票${content}` : '无需发票'
  })

  // `reactive` unwraps the refs, so the open sheet gets plain values that still follow a new
  // proposal.
  const open = () =>
    openPopup(
      InvoiceSheet,
      reactive({
        types: computed(() => (offer.value && invoice ? invoiceTypes(offer.value, invoice) : [])),
        contents,
        choices,
        onChange: (changes: Partial<InvoiceChoices>, isPriced?: boolean) =>
          isPriced ? choose(changes) : set(changes),
      }),
    )

  /** Whether the order has all that a wanted invoice needs. If not, the customer can add it. */
  function invoiceVerify() {
    // Also without a fault when no invoice is wanted.
    const fault = invoiceFault(choices.value, contents.value)
    if (!fault) return true
    void open()
    showToast({ title: fault })
    return false
  }

  return { isOffered: computed(() => Boolean(offer.value)), text, open, invoiceVerify }
}
