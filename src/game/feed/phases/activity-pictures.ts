/**
 * Finds the icon of an activity in two steps: type → sprite name → icon. Other phases of an event have a sprite name,
 * too, see phase-kinds.ts.
 */
import { rowOf } from '../unknown-values'

const ACTIVITIES_BY_SPRITE = {
  haircut: ['HaircutActivity'],
  waiting: ['HaircutWaitActivity', 'AwaitEngageActivity', 'WaitActivity'],
  activity: ['ActionDurationActivity', 'PetActivity'],
  rest: ['RestActivity'],
  sleep: ['SleepActivity', 'HangoverSleepActivity', 'PassedOutActivity'],
  dialogue: ['SpeakActivity'],
  combat: ['SparringActivity', 'MartialWaitActivity', 'MartialMatchActivity', 'MartialSpectateActivity'],
  walk: ['MoveActivity'],
  travel: ['TravelActivity'],
  cooking: [
    'CookingActivity',
    'CookingStepActivity',
    'RestaurantCookOrderActivity',
    'ChefPrepActivity',
    'OwnerTendShopActivity',
  ],
  exercise: ['ExerciseActivity', 'GymExerciseActivity', 'GymLessonActivity', 'GymLessonTraineeActivity'],
  water: ['SwimActivity', 'WaterPlayActivity', 'SaltMakingActivity'],
  farm: ['FarmTaskActivity', 'MillingActivity', 'FarmPenActivity', 'GatherWoodActivity'],
  fishing: ['FishingCastActivity'],
  tailoring: ['MakeGarmentActivity', 'MakeFurnitureActivity', 'CommissionFurnitureActivity'],
  cleaning: ['FurniturePrepActivity', 'CleaningActivity', 'BarberTidyActivity'],
  computer: ['ProgrammerActivity', 'WatchTVActivity', 'UseComputerActivity'],
  work: ['TradingActivity', 'WorkActivity', 'RenovationActivity'],
  study: ['SkillStudyActivity', 'ArticleParagraphActivity'],
  feast: ['DrinkFromBagActivity', 'EatFoodActivity', 'FeastWaitActivity', 'CanteenEatActivity'],
  cocktail_shaker: ['BarMixDrinkActivity'],
  bar_prep: ['BartenderPrepActivity'],
  drink_research: ['DrinkResearchActivity'],
  music: ['OpenMicSingActivity', 'ListenToSongActivity'],
  singer: ['StreetSingingActivity', 'ConcertSongActivity'],
  songwriting: ['SongwritingStepActivity'],
  hygiene: ['WashUpActivity', 'BathActivity'],
  medical: [
    'ClinicWaitActivity',
    'DoctorRecordsActivity',
    'DoctorDiagnosisActivity',
    'EmergencyHospitalizationActivity',
  ],
  washer: ['HandWashActivity', 'LoadWasherActivity', 'CollectLaundryActivity'],
  phone: ['PlayerCallListenActivity'],
}

const ACTIVITY_SPRITES = new Map(
  Object.entries(ACTIVITIES_BY_SPRITE).flatMap(([sprite, types]) => types.map((type) => [type, sprite] as const)),
)

/** Returns an activity's sprite. Many activities have none: they get a general one, and are not reported as unknown. */
export const activitySprite = (type: string | null | undefined): string =>
  ACTIVITY_SPRITES.get(type ?? '') ?? 'activity'

/** Speaking is not shown as an activity: the spoken lines show it. */
export const isShownActivity = (type: string | null | undefined): boolean => type !== 'SpeakActivity'

export const feedSpriteIcons: Record<string, string> = {
  activity: 'activity',
  work: 'jobs',
  sleep: 'sleep',
  rest: 'bed',
  walk: 'shoe',
  travel: 'map',
  study: 'book',
  exercise: 'gym',
  fishing: 'fishing',
  tailoring: 'tailoring',
  haircut: 'haircut',
  cleaning: 'broom',
  hygiene: 'water',
  water: 'water',
  medical: 'medical',
  music: 'music',
  singer: 'singer',
  songwriting: 'songwriting',
  waiting: 'hourglass',
  cooking: 'cooking',
  drink: 'cocktail',
  cocktail_shaker: 'cocktail_shaker',
  bar_prep: 'bar_prep',
  drink_research: 'drink_research',
  bag: 'backpack',
  cabinet: 'storage',
  coin: 'money',
  combat: 'combat',
  computer: 'computer',
  confess: 'heart',
  dialogue: 'chat',
  farm: 'farm',
  feast: 'food',
  friend: 'people',
  general: 'log',
  gift: 'gift',
  invite: 'mail',
  phone: 'phone',
  phone_op: 'phone',
  restaurant: 'food',
  shop: 'shop',
  story: 'star',
  washer: 'laundry',
}

export const spriteIcon = (sprite: string): string => rowOf(feedSpriteIcons, sprite, 'feed.sprite') ?? 'log'
