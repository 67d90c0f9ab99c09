/** Sends the draft to the city, and leads its player to the game however late the answer comes. */
import { ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { submitRoleCreation } from '@/app/api/roles'
import type { RoleEntryGrant } from '@/app/api/select-role'
import { clearAdmissionInvite } from '@/app/session/kept-invites'
import { trackEvent } from '@/app/telemetry/analytics'
import type { useCreateOnce } from '../shared/create-once'
import { useStaying } from '../shared/still-on-screen'
import { useWorldStore } from '../worlds/world-store'
import type { useCreationChecks } from './creation-checks'
import { enterGame, keepCommunityLinks } from './enter-game'
import type { Invitation } from './invitation'
import type { useKeptDraft } from './kept-draft'
import { creationRequest } from './resident-draft'

interface Creation {
  kept: ReturnType<typeof useKeptDraft>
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
  const isAtDoor = ref(false) // they are there, and the game has not opened

  const requestAsShown = () => creationRequest(kept.draft, worldId, invitation.code)

  async function createRole(request = requestAsShown()): Promise<void> {
    let isExpected = true // else the player reads first who has moved in

    async function settle(grant: RoleEntryGrant): Promise<void> {
      newcomer.value = request.name
      isExpected = kept.forgetUnlessChanged(request, requestAsShown())
      clearAdmissionInvite(worldId)
      keepCommunityLinks(grant)
      trackEvent('role.created', { world_id: grant.world_id, joined_existing_world: true })
      // The list of cities knows nothing of this resident.
      if (isStaying()) worlds.reset()
      else if (worlds.isListed) void worlds.loadWorlds()
      await leaveSteps()
    }

    async function enter(grant: RoleEntryGrant): Promise<void> {
      if (isExpected) await enterGame(router, grant, { isNew: true })
      isExpected = true
    }

    await sending.runThenGo('pregame.role_create.ctx_create_role', () => submitRoleCreation(request), enter, settle)
    if (!sending.done.value && invitation.code) void entry.checkInviteCode() // it may be used by now
  }
  watch(
    () => sending.done.value && !sending.busy.value,
    (waits) => (isAtDoor.value ||= waits),
  )

  /** What an earlier visit has sent, and never heard of again. */
  function takeUpUnanswered(): void {
    const sent = submitRoleCreation.unanswered(worldId)
    if (sent) void createRole(...sent.args)
  }
  watch(
    () => entry.state === 'open',
    (isOpen) => isOpen && !sending.busy.value && takeUpUnanswered(),
  )

  return { createRole, newcomer, isAtDoor }
}
