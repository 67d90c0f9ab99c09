/** Sends the draft to the city, and leads its player to the game. */
import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { submitRoleCreation, type NewcomerGrant } from '@/app/api/roles'
import { translate } from '@/app/messages/catalogue'
import { announce } from '@/app/sending/news'
import { clearWorldEntryRequest } from '@/app/session/kept-invites'
import { trackEvent } from '@/app/telemetry/analytics'
import type { useCreateOnce } from '../shared/create-once'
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
  sending: ReturnType<typeof useCreateOnce>
  leaveSteps(): Promise<void>
}

export function useCreateResident(worldId: string, { kept, invitation, entry, sending, leaveSteps }: Creation) {
  const router = useRouter()
  const worlds = useWorldStore()
  const isStaying = useStaying()
  const newcomer = ref('') // the name of whom the city has taken in

  async function createRole(): Promise<void> {
    const request = creationRequest(kept.draft, worldId, invitation.code)
    const neighbours = entry.ownRoles.map(({ role_id }) => role_id)
    let isLate = false // then the house tells of it

    function settle(grant: NewcomerGrant): void {
      const name = grant.role_name
      newcomer.value = name
      kept.forget(name)
      clearWorldEntryRequest(worldId)
      keepCommunityLinks(grant)
      trackEvent('role.created', { world_id: grant.world_id, joined_existing_world: true })
      // The list of cities knows nothing of this resident.
      if (isStaying()) return worlds.reset()
      void worlds.loadWorlds()
      if (!isLate) announce({ text: translate('pregame.role_create.created', { name }), isGood: true })
    }

    async function go(grant: NewcomerGrant): Promise<void> {
      if (grant.role_name !== request.name && !sending.isStuck.value) return // they first read who it is
      await leaveSteps()
      await enterGame(router, grant, { isNew: true })
    }

    kept.draft.sentBeside = neighbours
    await sending.create(
      'pregame.role_create.ctx_create_role',
      request.name,
      () => submitRoleCreation(request, neighbours),
      settle,
      go,
    )
    isLate = true
    if (sending.error.value && invitation.code) void entry.checkInviteCode() // it may be used by now
  }

  return { createRole, newcomer }
}
