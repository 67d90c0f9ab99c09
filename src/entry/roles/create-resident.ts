/** Creates a resident from the draft, and opens its game. */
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
import { useStaying } from '../shared/still-on-screen'
import { useWorldStore } from '../worlds/world-store'
import type { useCreationChecks } from './creation-checks'
import { enterGame, keepCommunityLinks } from './enter-game'
import type { Invitation } from './invitation'
import type { KeptDraft, SentResident } from './kept-draft'
import { creationRequest } from './resident-draft'

interface Creation {
  kept: KeptDraft
  invitation: Invitation
  entry: ReturnType<typeof useCreationChecks>
  sending: Task
  leaveSteps(): Promise<void>
}

const ACTION = 'pregame.role_create.ctx_create_role'

const LOOK_EVERY_MS = 2000

/** Waits for the resident of an earlier request. Returns null if it was not created, and no longer can be. */
async function endOf(earlier: SentResident): Promise<NewcomerGrant | null> {
  for (;;) {
    const made = await lookForNewcomer(earlier)
    const left = earlier.arrivesBy - Date.now()
    const mayCome = left > 0 && left <= MAX_PROCESSING_MS // if longer, the device's clock was set back
    if (made || !mayCome) return made
    await abortableSleep(Math.min(left, LOOK_EVERY_MS))
  }
}

export function useCreateResident(worldId: string, { kept, invitation, entry, sending, leaveSteps }: Creation) {
  const router = useRouter()
  const worlds = useWorldStore()
  const isStaying = useStaying()
  const createdResident = shallowRef<NewcomerGrant | null>(null) // the resident exists, but its game has not opened

  async function createRole(): Promise<void> {
    const request = creationRequest(kept.draft, worldId, invitation.code)
    const beside = entry.ownRoles.map(({ role_id }) => role_id)
    let isLate = false // true when `sending` stops waiting: it announces a later success itself

    /**
     * An unchanged request creates one resident, however often it is sent. A changed one would create a second, so it
     * waits until the result of the earlier one is known.
     */
    async function send(): Promise<NewcomerGrant> {
      const earlier = kept.sent.value
      const said = JSON.stringify([request, beside])
      const same = earlier?.said === said ? earlier : null
      const made = same ? await lookForNewcomer(same) : earlier && (await endOf(earlier))
      if (made) return made
      const note = (arrivesBy: number) => (kept.sent.value = { name: request.name, worldId, beside, said, arrivesBy })
      note(Date.now() + MAX_PROCESSING_MS)
      return submitRoleCreation(request, beside).catch((error: unknown) => {
        const mayComeUntil = error instanceof Unanswered ? Date.now() + MAX_LATE_ARRIVAL_MS : 0
        if (!isHanging(error)) note(Math.max(mayComeUntil, same?.arrivesBy ?? 0))
        throw error
      })
    }

    function settle(grant: NewcomerGrant): void {
      const name = grant.role_name
      kept.settle(name)
      keepCommunityLinks(grant)
      trackEvent('role.created', { world_id: grant.world_id, joined_existing_world: true })
      // The loaded list of cities does not include this resident yet.
      if (isStaying()) return worlds.reset()
      void worlds.loadWorlds()
      if (!isLate) announce({ text: translate('pregame.role_create.created', { name }), isGood: true })
    }

    async function leadOn(grant: NewcomerGrant): Promise<void> {
      if (grant.role_name === request.name) await enter(grant)
      createdResident.value = grant // visible if the game didn't open, or for an earlier request's resident
    }

    await sending.send(ACTION, send, settle, leadOn)
    isLate = true
    if (sending.error.value && invitation.code) void entry.checkInviteCode() // the invitation may be used up by now
  }

  const enter = (grant: NewcomerGrant) =>
    sending.goOn(async () => {
      await leaveSteps()
      await enterGame(router, grant, { isNew: true })
    })

  const enterNewcomer = (grant: NewcomerGrant) => sending.run(ACTION, () => enter(grant))

  return { createRole, createdResident, enterNewcomer }
}
