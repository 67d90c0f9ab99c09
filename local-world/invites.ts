/** Who may move into a city. A full city needs an invitation code, and each code lets one resident in. */
import { randomInt } from 'node:crypto'
import type { AdmissionInvite } from '@/app/api/admin-records'
import type { WorldCharacterCounts } from '@/app/api/worlds'
import { REAL_DAY } from './ground/game-time'
import { refuse } from './ground/refusal'
import type { Account, Invite, World } from './memory'

/**
 * In real milliseconds, as invites are dated by the real clock and not by game time.
 */
const LIFE = 30 * REAL_DAY

const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789' // no I, O, 0 or 1, which are easily confused

export function newInvite(world: World, id: number, note = ''): string {
  const code = Array.from({ length: 10 }, () => LETTERS[randomInt(LETTERS.length)]).join('')
  world.invites[code] = { id, note, createdAt: new Date().toISOString(), account: null, resident: null, revoked: false }
  return code
}

/**
 * The end is worked out from `createdAt` and not stored, so a new `LIFE` would also move the end
 * of existing invites. One made on 1 March ends on 31 March.
 */
export const expiryOf = ({ createdAt }: Invite) => new Date(Date.parse(createdAt) + LIFE).toISOString()

/**
 * The order counts: an invite that has let somebody in stays 'used', even after its 30 days.
 */
export function statusOf(invite: Invite): AdmissionInvite['status'] {
  if (invite.resident) return 'used'
  if (invite.revoked) return 'revoked'
  return Date.parse(invite.createdAt) + LIFE > Date.now() ? 'available' : 'expired'
}

export const inviteIn = ({ invites }: World, code: string): Invite | undefined => {
  // Codes are stored in capitals, so ' abcd234567 ' finds 'ABCD234567'.
  const key = code.trim().toUpperCase()
  return Object.hasOwn(invites, key) ? invites[key] : undefined
}

export function refuseSpent(invite: Invite) {
  const status = statusOf(invite)
  if (status === 'used') refuse(409, 'This invitation was used already.', '邀请码已被使用。')
  if (status !== 'available') refuse(410, 'This invitation is no longer valid.', '邀请码已失效。')
}

export function revoke(invite: Invite) {
  // An expired invite can still be revoked; a used one can't.
  if (invite.resident) refuse(409, 'This invitation was used already.', '邀请码已被使用。')
  invite.revoked = true
}

/**
 * Invited residents take up no public place. With 12 staying, 3 of them invited, `role_count` is
 * 12 and `public_role_count` is 9, and `admit` compares the 9 with `maxRoles`. Whoever is leaving
 * no longer counts in either.
 */
export function countResidents({ residents, invites, maxRoles }: World): WorldCharacterCounts {
  const invited = new Set(Object.values(invites).map(({ resident }) => resident))
  const staying = Object.values(residents).filter(({ leaving }) => !leaving)
  const uninvited = staying.filter(({ id }) => !invited.has(id))
  return { role_count: staying.length, public_role_count: uninvited.length, max_roles: maxRoles }
}

/** Returns the code's invite, or null if there is no code and the city has room. Otherwise throws a refusal. */
export function admit(world: World, { email }: Account, code: string | null): Invite | null {
  // A code is checked even while the city has room, so a wrong one is refused and not ignored.
  // Nothing is marked here: the invite stays available until its `resident` is set.
  if (code !== null) {
    const invite = inviteIn(world, code)
    if (!invite) return refuse(404, 'This invitation does not exist here.', '这里没有这个邀请码。')
    refuseSpent(invite)
    return invite
  }
  const { public_role_count, max_roles } = countResidents(world)
  if (public_role_count < max_roles) return null
  return email === null
    ? refuse(409, 'This city is full.', '这座城市已满。')
    : refuse(409, 'This city is full. You need an invitation.', '这座城市已满，需要邀请码。')
}
