/** Chooses the badge above a resident's head, and which residents show theirs. */
import { reportDisplayGap } from '@/app/labels/display-gaps'
import type { RolePublicStatus } from '../world/records'

/**
 * Null means known and deliberately without a badge; a type that is absent is unknown. `badgeIn`
 * reports only the latter.
 */
type BadgeTable = ReadonlyMap<string, string | null>

/** Builds a map from type to badge. `types` lists the types of each badge; those under `none` have no badge. */
function badgeTable(types: Record<string, string>): BadgeTable {
  // Names are parted by single spaces, so a list joined from several strings needs the space at
  // the end of each piece, or two names melt into one unknown type.
  return new Map(
    Object.entries(types).flatMap(([badge, names]) =>
      names.split(' ').map((name): [string, string | null] => [name, badge === 'none' ? null : badge]),
    ),
  )
}

/**
 * The order of the badges here is also the order of their frames: `none` is dropped, so `coffee`
 * is frame 0 and `renovation_hammer` frame 1. A new badge put in the middle moves all later ones
 * away from their pictures.
 */
const ACTIVITIES = badgeTable({
  none:
    'SpeakActivity MoveActivity SleepActivity HangoverSleepActivity SparringActivity MartialMatchActivity ' +
    'MartialSpectateActivity FishingCastActivity SaltMakingActivity OpenMicSingActivity StreetSingingActivity ' +
    'ConcertSongActivity SwimActivity WaterPlayActivity HaircutActivity',
  coffee: 'PassedOutActivity RestActivity',
  renovation_hammer: 'RenovationActivity',
  hourglass: 'MartialWaitActivity WaitActivity AwaitEngageActivity FeastWaitActivity HaircutWaitActivity',
  ellipsis: 'ActionDurationActivity PetActivity',
  thermometer: 'DoctorDiagnosisActivity ClinicWaitActivity',
  phone: 'PlayerCallListenActivity',
  spatula: 'CookingActivity RestaurantCookOrderActivity CookingStepActivity',
  cocktail_shaker: 'BarMixDrinkActivity',
  bar_prep: 'BartenderPrepActivity',
  drink_research: 'DrinkResearchActivity',
  listening_badge: 'ListenToSongActivity',
  songwriting_badge: 'SongwritingStepActivity',
  fork: 'EatFoodActivity CanteenEatActivity',
  drink: 'DrinkFromBagActivity',
  toothbrush: 'WashUpActivity',
  hand_wash: 'HandWashActivity',
  bubbles: 'BathActivity',
  tv: 'WatchTVActivity',
  laptop: 'UseComputerActivity',
  textbook: 'SkillStudyActivity ArticleParagraphActivity',
  dumbbell: 'ExerciseActivity GymExerciseActivity GymLessonActivity GymLessonTraineeActivity',
  sewing: 'MakeGarmentActivity MakeFurnitureActivity CommissionFurnitureActivity',
  grain_bag: 'MillingActivity GatherWoodActivity',
  broom: 'FurniturePrepActivity CleaningActivity',
  map: 'TravelActivity',
  bandage: 'EmergencyHospitalizationActivity',
  washing_machine: 'LoadWasherActivity CollectLaundryActivity',
})

/**
 * Badges already named in `ACTIVITIES` keep their earlier frame. Only `box` is new here, and
 * follows the 27 before it as frame 27.
 */
const PROCESSES = badgeTable({
  none:
    'CrimeEncounterProcess PoliceArrestContext BrawlContext HaircutContext GymPitchContext NPCInteractionProcess ' +
    'StoreInteractionProcess StallInteractionProcess GiveContext BorrowContext TradeContext ConfessContext ' +
    'PhoneCallContext InviteOutContext SparringContext FeastContext FeastDiningContext InterviewContext BarConcertProcess',
  spatula: 'KitchenInteractionProcess',
  fork: 'RestaurantInteractionProcess',
  drink: 'BarInteractionProcess',
  laptop: 'ComputerInteractionProcess',
  washing_machine: 'WashingMachineInteractionProcess',
  phone: 'PhoneInteractionProcess ScamPhoneCallProcess PlayerCallContext',
  box: 'PackageInteractionProcess',
  thermometer: 'ConsultationContext',
  dumbbell: 'GymLessonContext',
  textbook: 'ArticleWritingProcess',
  songwriting_badge: 'SongwritingProcess',
})

/**
 * Keyed by the kind of work rather than by activity, and shared by the six working activities
 * below.
 */
const WORK_TOOLS = badgeTable({
  spatula: 'chef',
  bar_prep: 'bartending',
  laptop: 'programming',
  money_bag: 'trading',
  calculator: 'cashier',
  thermometer: 'doctor',
  broom: 'cleaning',
})

/**
 * Activities whose badge depends on their subkind. This map is asked first, so an entry for the
 * same type in `ACTIVITIES` would have no effect.
 */
const SUBKINDS: ReadonlyMap<string, BadgeTable> = new Map([
  [
    'FarmTaskActivity',
    badgeTable({
      shovel: 'till',
      seed_bag: 'sow',
      watering_can: 'water',
      harvest_bag: 'harvest',
      grain_bag: 'fertilize',
      scissors: 'weed',
      flask: 'pest_control',
      shovel_steel: 'clear_dead_crop',
    }),
  ],
  ['FarmPenActivity', badgeTable({ grain_bag: 'feed', harvest_bag: 'collect_eggs', scissors: 'slaughter' })],
  ['ChefPrepActivity', WORK_TOOLS],
  ['OwnerTendShopActivity', WORK_TOOLS],
  ['BarberTidyActivity', WORK_TOOLS],
  ['DoctorRecordsActivity', WORK_TOOLS],
  ['ProgrammerActivity', WORK_TOOLS],
  ['TradingActivity', WORK_TOOLS],
])

/** All badges, in the order of the sheet /assets/ui/badges.png. */
export const BADGE_KEYS: readonly string[] = [
  ...new Set([ACTIVITIES, PROCESSES, ...SUBKINDS.values()].flatMap((table) => [...table.values()])),
].filter((badge) => badge !== null)

export const badgeSize = 24 // px
/**
 * Gives -1 for a badge that is not in the list.
 */
export const badgeFrame = (badge: string): number => BADGE_KEYS.indexOf(badge)

/**
 * An activity takes precedence over a process, even when it has no badge: someone talking during a
 * phone process shows none.
 */
export function activityBadgeFor(status: RolePublicStatus | null | undefined): string | null {
  const activity = status?.active_activity
  if (activity) {
    const { activity_type: type, subkind } = activity
    const subkinds = SUBKINDS.get(type)
    if (!subkinds) return badgeIn(ACTIVITIES, type, 'badge.activity_type')
    // A missing subkind gives no badge and no report. An unknown one is reported together with its
    // type, as in `FarmTaskActivity/dig`, because the subkind alone would not tell which table
    // lacks it.
    return subkind ? badgeIn(subkinds, subkind, 'badge.subkind', `${type}/${subkind}`) : null
  }
  return status?.process_type ? badgeIn(PROCESSES, status.process_type, 'badge.process_type') : null
}

function badgeIn(table: BadgeTable, type: string, scope: string, gap = type): string | null {
  const badge = table.get(type)
  if (badge === undefined) reportDisplayGap(scope, gap)
  return badge ?? null
}

const MOST_BADGES = 5

/**
 * The set keeps the order of picking: viewer, priority, then the scene's own order.
 */
export function pickBadgeRoles(
  sceneRoleIds: readonly string[],
  viewerRoleId: string | null,
  priorityRoleIds: readonly string[],
): Set<string> {
  const present = new Set(sceneRoleIds)
  const picked = new Set<string>()
  // The same id may come up in all three sources, but the set counts it once. A viewer or priority
  // resident outside the scene is passed over and uses up none of the five places.
  for (const id of [viewerRoleId, ...priorityRoleIds, ...sceneRoleIds]) {
    if (picked.size >= MOST_BADGES) break
    if (id !== null && present.has(id)) picked.add(id)
  }
  return picked
}
