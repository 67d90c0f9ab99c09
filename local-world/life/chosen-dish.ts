import { MENU } from '../catalogue/dishes'
import type { Plan } from '../memory'
import { DISHES } from '../texts/pastimes'

/** The catalogue's dish that a meal's lines speak of. */
export const chosenDish = ({ dish }: Plan['words']): string | undefined =>
  MENU[DISHES.findIndex(({ en }) => typeof dish === 'object' && en === dish.en)]
