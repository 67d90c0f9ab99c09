/** Where each job is on offer. Jobs that are not listed have no fixed place and no limit. */
import { CANTEEN, FARM, GYM, HOSPITAL, ICE_CREAM, MARKET, RESTAURANT } from '../places/places'
import type { PostingId } from './jobs'

/** The place is null if the work isn't tied to one; the number is null if there is no limit. */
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
