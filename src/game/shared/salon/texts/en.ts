/**
 * English texts for a barbershop visit, with placeholders for stylist, request, fee and duration.
 */
export default {
  phone: {
    barbershop: {
      hair: 'Styling and color',
      new_hair: 'A new look',
      before: 'Before',
      after: 'After',
      barber: 'Stylist: {name}',
      request: 'Request: {text}',
      total: 'Total {fee} · {minutes} minutes',
    },
  },
}
