import { shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { lookForNewcomer, submitRoleCreation, type NewcomerGrant } from '@/app/api/roles'
import { abortableSleep } from '@/app/http/retry'
import { translate } from '@/app/messages/catalogue'
import { isHanging } from '@/app/sending/failure'
import { announce } from '@/app/sending/news'
import { MAX_LATE_ARRIVAL_MS, MAX_PROCESSING_MS } from '@/app/sending/outcome'
import { Unanswered } from '@/app/sending/unanswered'
import { trackEvent } from '@/app/telemetry/analytics'
import type { Task } from '../shared/one-task-at-a-time'
import { useStillOnScreen } from '../shared/still-on-screen'
import { useWorldStore } from '../worlds/world-store'
import type { useCreationChecks } from './creation-checks'
import { keepCommunityLinks, openGameScreen } from './enter-role'
import type { Invitation } from './invitation'
import type { KeptDraft, SentResident } from './kept-draft'
import { creationRequest } from './resident-draft'

interface Creation {
  kept: KeptDraft
  invitation: Invitation
  checks: ReturnType<typeof useCreationChecks>
  sending: Task
  leaveSteps(): Promise<void>
}

const ACTION = 'pregame.role_create.ctx_create_role'

const LOOK_EVERY_MS = 2000

/** Waits until an earlier request has created its resident. Returns null when that can no longer happen. */
async function waitForResident(earlier: SentResident): Promise<NewcomerGrant | null> {
  for (;;) {
    const made = await lookForNewcomer(earlier)
    const left = earlier.arrivesBy - Date.now()
    const mayCome = left > 0 && left <= MAX_PROCESSING_MS // if longer, the device's clock was set back
    if (made || !mayCome) return made
    await abortableSleep(Math.min(left, LOOK_EVERY_MS))
  }
}

export function useCreateResident(worldId: string, { kept, invitation, checks, sending, leaveSteps }: Creation) {
  const router = useRouter()
  const worlds = useWorldStore()
  const isStillOnScreen = useStillOnScreen()
  const createdResident = shallowRef<NewcomerGrant | null>(null) // the resident exists, but its game has not opened

  async function createRole(): Promise<void> {
    const request = creationRequest(kept.draft, worldId, invitation.code)
    const beside = checks.ownRoles.map(({ role_id }) => role_id)
    let isLate = false // true after `sending.send`, which announces a late success itself

    /**
     * Sends the request. But if an earlier request has already created a resident, returns that resident instead.
     * `submitRoleCreation` alone could create a second resident, because it forgets the id of an unanswered request
     * after a new sign-in, and sometimes after a reload. If the player has changed the draft since the earlier request,
     * `send` first waits until the result of the earlier request is known.
     */
    async function send(): Promise<NewcomerGrant> {
      const earlier = kept.sent.value
      const requestJson = JSON.stringify([request, beside])
      const same = earlier?.requestJson === requestJson ? earlier : null
      const made = same ? await lookForNewcomer(same) : earlier && (await waitForResident(earlier))
      if (made) return made
      const store = (arrivesBy: number) =>
        (kept.sent.value = { name: request.name, worldId, beside, requestJson, arrivesBy })
      store(Date.now() + MAX_PROCESSING_MS)
      return submitRoleCreation(request, beside).catch((error: unknown) => {
        const mayComeUntil = error instanceof Unanswered ? Date.now() + MAX_LATE_ARRIVAL_MS : 0
        if (!isHanging(error)) store(Math.max(mayComeUntil, same?.arrivesBy ?? 0))
        throw error
      })
    }

    function settle(grant: NewcomerGrant): void {
      const name = grant.role_name
      kept.settle(name)
      keepCommunityLinks(grant)
      trackEvent('role.created', { world_id: grant.world_id, joined_existing_world: true })
      // The loaded list of cities lacks the new resident. If the player has gone to another page, the list is loaded
      // again at once, because that page may show it.
      if (isStillOnScreen()) return worlds.reset()
      void worlds.loadWorlds()
      if (!isLate) announce({ text: translate('pregame.role_create.created', { name }), isGood: true })
    }

    async function openGame(grant: NewcomerGrant): Promise<void> {
      if (grant.role_name === request.name) await enter(grant)
      // Replaces the form by a notice with a button that opens the game. The player sees it only if `enter` has failed,
      // or was skipped because an earlier request had created a resident with another name.
      createdResident.value = grant
    }

    await sending.send(ACTION, send, settle, openGame)
    isLate = true
    if (sending.error.value && invitation.code) void checks.checkInviteCode() // the invitation may be used up by now
  }

  const enter = (grant: NewcomerGrant) =>
    sending.goOn(async () => {
      await leaveSteps()
      await openGameScreen(router, grant, { isNew: true })
    })

  const enterNewcomer = (grant: NewcomerGrant) => sending.run(ACTION, () => enter(grant))

  return { createRole, createdResident, enterNewcomer }
}
