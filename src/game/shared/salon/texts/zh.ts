/**
 * Chinese texts for a barbershop visit, with the same placeholders as the English ones.
 */
export default {
  phone: {
    barbershop: {
      hair: '造型与颜色',
      new_hair: '新造型',
      before: '之前',
      after: '之后',
      barber: '造型师：{name}',
      request: '要求：{text}',
      total: '共 {fee} · {minutes} 分钟',
    },
  },
}
