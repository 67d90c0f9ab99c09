/*
 * Runs the failure and recovery test on its own list of phone screens, in one client and in this
 * order, so later screens may find data that earlier ones loaded.
 */
import { failAndRecover } from './hostile-game'

await failAndRecover([
  'phone.comms',
  'phone.comms.thread',
  'phone.comms+contacts',
  'phone.comms+unitGroup',
  'phone.comms+compoundGroup',
  'phone.jobs',
  'phone.housing',
  'phone.delivery',
  'phone.shopping',
  'phone.my_business',
  'phone.singer',
  'phone.martial',
  'phone.news+newspaper',
  'phone.news+article',
  'phone.moments',
  'phone.moments.post',
  'phone.moments.profile',
  'phone.moments.likes',
  'phone.moments.photo',
  'phone.moments.activity',
])
