/** The screens before the game, in the order in which players meet them. */
import type { Controls } from '../../local-world/city'
import { PASSWORD } from '../entry-player'
import { type PageActions, says, tab } from './page-actions'

export interface Player extends PageActions {
  email: string
  controls: Controls
}

const LONG_NAME = 'Wilhelmina Featherby' // no name may be longer

/** A screen, and the steps that lead to it from the screen before. */
export type Stop = [screen: string, go: (player: Player) => Promise<void>]

export const SIGNING_UP: Stop[] = [
  ['entry.login', ({ settle }) => settle()],
  ['flow.forgot-password', ({ press }) => press(says('pregame.login.forgot_password'))],
  ['entry.login+register', ({ press }) => press(says('pregame.auth.back'), tab('register'))],
  [
    'flow.complete-signup',
    async ({ write, press, email }) => {
      await write('pregame.login.email_label', email)
      await press(says('pregame.login.register_submit'))
    },
  ],
  [
    'entry.ai-data-use',
    async ({ write, press, email, controls }) => {
      await write('pregame.auth.verification_code', controls.codeFor(email))
      for (const field of ['new_password', 'confirm_password']) await write(`pregame.auth.${field}`, PASSWORD)
      await press(says('pregame.auth.create_account'))
    },
  ],
  ['entry.welcome', ({ press }) => press(says('pregame.ai_data.allow'))],
  ['entry.worlds', ({ press }) => press(says('pregame.guide.enter'))],
  ['entry.account', ({ press }) => press(says('pregame.lobby.account'))],
  ['gate.account-delete', ({ press }) => press(says('account.delete'))],
]

export const MOVING_IN: Stop[] = [
  [
    'flow.create-role',
    async ({ press, controls, locale }) => {
      const city = Object.values(controls.memory.worlds).find((world) => world.locale === locale)!
      city.communityLink = 'https://community.example/' // shown after moving in
      await press(says('pregame.account_delete.back'), says('account.back'), `.world-card:has-text("${city.name}")`)
    },
  ],
  [
    'flow.create-role+personality',
    ({ press }) => press(says('pregame.role_create.randomize'), says('pregame.role_create.next_step')),
  ],
  ['flow.create-role+profile', ({ press }) => press(says('pregame.role_create.next_step'))],
  [
    'gate.community',
    async ({ write, press }) => {
      await write('pregame.role_create.name_label', LONG_NAME)
      // Picks the first origin, a village, so that the resident has a farm.
      await press('.profile__options button', says('pregame.role_create.create'))
    },
  ],
]

export const ENTERING: Stop[] = [['surface.recap', ({ press }) => press(says('pregame.community.enter_game'))]]

/** Leaves the game, and meets the survey that is due before entering it again. */
export const COMING_BACK: Stop[] = [
  [
    'entry.world-roles',
    ({ press }) => press('.more', says('chrome.topbar.back_to_role_select'), says('chrome.topbar.confirm')),
  ],
  [
    'gate.survey',
    async ({ page, settle, controls, email }) => {
      controls.memory.surveyRequired = true
      controls.age(email, 2)
      await page.reload()
      await settle()
    },
  ],
]

export const AS_GUEST: Stop[] = [
  ['entry.login', ({ settle }) => settle()],
  [
    'entry.ai-data-use+guest',
    ({ press, controls }) => {
      controls.faults.requests.push({ path: '/world/list', body: { worlds: [] } }) // no city has room for a guest
      return press(says('guest.start'))
    },
  ],
  ['entry.guest', ({ press }) => press(says('pregame.ai_data.allow'))],
  ['entry.account+guest', ({ press }) => press(says('account.title'))],
]

export const AS_OPERATOR: Stop[] = [
  ['entry.worlds+operator', ({ settle }) => settle()],
  ['flow.create-world', ({ press }) => press(says('pregame.lobby.create_world'))],
]
