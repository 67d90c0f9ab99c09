import { drawing, type Family } from '../family'
import { CROPS, cropSheet } from './crops'
import { field, grain } from './field'

/** What the farm's plots show, and the feed that its animals get. */
export const fields: Family = {
  name: 'fields',
  pictures: () => [
    ...Object.entries(CROPS).map(([name, crop]) =>
      drawing(`public/assets/farm_crops/${name}.png`, () => cropSheet(crop)),
    ),
    drawing('public/assets/maps/farm/field_tilled.png', () => field(false)),
    drawing('public/assets/maps/farm/field_wet.png', () => field(true)),
    drawing('public/assets/farm/ranch/grain.png', grain),
  ],
}
