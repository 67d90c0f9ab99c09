export default {
  dossier: { list_sep: '、', item: { custom_dish_placeholder: '自研菜品' } },
  phone: { bar: { catalog_placeholder: '自研酒品' } },
}
