/** Cities and who lives in them: choosing, creating, leaving. */
import type { AdmissionInviteCheck } from '@/app/api/invites'
import type { CreationDimension, RoleList, RoleSummary, WorldInfo, WorldSummary } from '@/app/api/worlds'
import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog } from '@/game/sprites/appearance-catalogue'
import { addressOf } from '../catalogue/city-plan'
import { retire } from '../departures'
import { readFields, type Fields } from '../ground/fields'
import { gameTime } from '../ground/game-time'
import { Refusal, refuse } from '../ground/refusal'
import { LOCALES, say, type Locale, type Pair } from '../ground/words'
import { countResidents, inviteIn, refuseSpent } from '../invites'
import { moveIn, newWorld } from '../life/founding'
import type { Account, Invite, Resident, World } from '../memory'
import { cardUntil } from '../readings/account'
import { DIMENSIONS, type Dimension } from '../texts/personality'
import { findResident, newNumber, residentsOf, runningOf, worldOf, type Town } from '../town'
import { entryTo } from './accounts'
import { isOnline, lastActive, mostResidents } from './desk/users'
import { DONE, type Operations, type SignedCall } from './operation'

/**
 * A resident that is moving away is still among world.residents, so lists and counts of who lives
 * here must go through this filter.
 */
const living = ({ residents }: World) => Object.values(residents).filter(({ leaving }) => !leaving)
/**
 * In the language of the account that is looking, not in that of the city.
 */
const homeName = ({ home }: Resident, { locale }: Account) => addressOf(home)[locale]

/**
 * The online count covers all living residents, those without an owner included, whom isOnline
 * always counts as online. The two role lists hold only the caller's own.
 */
function summary(town: Town, account: Account, world: World): WorldSummary {
  const mine = living(world).filter(({ owner }) => owner === account.id)
  return {
    world_id: world.id,
    name: world.name,
    locale: world.locale,
    created_at: world.createdAt,
    game_day: gameTime(world.time).day_number,
    is_paused: world.paused,
    ...countResidents(world),
    online_role_count: living(world).filter((resident) => isOnline(town, resident)).length,
    operate_role_ids: mine.map(({ id }) => id),
    observe_role_ids: [],
    role_summaries: mine.map((resident) => ({ role_id: resident.id, home_name: homeName(resident, account) })),
  }
}

/**
 * Serves both the city's list and the player's own. The first leaves out residents that are moving
 * away; the second keeps them, marked by pending_deletion. The month card is looked up in the
 * account that is looking.
 */
const roleSummary = (town: Town, account: Account, world: World, resident: Resident): RoleSummary => ({
  role_id: resident.id,
  role_name: resident.name,
  world_id: world.id,
  world_name: world.name,
  status: isOnline(town, resident) ? 'online' : 'offline',
  retirement_reason: null,
  pending_deletion: resident.leaving,
  can_operate: resident.owner === account.id,
  access_level: resident.owner === account.id ? 'operate' : 'observe',
  is_player_owned: resident.owner !== null,
  home_name: homeName(resident, account),
  last_active_at: lastActive(town, resident),
  month_card_expires_at: cardUntil(account, resident.id),
})

/**
 * Null means that there is room for one more. Both texts are returned so that the caller picks the
 * language: the role list shows the reason in advance, and createRole refuses with it.
 */
function whyNoMore(town: Town, account: Account): Pair | null {
  const guest = account.email === null
  // Residents that are moving away free their place at once: a registered player with three, one
  // of them leaving, counts as having two and may create another.
  const mine = residentsOf(town, account).filter(({ resident }) => !resident.leaving).length
  const most = mostResidents(account)
  if (mine < most) return null
  return guest
    ? say('A guest has one resident. Register to have more.', '游客只能有一个角色，注册后可以有更多。')
    : say(`You have ${most} residents already.`, `你已经有 ${most} 个角色了。`)
}

function dimension(
  key: string,
  { name, hint, personality, many, options }: Dimension,
  locale: Locale,
): CreationDimension {
  // `many` holds the least and the most choices; without it the dimension takes exactly one. The
  // keys `card` and `mood` are left out entirely when there is nothing to show, since spreading
  // undefined adds no key.
  return {
    key,
    name: name[locale],
    hint: hint[locale],
    personality,
    mode: many ? 'multi' : 'single',
    min: many?.[0] ?? 1,
    max: many?.[1] ?? 1,
    options: Object.entries(options).map(([value, { label, card }]) => ({
      value,
      label: label[locale],
      ...(card && {
        card: {
          gist: card.gist[locale],
          traits: card.traits.map((trait) => trait[locale]),
          quotes: card.quotes.map((quote) => quote[locale]),
          cost: card.cost[locale],
          ...(card.mood && { mood: card.mood[locale] }),
        },
      }),
    })),
  }
}

function tagsIn(body: Fields): Resident['tags'] {
  // The loop follows DIMENSIONS, not the given keys: a dimension that was left out is refused, and
  // a key that isn't known is ignored.
  const given = body.record('tags')
  const tags: Resident['tags'] = {}
  for (const [key, { many: [least, most] = [1, 1], many, options }] of Object.entries(DIMENSIONS)) {
    // A single choice is wrapped into a list so that the same tests fit both kinds. A missing one
    // becomes [undefined] and fails the test for text.
    const chosen = many ? given[key] : [given[key]]
    // With bounds of 1 to 3, an empty list fails on length, and the same value given twice fails
    // because the Set has one entry and the list two. hasOwn keeps inherited names such as
    // 'toString' from counting as options.
    const fits =
      Array.isArray(chosen) &&
      chosen.length >= least &&
      chosen.length <= most &&
      new Set(chosen).size === chosen.length &&
      chosen.every((value): value is string => typeof value === 'string' && Object.hasOwn(options, value))
    if (!fits) return refuse(400, 'Please choose again what your resident is like.', '请重新选择角色的性格与标签。')
    // Stored as a list or as a bare value, to match the kind of dimension.
    tags[key] = many ? chosen : chosen[0]!
  }
  return tags
}

function appearanceIn(body: Fields): Appearance {
  // The nested record gets the same field readers as a body, so a wrong number in it is refused in
  // the same way.
  const look = readFields(body.record('appearance'))
  const { bodies, eyes, hairstyles, outfits, accessories } = appearanceCatalog
  const style = (styles: typeof hairstyles, name: string) => {
    // Styles and variants are numbered from 1, hence the `number - 1` below. The variant's upper
    // bound depends on the style: if style 2 has four variants, 1 to 4 are accepted. The style
    // must be read first, as its range is what makes the `!` hold.
    const number = look.whole(`${name}_style`, 1, styles.length)
    return [number, look.whole(`${name}_variant`, 1, styles[number - 1]!.variants.length)] as const
  }
  const [hair_style, hair_variant] = style(hairstyles, 'hair')
  const [outfit_style, outfit_variant] = style(outfits, 'outfit')
  // The accessory is the only optional part. Without a style its variant is not read either, and
  // both are stored as null.
  const wearsAccessory = look.wholeOr('accessory_style', null) !== null
  const [accessory_style, accessory_variant] = wearsAccessory ? style(accessories, 'accessory') : [null, null]
  return {
    skin: look.whole('skin', 1, bodies.length),
    eyes: look.whole('eyes', 1, eyes.length),
    hair_style,
    hair_variant,
    outfit_style,
    outfit_variant,
    accessory_style,
    accessory_variant,
  }
}

/**
 * The Hangul filler, for one, counts as a letter and would pass the test for letters below while
 * showing nothing. Neither pattern has the g flag, so test() keeps no position between calls.
 */
const UNFIT = /[\p{C}\p{Default_Ignorable_Code_Point}<>]/u // some letters draw nothing
/**
 * Anchored at both ends, so only the whole name is reserved: 'Admin' is refused, 'Adminton' is
 * not.
 */
const RESERVED = /^(admin|administrator|operator|system|support|管理员|系统|客服)$/i

/** A name of one to `longest` characters that people can read. */
function nameIn(body: Fields, longest: number): string {
  const name = body.text('name', 200).trim()
  // Length is measured after trimming and in UTF-16 units, so an emoji takes two or more. At least
  // one letter or digit is needed; a name of punctuation alone is refused.
  const isName = name.length <= longest && /[\p{L}\p{N}]/u.test(name) && !UNFIT.test(name)
  if (!isName || RESERVED.test(name)) refuse(400, 'Please choose another name.', '请换一个名字。')
  return name
}

function refuseTakenName(world: World, name: string) {
  // Looks at all residents, those moving away included, so a name becomes free only when its
  // holder is gone. Case makes no difference.
  const taken = Object.values(world.residents).some((resident) => resident.name.toLowerCase() === name.toLowerCase())
  if (taken) refuse(409, `Somebody called ${name} lives here already.`, `这里已经有一位${name}了。`)
}

/** The invite that lets the newcomer into a full city; none when the city has room. */
function admission(world: World, account: Account, body: Fields): Invite | null {
  // A code that is given is always looked up, even if the city has room: an unknown one is
  // refused, and a good one is returned and then marked as used by createRole.
  const code = body.textOr('invite_code', null, 64)
  if (code !== null) {
    const invite = inviteIn(world, code)
    if (!invite) return refuse(404, 'This invitation does not exist here.', '这里没有这个邀请码。')
    refuseSpent(invite)
    return invite
  }
  const { public_role_count, max_roles } = countResidents(world)
  // The city is full once the count reaches the maximum: at 29 of 30 one more gets in, at 30 of 30
  // an invite is needed.
  if (public_role_count < max_roles) return null
  return account.email === null
    ? refuse(409, 'This city is full.', '这座城市已满。')
    : refuse(409, 'This city is full. You need an invitation.', '这座城市已满，需要邀请码。')
}

function createRole({ town, account, body }: SignedCall) {
  const request = body.text('request_id', 64)
  // A client that sends the same request again, perhaps because the answer was lost, gets the
  // resident made the first time and not a second one. If that resident can't be found any more,
  // the request goes on as a new one.
  const made = Object.hasOwn(account.creations, request) && findResident(town.memory, account.creations[request]!)
  if (made) return entryTo(made.world, made.resident.id)

  const world = worldOf(town, body.text('world_id'))
  const name = nameIn(body, 20)
  const gender = body.oneOf('gender', ['male', 'female'])
  const tags = tagsIn(body)
  const appearance = appearanceIn(body)
  // This and the other refusals stand before moveIn, so a refused request leaves neither a
  // resident nor a used invite behind.
  const why = whyNoMore(town, account)
  // Thrown directly because the reason is already a pair of texts, while refuse takes them one by
  // one.
  if (why) throw new Refusal(409, why)
  const invite = admission(world, account, body)
  refuseTakenName(world, name)

  const { stage, days } = runningOf(town, world)
  const resident = moveIn(stage, days, { name, gender, appearance, tags, owner: account.id })
  // isOnline counts from seenAt, so a new resident is online from the start even before a stream
  // watches it.
  Object.assign(resident, { seenAt: new Date().toISOString(), reads: account.locale })
  // Done once the resident exists, as the invite records its id. The check of invites later gives
  // that id back as used_role_id.
  if (invite) Object.assign(invite, { account: account.id, resident: resident.id })
  // With a plain assignment, a request id of '__proto__' would not become an entry; a computed key
  // in a literal makes it one that hasOwn finds above.
  account.creations = { ...account.creations, [request]: resident.id } // any text is a key this way
  return entryTo(world, resident.id)
}

export const worlds: Operations = {
  'GET /world/list': ({ town, account }) => {
    const all = Object.values(town.memory.worlds).map((world) => ({ world, foreign: world.locale !== account.locale }))
    // Cities in the account's language come first. The sort is stable, so each group keeps its
    // order: for an English account, cities in Chinese, English, Chinese come out as the second,
    // the first, the third.
    const nearest = all.toSorted((a, b) => Number(a.foreign) - Number(b.foreign))
    return { worlds: nearest.map(({ world }) => summary(town, account, world)) }
  },

  'GET /world/{world_id}/info': ({ town, account, path }): WorldInfo => {
    const world = worldOf(town, path.world_id!)
    return { name: world.name, roles: living(world).map((resident) => roleSummary(town, account, world, resident)) }
  },

  'GET /role/world/{world_id}/characters': ({ town, path }) => countResidents(worldOf(town, path.world_id!)),

  'GET /role/list': ({ town, account }): RoleList => ({
    roles: residentsOf(town, account).map(({ world, resident }) => ({
      ...roleSummary(town, account, world, resident),
      appearance: resident.appearance,
    })),
    creation_blocked_reason: whyNoMore(town, account)?.[account.locale] ?? null,
  }),

  'GET /role/creation-tags': ({ town, query }) => {
    // Only the check is wanted; the dimensions don't depend on the city.
    worldOf(town, query.text('world_id'))
    const locale = query.oneOf('locale', LOCALES)
    return { dimensions: Object.entries(DIMENSIONS).map(([key, value]) => dimension(key, value, locale)) }
  },

  'POST /role/create': createRole,

  'POST /role/{role_id}/delete': ({ town, path, body, played }) => {
    const { world, resident } = played(path.role_id!)
    // Spaces around the name are forgiven, but case must match, unlike in the checks for taken
    // names.
    if (body.text('name_confirmation', 200).trim() !== resident.name) {
      refuse(400, 'The name does not match.', '名字不一致。')
    }
    retire(town.memory, { world, resident }, 'player_deleted')
    return DONE
  },

  'POST /world/create': ({ town, account, body }) => {
    // Asked before the body is read, so anyone else gets the 403 whatever they send.
    if (!account.operator) refuse(403, 'Only operators found cities.', '只有管理员可以创建城市。')
    const name = nameIn(body, 20)
    const locale = body.oneOf('locale', LOCALES)
    // City names are unique across languages, whatever the case of their letters.
    const taken = Object.values(town.memory.worlds).some((world) => world.name.toLowerCase() === name.toLowerCase())
    if (taken) refuse(409, 'There is a city of this name.', '已经有同名的城市了。')
    const world = newWorld(`world_${newNumber(town.memory)}`, name, locale)
    // Entered in memory before it is begun, so that a world that is running can also be found by
    // its id.
    town.memory.worlds[world.id] = world
    town.begin(world)
    return DONE
  },

  'POST /admission-invites/check': ({ town, account, body }): AdmissionInviteCheck => {
    const code = body.text('code', 64)
    // The caller gives only a code, so the cities are tried in turn and the first that knows it
    // answers.
    for (const world of Object.values(town.memory.worlds)) {
      const invite = inviteIn(world, code)
      if (!invite) continue
      // The account that used the invite may ask again and learns which resident it went to; for
      // others a spent invite is refused.
      if (invite.account !== account.id) refuseSpent(invite)
      return { world_id: world.id, world_name: world.name, used_role_id: invite.resident }
    }
    return refuse(404, 'This invitation does not exist.', '邀请码不存在。')
  },
}
