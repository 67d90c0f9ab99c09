/*
 * Lists the traits that a new resident can have, and creates a resident from the player's choices.
 * Both sides use `DIMENSIONS`, so the options offered are the ones accepted. Creation first looks
 * for an earlier result of the same request. Otherwise it reads the city, name, gender, tags and
 * appearance, asks whether the account may have another resident, and only then turns to admission
 * and moving in. The new id is finally recorded under the request id, which is what makes a repeat
 * harmless.
 */
import type { CreationDimension } from '@/app/api/roles'
import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog } from '@/game/sprites/looks/appearance-catalogue'
import { findResident, residentsOf, runningOf, worldOf } from '../../backend'
import { Refusal, refuse } from '../../ground/refusal'
import { readFields, type Fields } from '../../ground/request-fields'
import { LOCALES, type Locale } from '../../ground/words'
import { admit } from '../../invites'
import { moveIn } from '../../life/newcomers/moving-in'
import type { Resident } from '../../memory'
import { whyNoMore } from '../../state/account/allowances'
import { DIMENSIONS, type Dimension } from '../../texts/people/personality'
import type { Operations, SignedCall } from '../operation'
import { entryTo } from './entering'
import { nameIn } from './names'

/**
 * Puts a dimension's texts into one language. Without `many`, exactly one option can be chosen, so
 * `min` and `max` are both 1.
 */
function dimension(
  key: string,
  { name, hint, personality, many, options }: Dimension,
  locale: Locale,
): CreationDimension {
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
  const given = body.record('tags')
  const tags: Resident['tags'] = {}
  for (const [key, { many: [least, most] = [1, 1], many, options }] of Object.entries(DIMENSIONS)) {
    // A single choice arrives as a bare value and is wrapped, so that one check serves both kinds.
    // A missing one becomes `[undefined]` and fails the type test.
    const chosen = many ? given[key] : [given[key]]
    // The set refuses duplicates: two equal values give a list of 2 but a set of 1.
    // `Object.hasOwn` keeps inherited names such as "constructor" from passing as options.
    const fits =
      Array.isArray(chosen) &&
      chosen.length >= least &&
      chosen.length <= most &&
      new Set(chosen).size === chosen.length &&
      chosen.every((value): value is string => typeof value === 'string' && Object.hasOwn(options, value))
    if (!fits) return refuse(400, 'Please choose again what your resident is like.', '请重新选择角色的性格与标签。')
    tags[key] = many ? chosen : chosen[0]!
  }
  return tags
}

function appearanceIn(body: Fields): Appearance {
  const look = readFields(body.record('appearance'))
  const { bodies, eyes, hairstyles, outfits, accessories } = appearanceCatalog
  // Styles and variants count from 1, so style 3 is `styles[2]`. The style must be read first,
  // because it decides how many variants are allowed.
  const style = (styles: typeof hairstyles, name: string) => {
    const number = look.whole(`${name}_style`, 1, styles.length)
    return [number, look.whole(`${name}_variant`, 1, styles[number - 1]!.variants.length)] as const
  }
  const [hair_style, hair_variant] = style(hairstyles, 'hair')
  const [outfit_style, outfit_variant] = style(outfits, 'outfit')
  // Accessories are optional. Without a style, both numbers are null and the variant isn't read.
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

function createRole({ backend, account, body }: SignedCall) {
  const request = body.text('request_id', 64)
  // A repeated request leads to the resident it made before, whatever its other fields say now. If
  // that resident can't be found any more, the request goes on as a new one.
  const made = Object.hasOwn(account.creations, request) && findResident(backend.memory, account.creations[request]!)
  if (made) return entryTo(made.world, made.resident.id)

  const world = worldOf(backend, body.text('world_id'))
  const name = nameIn(body, 20)
  const gender = body.oneOf('gender', ['male', 'female'])
  const tags = tagsIn(body)
  const appearance = appearanceIn(body)
  // This comes before `admit`, so an account that may have no more residents is refused before its
  // invitation is looked at.
  const why = whyNoMore(account, residentsOf(backend, account))
  if (why) throw new Refusal(409, why)
  const invite = admit(world, account, body.textOr('invite_code', null, 64))

  const { stage, days } = runningOf(backend, world)
  const resident = moveIn(stage, days, { name, gender, appearance, tags, owner: account.id })
  Object.assign(resident, { seenAt: new Date().toISOString(), reads: account.locale })
  // Ties the invitation to its user. The invitation check reads these two fields, and the
  // resident's id exists only after `moveIn`.
  if (invite) Object.assign(invite, { account: account.id, resident: resident.id })
  // `account.creations[request] = …` would store nothing if the client had chosen the request id "__proto__".
  account.creations = { ...account.creations, [request]: resident.id }
  return entryTo(world, resident.id)
}

export const newResidents: Operations = {
  'GET /role/creation-tags': ({ backend, query }) => {
    // The result isn't used, because the choices are the same in all cities, but an unknown city
    // is refused.
    worldOf(backend, query.text('world_id'))
    const locale = query.oneOf('locale', LOCALES)
    return { dimensions: Object.entries(DIMENSIONS).map(([key, value]) => dimension(key, value, locale)) }
  },

  'POST /role/create': createRole,
}
