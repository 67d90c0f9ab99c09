/** Sends the draft to the city, and leads its player to the game. */
import { shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { lookForNewcomer, type Newcomer, submitRoleCreation, type NewcomerGrant } from '@/app/api/roles'
import { translate } from '@/app/messages/catalogue'
import { announce } from '@/app/sending/news'
import { BUSY_MS, keepLooking } from '@/app/sending/outcome'
import { Unanswered } from '@/app/sending/unanswered'
import { trackEvent } from '@/app/telemetry/analytics'
import { withinLimit } from '@/app/waiting/time-limit'
import type { Task } from '../shared/one-task-at-a-time'
import { useStaying } from '../shared/still-on-screen'
import { useWorldStore } from '../worlds/world-store'
import type { useCreationChecks } from './creation-checks'
import { enterGame, keepCommunityLinks } from './enter-game'
import type { Invitation } from './invitation'
import type { KeptDraft } from './kept-draft'
import { creationRequest } from './resident-draft'

interface Creation {
  kept: KeptDraft
  invitation: Invitation
  entry: ReturnType<typeof useCreationChecks>
  sending: Task
  leaveSteps(): Promise<void>
}

const ACTION = 'pregame.role_create.ctx_create_role'

/** Under another name they would be somebody else: a busy backend may still take in the first. */
const untilKnown = (newcomer: Newcomer): Promise<NewcomerGrant | null> =>
  withinLimit(BUSY_MS, () =>
    keepLooking(
      () => lookForNewcomer(newcomer),
      newcomer.at,
      () => true,
    ),
  ).catch(() => null)

export function useCreateResident(worldId: string, { kept, invitation, entry, sending, leaveSteps }: Creation) {
  const router = useRouter()
  const worlds = useWorldStore()
  const isStaying = useStaying()
  const atDoor = shallowRef<NewcomerGrant | null>(null) // has moved in, and the game has not opened

  async function createRole(): Promise<void> {
    const request = creationRequest(kept.draft, worldId, invitation.code)
    const beside = entry.ownRoles.map(({ role_id }) => role_id)
    let isLate = false // then the house tells of it

    async function send(): Promise<NewcomerGrant> {
      const earlier = kept.sent.value
      const isOther = earlier && earlier.name !== request.name
      const made = earlier && ((await lookForNewcomer(earlier)) ?? (isOther ? await untilKnown(earlier) : null))
      if (made) return made
      const newcomer = { name: request.name, worldId, beside, at: Date.now() }
      kept.sent.value = newcomer
      return submitRoleCreation(request, beside).catch((error: unknown) => {
        if (!(error instanceof Unanswered)) kept.sent.value = { ...newcomer, at: 0 } // nothing more will come of it
        throw error
      })
    }

    function settle(grant: NewcomerGrant): void {
      const name = grant.role_name
      kept.settle(name)
      keepCommunityLinks(grant)
      trackEvent('role.created', { world_id: grant.world_id, joined_existing_world: true })
      // The list of cities knows nothing of this resident.
      if (isStaying()) return worlds.reset()
      void worlds.loadWorlds()
      if (!isLate) announce({ text: translate('pregame.role_create.created', { name }), isGood: true })
    }

    async function leadOn(grant: NewcomerGrant): Promise<void> {
      if (grant.role_name === request.name) await enter(grant)
      atDoor.value = grant // else they first read who it is
    }

    await sending.send(ACTION, send, settle, leadOn)
    isLate = true
    if (sending.error.value && invitation.code) void entry.checkInviteCode() // it may be used by now
  }

  const enter = (grant: NewcomerGrant) =>
    sending.goOn(async () => {
      await leaveSteps()
      await enterGame(router, grant, { isNew: true })
    })

  const enterNewcomer = (grant: NewcomerGrant) => sending.run(ACTION, () => enter(grant))

  return { createRole, atDoor, enterNewcomer }
}
