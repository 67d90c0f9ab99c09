export default {
  phone: {
    barbershop: {
      hair: 'Styling and color',
      new_hair: 'A new look',
      before: 'Before',
      after: 'After',
      barber: 'Styled by {name}',
      request: 'Asked for: {text}',
      total: '{fee} in all · {minutes} min',
    },
  },
}
