/** Sends the draft to the city, and leads its player to the game however late the answer comes. */
import { ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import type { RoleEntryGrant } from '@/app/api/select-role'
import { submitRoleCreation } from '@/app/api/worlds'
import { clearAdmissionInvite } from '@/app/routes/entry-links'
import { isGuest } from '@/app/session/session'
import { trackEvent } from '@/app/telemetry/analytics'
import type { useErrand } from '../shared/errand'
import { useStaying } from '../shared/staying'
import { useWorldStore } from '../worlds/world-store'
import type { Admission } from './admission'
import type { useCreationChecks } from './creation-checks'
import { enterGame, keepCommunityLinks } from './enter-game'
import type { useKeptDraft } from './kept-draft'
import { creationRequest } from './resident-draft'

interface Creation {
  kept: ReturnType<typeof useKeptDraft>
  admission: Admission
  entry: ReturnType<typeof useCreationChecks>
  errand: ReturnType<typeof useErrand>
  leaveSteps(): Promise<void>
}

export function useMovingIn(worldId: string, { kept, admission, entry, errand, leaveSteps }: Creation) {
  const router = useRouter()
  const worlds = useWorldStore()
  const isStaying = useStaying()
  const newcomer = ref('') // the name of whom the city has taken in
  const isAtDoor = ref(false) // they are there, and the game has not opened

  const requestAsShown = () => creationRequest(kept.draft, worldId, admission.code)

  async function createRole(request = requestAsShown()): Promise<void> {
    let isExpected = true // else the player reads first who has moved in

    async function settle(grant: RoleEntryGrant): Promise<void> {
      newcomer.value = request.name
      isExpected = JSON.stringify(request) === JSON.stringify(requestAsShown())
      if (isExpected) kept.forgetDraft() // other choices are there for the next one
      clearAdmissionInvite(worldId)
      keepCommunityLinks(grant)
      trackEvent('role.created', { world_id: grant.world_id, joined_existing_world: true })
      // The list of cities knows nothing of this resident.
      if (isStaying()) worlds.reset()
      else if (worlds.isListed) void worlds.loadWorlds()
      await leaveSteps()
    }

    async function enter(grant: RoleEntryGrant): Promise<void> {
      if (isExpected) await enterGame(router, grant, isGuest() ? { surface: 'fishtank' } : {})
      isExpected = true
    }

    await errand.runThenGo('pregame.role_create.ctx_create_role', () => submitRoleCreation(request), enter, settle)
    if (!errand.done.value && admission.code) void entry.checkInviteCode() // it may be used by now
  }
  watch(
    () => errand.done.value && !errand.busy.value,
    (waits) => (isAtDoor.value ||= waits),
  )

  /** What an earlier visit has sent, and never heard of again. */
  function takeUpUnanswered(): void {
    const sent = submitRoleCreation.unanswered(worldId)
    if (sent) void createRole(...sent.args)
  }
  watch(
    () => entry.state === 'open',
    (isOpen) => isOpen && !errand.busy.value && takeUpUnanswered(),
  )

  return { createRole, newcomer, isAtDoor }
}
