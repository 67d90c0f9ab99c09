/** How operators control who may play: the survey, and invitations to full cities. */
import type { AdmissionInvite, AdmissionInvitePage, SurveyGateSetting } from '@/app/api/admin-records'
import { findResident, newNumber, worldOf, type Backend } from '../../backend'
import { refuse } from '../../ground/refusal'
import { countResidents, expiryOf, newInvite, revoke, statusOf } from '../../invites'
import type { Invite } from '../../memory'
import { DONE, type Operations } from '../operation'

const PAGE = 20

/**
 * An unused invitation has no resident or account, so the lookups use '' and 0 and the name,
 * address and time become null. The time of use isn't kept on the invitation: it is the time when
 * the resident was created, and is null if that resident can't be found.
 */
function inviteRow({ memory }: Backend, code: string, invite: Invite): AdmissionInvite {
  const resident = findResident(memory, invite.resident ?? '')?.resident
  return {
    id: invite.id,
    code,
    status: statusOf(invite),
    note: invite.note,
    created_at: invite.createdAt,
    expires_at: expiryOf(invite),
    used_role_id: invite.resident,
    used_role_name: resident?.name ?? null,
    used_email: memory.accounts[invite.account ?? 0]?.email ?? null,
    used_by_user_id: invite.account,
    used_at: resident?.createdAt ?? null,
  }
}

export const admission: Operations = {
  'GET /admin/survey-gate': ({ backend }): SurveyGateSetting => ({ enabled: backend.memory.surveyRequired }),

  'PUT /admin/survey-gate': ({ backend, body }): SurveyGateSetting => {
    backend.memory.surveyRequired = body.flag('enabled')
    return { enabled: backend.memory.surveyRequired }
  },

  'GET /admin/admission-invites': ({ backend, query }): AdmissionInvitePage => {
    const world = worldOf(backend, query.text('world_id'))
    // Without `before_id` the page starts at the newest. With invitations 1 to 45, the first page
    // has 45 to 26 and returns 26, the next has 25 to 6 and returns 6, and the last has 5 to 1 and
    // returns null. The counts are of the whole world, not of the page.
    const before = query.wholeOr('before_id', Infinity)
    const rows = Object.entries(world.invites)
      .filter(([, { id }]) => id < before)
      .toSorted(([, a], [, b]) => b.id - a.id)
      .map(([code, invite]) => inviteRow(backend, code, invite))
    const items = rows.slice(0, PAGE)
    const { role_count, public_role_count } = countResidents(world)
    return {
      items,
      next_before_id: rows.length > PAGE ? items.at(-1)!.id : null,
      public_role_count,
      invited_role_count: role_count - public_role_count,
      total_role_count: role_count,
    }
  },

  'POST /admin/admission-invites': ({ backend, body }) => {
    const world = worldOf(backend, body.text('world_id'))
    const note = body.textOr('note', '', 200)
    newInvite(world, newNumber(backend.memory), note)
    return DONE
  },

  'POST /admin/admission-invites/{id}/revoke': ({ backend, path }) => {
    // The request names no world, so all are searched. The number in the path is text and is
    // compared as text: '07' doesn't find invitation 7.
    const all = Object.values(backend.memory.worlds).flatMap(({ invites }) => Object.values(invites))
    const invite = all.find(({ id }) => String(id) === path.id)
    if (!invite) return refuse(404, 'This invitation does not exist.', '邀请码不存在。')
    revoke(invite)
    return DONE
  },
}
