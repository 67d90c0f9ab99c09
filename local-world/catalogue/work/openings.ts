/** Where each kind of work is to be had. Whatever is not listed can be done anywhere, by any number. */
import { CANTEEN, FARM, GYM, HOSPITAL, ICE_CREAM, MARKET, RESTAURANT } from '../places/places'
import type { PostingId } from './jobs'

/** Without a place it is done from home; without a number there is no cap. */
export type Opening = [place: string | null, posts: number | null]

export const OPENINGS: Partial<Record<PostingId, Opening[]>> = {
  'job:service.waiter': [
    [RESTAURANT, 4],
    [ICE_CREAM, 1],
    [CANTEEN, 2],
  ],
  'job:service.cashier': [[MARKET, 3]],
  'job:service.chef_morning': [[RESTAURANT, 1]],
  'job:service.chef_evening': [
    [RESTAURANT, 2],
    [CANTEEN, 1],
  ],
  'job:office.programmer': [[null, 6]],
  'job:office.trader': [[null, 3]],
  'job:medical.doctor': [[HOSPITAL, 2]],
  'job:fitness.coach': [[GYM, 2]],
  'job:agriculture.farmer': [[FARM, null]],
}
