import { MENU } from '../../catalogue/things/dishes'
import type { Plan } from '../../memory'
import { DISHES } from '../../texts/pastimes/everyday'

/** The catalogue's dish that a meal's lines speak of. */
export const chosenDish = ({ dish }: Plan['words']): string | undefined =>
  MENU[DISHES.findIndex(({ en }) => typeof dish === 'object' && en === dish.en)]
