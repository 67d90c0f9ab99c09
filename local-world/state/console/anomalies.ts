/** What on a page of the census an operator should look into. */
import type { CitySnapshot } from '@/app/api/admin-records'
import type { CensusDay } from '../records'

export function anomaliesOf({ homeless, counts: { empty_purses } }: CensusDay): CitySnapshot['anomalies'] {
  return [
    ...(homeless ? [{ code: 'homeless', message: `城里还有空床，却有 ${homeless} 名居民无房可住` }] : []),
    ...(empty_purses ? [{ code: 'empty_purses', message: `居民的钱包见底 ${empty_purses} 次，由城市基金垫付` }] : []),
  ]
}
