import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { announce } from '@/app/sending/news'
import { shopHasMoved } from '../shop-news'

/** An order that is known of only later leads to no payment any more, for the player has gone on: it is merely told. */
export function orderInTime<Order>(
  asked: Promise<Order>,
  tellLate: (order: Order) => string | Promise<string>,
): Promise<Order> {
  return new Promise((resolve, reject) => {
    let isLate = false

    function tell(text: string, isGood: boolean): void {
      announce({ text: translate('common.news', { action: translate('shop.checkout_action'), text }), isGood })
      shopHasMoved()
    }

    void follow(asked, {
      async done(order) {
        if (isLate) tell(await tellLate(order), true)
        else resolve(order)
      },
      failed(error) {
        if (isLate) tell(apiErrorText(error), false)
        isLate = true
        reject(error)
      },
    })
  })
}
