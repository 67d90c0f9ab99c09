/**
 * A page that takes the place of a real payment service. Every outcome of a checkout can be tried there, without money.
 * Browsers open the page without an access token: whoever knows the secret in its address may use it.
 */
import { PRODUCTS } from '../../catalogue/products'
import { refuse } from '../../ground/refusal'
import { say, type Locale, type Pair } from '../../ground/words'
import type { Account } from '../../memory'
import { allOrders, deliverOrder, isPayable, whyNotPayable, type Order } from '../../state/account/shop-orders'
import type { Call, Operations, WholeAnswer } from '../operation'

/**
 * In milliseconds. The label of the slow outcome names the same 15 seconds in words, so the two
 * must change together.
 */
const SLOW_PAYMENT = 15_000

const TITLE = say('Practice checkout, no real money', '模拟结账，不花真钱')
const TOTAL = say('Total', '合计')

interface Outcome {
  /**
   * Shown as the text of the button, in the language of the account.
   */
  label: Pair
  apply?(account: Account, order: Order): void // none for "back": the client then cancels the order
}

/**
 * Each key is also the last part of the address to which its button posts, and the order here is
 * the order of the buttons. The style sheet fills the first form's button with colour: that is
 * "pay", or "back" when nothing else is offered.
 */
const OUTCOMES: Record<string, Outcome> = {
  pay: { label: say('Pay', '付款'), apply: deliverOrder },
  slow: {
    label: say('Pay slowly (confirmed after 15 seconds)', '慢慢付款（15 秒后确认）'),
    // Sets a payment time in the future and leaves the status alone. Nothing is delivered here:
    // the order stays pending until that time has passed.
    apply: (_, order) => void (order.paidAt = new Date(Date.now() + SLOW_PAYMENT).toISOString()),
  },
  decline: {
    label: say('Decline the payment', '让付款失败'),
    apply: (_, order) => void (order.status = 'payment_failed'),
  },
  back: { label: say('Go back', '返回') },
}

const STYLE = `
  body { max-width: 22rem; margin: 12vh auto; padding: 0 1rem; background: #f4ead5; color: #2b1d0e; font: 1rem/1.5 system-ui, sans-serif }
  h1 { font-size: 1.25rem }
  p { display: flex; justify-content: space-between; gap: 1rem; margin: 0; padding: .75rem 0; border-top: 1px dashed #8a7654 }
  button { width: 100%; margin-top: .5rem; padding: .75rem; border: 1px solid #21586a; border-radius: 6px; background: none; color: #21586a; font: inherit; cursor: pointer }
  form:first-of-type button { background: #21586a; color: #fff }`

/**
 * Built from the order's token and not its id, since the token is what the two routes below look
 * up. The address includes /api, which the route names leave out.
 */
export const checkoutAddress = ({ token }: Order): string => `/api/checkout/${token}`

/**
 * Replaces each sign by its numeric entity, "<" by "&#60;" for example. Quotes are included
 * because the result is also put inside an attribute. It is a single pass, so the ampersands it
 * inserts are not escaped again.
 */
const escaped = (text: string) => text.replaceAll(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

function checkoutHtml(order: Order, locale: Locale): string {
  const words = (text: Pair) => escaped(text[locale])
  // If there is a reason why the order can't be paid, the page shows it and drops each outcome
  // that has an apply function, which leaves "Go back".
  const hindrance = whyNotPayable(order)
  // The amount is in hundredths of the currency: 198 in USD is shown as $1.98 in English.
  const total = new Intl.NumberFormat(locale, { style: 'currency', currency: order.currency }).format(
    order.amount / 100,
  )
  // The server expects JSON here, which forms can't send. So these forms have no named fields, and send an empty body.
  const forms = Object.entries(OUTCOMES)
    .filter(([, { apply }]) => !apply || !hindrance)
    .map(
      ([name, { label }]) =>
        `<form method="post" action="${escaped(checkoutAddress(order))}/${name}"><button>${words(label)}</button></form>`,
    )
  return `<!doctype html>
<html lang="${locale}"><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${words(TITLE)}</title><link rel="icon" href="data:,"><style>${STYLE}</style>
<main><h1>${words(TITLE)}</h1>
<p><span>${words(PRODUCTS[order.product].name)}</span> <span>× ${order.quantity}</span></p>
<p><span>${words(TOTAL)}</span> <b>${escaped(total)}</b></p>
${hindrance ? `<p>${words(hindrance)}</p>` : ''}${forms.join('\n')}</main></html>`
}

/**
 * These calls carry no signed-in account, so the token is searched for among the orders of all
 * accounts. The match also brings the account, which delivery and the page's language need.
 */
const checkoutOf = ({ backend, path }: Call) =>
  allOrders(backend.memory).find(({ order }) => order.token === path.token) ??
  refuse(404, 'There is no such checkout.', '没有这个结账页面。')

export const practiceCheckout: Operations<Call> = {
  'GET /checkout/{token}': (call): WholeAnswer => {
    const { account, order } = checkoutOf(call)
    // The buttons depend on the state of the order at this moment, so browsers must not keep a
    // copy of the page.
    const headers = { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' }
    return (response) => void response.writeHead(200, headers).end(checkoutHtml(order, account.locale))
  },

  'POST /checkout/{token}/{outcome}': (call): WholeAnswer => {
    const { account, order } = checkoutOf(call)
    // Looks through the table's own entries instead of indexing it, so that a name which every
    // object inherits, such as "constructor", also ends in 404.
    const [, { apply }] =
      Object.entries(OUTCOMES).find(([name]) => name === call.path.outcome) ?? refuse(404, 'Not Found', 'Not Found')
    // A second press, or a press on a page that is out of date, changes nothing but is still
    // redirected. "Back" has no apply function and leaves the order pending.
    if (isPayable(order)) apply?.(account, order)
    // The name of the parameter follows from the button, not from whether the press had an effect:
    // "back" gives checkout_canceled, the others give checkout.
    const query = new URLSearchParams({ role_id: order.role, [apply ? 'checkout' : 'checkout_canceled']: order.id })
    // Status 303 makes the browser load the game page with GET after its POST.
    return (response) =>
      void response.writeHead(303, { Location: `/world/${encodeURIComponent(order.world)}?${query}` }).end()
  },
}
