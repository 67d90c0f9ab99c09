/**
 * English texts of the shopping app, with values in braces filled in by the caller. The loading
 * text names an action because it also goes into the error message, as in "Loading shopping
 * details failed".
 */
export default {
  phone: {
    shopping: {
      destination: 'Delivery address: {address}',
      fee: 'Home delivery · {fee} per order',
      product_meta: '+{warmth} warmth · {minutes} minutes to make',
      progress: 'Production {percent}%',
      total: 'Total {amount}',
      costs: 'Materials {materials} · Making {service} · Delivery {delivery}',
      title: 'Make room for home',
      shops: 'Workshops',
      orders: 'My orders',
      furniture: 'Home decor',
      loading: 'Loading shopping details',
      shops_empty: 'No furniture workshops in town yet',
      orders_empty: 'No furniture orders yet',
      workshop_meta: 'Home decor made to order · Materials included',
    },
  },
}
