import type { DeliveryMenuItem } from '@/app/api/phone-records'

export const sampleDish = (name: string, changes: Partial<DeliveryMenuItem> = {}): DeliveryMenuItem => ({
  restaurant_place_id: 'bowl',
  restaurant_name: 'Blue Bowl',
  food_template_id: `tpl:food.${name}`,
  drink_id: '',
  name,
  category: 'dish',
  taste_tags: [],
  effects: [],
  rarity: '',
  available: true,
  unavailable_reason: '',
  description: '',
  strength: '',
  list_price: 10,
  customer_price: 10,
  delivery_fee: 2,
  total_price: 12,
  ...changes,
})

export const sampleDrink = (name: string, changes: Partial<DeliveryMenuItem> = {}): DeliveryMenuItem =>
  sampleDish(name, {
    restaurant_place_id: 'bar',
    restaurant_name: 'Firefly',
    food_template_id: '',
    drink_id: name,
    category: 'alcohol',
    ...changes,
  })
