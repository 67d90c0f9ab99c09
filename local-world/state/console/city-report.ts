/*
 * Turns census pages into the operators' city report: one page in full as the snapshot, and a
 * short row for each recent day. The tallies on a page are a flat record, so single figures are
 * read by name, with 0 where nothing was tallied, while families such as `rode` or `met` are
 * gathered by their first word and added up. Pages come from `censusPages`, so today's headcount
 * is current and only earlier days are marked as sealed.
 */
import type { CensusPayload, CityCensusReport, CityDailyRow } from '@/app/api/admin-records'
import { FarmOperation } from '@/app/labels/data/work'
import { FAR_PLACES, NEW_COURT } from '../../catalogue/places/city-map-details'
import { placeName } from '../../catalogue/places/city-plan'
import { COMPOUND } from '../../catalogue/places/places'
import { dayOf, MINUTE } from '../../ground/game-time'
import type { World } from '../../memory'
import { HOMES_ON_OFFER } from '../home/homes-on-offer'
import type { CensusDay } from '../records'
import { anomaliesOf } from './attention'
import { censusPages } from './census'
import { sum } from './sums'

/**
 * Kept apart from the homes: it is taken off the bedrooms and added to the public beds.
 */
const LODGE_BEDS = 1
/**
 * Gives the new court an entry of zeros in `by_compound_id`, so that it is listed there beside the
 * compound.
 */
const UNOPENED = { resident_count: 0, opened_bed_count: 0, display_names: FAR_PLACES[NEW_COURT]!.name }

/** The counts whose names begin with `word`, keyed by the rest of the name. */
const countsOf = ({ counts }: CensusDay, word: string): Record<string, number> =>
  Object.fromEntries(
    Object.entries(counts).flatMap(([name, count]) =>
      name.startsWith(`${word} `) ? [[name.slice(word.length + 1), count]] : [],
    ),
  )

/**
 * An empty record gives no values to add, so a day without such tallies has nothing in its total.
 */
const totalOf = (counts: Record<string, number>) => sum(Object.values(counts), Number)

/**
 * Builds the payload from two kinds of data on the same page: the headcount, which describes a
 * moment, and the tallies, which grow through the day. Today's figures can therefore still change
 * with each call.
 */
function payloadOf(page: CensusDay): Required<CensusPayload> {
  const { people, postings, vacancies, homeless, places, counts } = page
  const count = (name: string) => counts[name] ?? 0
  const [rides, meetings] = [countsOf(page, 'rode'), countsOf(page, 'met')]
  // Drops names that are not a known farm operation. The total below is taken from this filtered
  // record, so it always agrees with the breakdown by kind.
  const fieldWork = Object.fromEntries(
    Object.entries(countsOf(page, 'farmed')).filter(([operation]) => operation in FarmOperation),
  )
  // Counts one bed for each bedroom, without the lodge: 21 bedrooms give 20 market beds. A city
  // without bedrooms would give -1, so the plan must contain the lodge's room.
  const beds = (places.bedroom ?? 0) - LODGE_BEDS
  const compound = { resident_count: people - homeless, opened_bed_count: beds, display_names: placeName(COMPOUND) }
  return {
    population: { resident_count: people },
    employment: {
      employed_count: postings.length,
      known_vacancy_count: vacancies,
    },
    housing: {
      homeless_resident_count: homeless,
      occupied_bed_count: people - homeless,
      public_bed_count: LODGE_BEDS + HOMES_ON_OFFER.rooms,
      market_unit_count: (places.unit ?? 0) + HOMES_ON_OFFER.flats,
      market_bed_count: beds,
      available_market_unit_count: HOMES_ON_OFFER.flats,
      by_compound_id: { [COMPOUND]: compound, [NEW_COURT]: UNOPENED },
    },
    geography: { place_count: totalOf(places), by_place_type: places },
    mobility: {
      started_trip_count: count('departures'),
      completed_trip_count: count('arrivals'),
      cross_district_trip_count: totalOf(rides),
      travel_game_minutes: Math.round(count('seconds_under_way') / MINUTE),
      completed_by_origin_destination: rides,
    },
    role_interaction: {
      interaction_count: totalOf(meetings),
      unique_role_pair_count: count('pairs'),
      by_kind: meetings,
    },
    production: {
      farming_completed_operation_count: totalOf(fieldWork),
      farming_harvest_item_count: count('harvested'),
      fishing_completed_cast_count: count('caught'), // the same number: in this city, every cast ends with a catch
      fishing_catch_item_count: count('caught'),
      farming_completed_operations_by_kind: fieldWork,
    },
    player_activity: {
      affected_role_count: count('reached'),
      message_count: count('player_messages'),
      role_reply_count: count('role_replies'),
      gift_count: count('gifts'),
      gift_item_count: count('gift_items'),
    },
  }
}

/**
 * Uses the same tally names as `payloadOf`, so a name changed in one place must be changed in
 * both, or the row and the snapshot would differ.
 */
function dailyRow(page: CensusDay, today: number): CityDailyRow {
  const count = (name: string) => page.counts[name] ?? 0
  return {
    day_number: page.day,
    sealed: page.day < today,
    population: page.people,
    employed_count: page.postings.length,
    homeless_count: page.homeless,
    farming_harvest_item_count: count('harvested'),
    fishing_catch_item_count: count('caught'),
    completed_trip_count: count('arrivals'),
    role_interaction_count: totalOf(countsOf(page, 'met')),
    player_action_count: count('player_messages') + count('gifts'),
    anomaly_count: anomaliesOf(page).length,
  }
}

/**
 * A null `day` asks for the latest page. If there is none yet, the report is empty but valid; a
 * day that was asked for by number and has no page gives null instead, so the caller can tell the
 * two apart.
 */
export function cityReport(world: World, days: number, day: number | null): CityCensusReport | null {
  const today = dayOf(world.time)
  const pages = censusPages(world)
  const page = day === null ? pages.at(-1) : pages.find((other) => other.day === day)
  if (!page) return day === null ? { snapshot: null, daily: [] } : null
  return {
    snapshot: {
      day_number: page.day,
      sealed: page.day < today,
      anomalies: anomaliesOf(page),
      payload: payloadOf(page),
    },
    daily: pages.slice(-days).map((other) => dailyRow(other, today)),
  }
}
