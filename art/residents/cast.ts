/** Some residents and their looks, for the pictures of places and of the entry pages. */
import type { Look } from './residents'

const someone = (
  skin: number,
  eyes: number,
  hair: Look['hair'],
  outfit: Look['outfit'],
  accessory?: Look['accessory'],
): Look => ({ skin, eyes, hair, outfit, accessory })

export const CAST = {
  Milo: someone(3, 2, ['Tousled crop', 3], ['hoodie and jeans', 1]),
  Arun: someone(1, 1, ['Side sweep', 7], ['suit and tie', 1], ['Glasses', 1]),
  Inés: someone(5, 5, ['Straight drape', 4], ['summer dress', 1]),
  Zola: someone(4, 1, ['Vivid double buns', 1], ['dungarees', 1]),
  Wren: someone(2, 6, ['Vivid straight hair', 6], ['striped top and pleated skirt', 1]),
  Bruno: someone(7, 3, ['High quiff', 1], ['kitchen whites', 1]),
  Kit: someone(6, 7, ['Spiky crop', 1], ['football kit', 1]),
  Rosa: someone(3, 4, ['Parted layers', 2], ['fur-trimmed coat', 1]),
  Tove: someone(2, 2, ['Smooth side part', 1], ['tracksuit', 1]),
  Amara: someone(4, 5, ['Soft rounded crop', 4], ['ball gown', 1]),
  Otis: someone(4, 1, ['Close crop', 7], ['denim jacket', 3], ['Beard', 1]),
  Lin: someone(5, 1, ['Long side part', 7], ['new year jacket', 1]),
  Edda: someone(2, 6, ['Rounded bob', 5], ['cardigan and pencil skirt', 1], ['Glasses', 2]),
  Hugo: someone(6, 3, ['Neat crop', 5], ['trench coat', 1], ['Mustache', 5]),
  Nell: someone(3, 2, ['Flicked layers', 2], ["shopkeeper's apron", 2], ['Beanie', 4]),
  Sami: someone(1, 5, ['Messy fringe', 7], ['tee and shorts', 2], ['Backpack', 5]),
  Juno: someone(7, 7, ['Vivid double buns', 3], ['yukata', 2]),
  Pepe: someone(1, 1, ['Swept-up crop', 3], ['kitchen whites', 3], ['Chef', 1]),
  Freya: someone(6, 6, ['Vivid straight hair', 5], ['raincoat and wellies', 1]),
  Noor: someone(5, 4, ['Parted bob', 4], ["doctor's coat", 1]),
  Finn: someone(3, 7, ['Vivid pointed tufts', 2], ['patterned jumper and scarf', 2]),
  Ada: someone(4, 2, ['Straight fringe crop', 7], ['biker jacket', 4]),
} satisfies Record<string, Look>

export type Resident = keyof typeof CAST
