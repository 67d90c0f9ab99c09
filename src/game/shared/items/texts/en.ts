export default {
  dossier: { list_sep: ', ', item: { custom_dish_placeholder: 'House special' } },
  phone: { bar: { catalog_placeholder: 'House drink' } },
}
