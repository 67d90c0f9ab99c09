/*
 * Maps a background to a job and its workplace; a background without an entry gets the waiter's
 * job instead.
 */
import type { Belongings } from '../belongings'
import { FARM, RESTAURANT } from '../places/places'

const WAITER: Belongings['job'] = ['job:service.waiter', RESTAURANT]

const JOB_BY_BACKGROUND: Record<string, Belongings['job']> = {
  village: ['job:agriculture.farmer', FARM],
  capital: ['job:office.trader', 'home'],
}

export const jobFor = (background: string) => JOB_BY_BACKGROUND[background] ?? WAITER
