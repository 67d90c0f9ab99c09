/** Checks every screen that players see before the game, and saves pictures of them in .shots/. */
import type { Page } from 'playwright-core'
import { describe, expect, test } from 'vitest'
import { screenPatterns } from '@/ui-kit/registry/screen-patterns'
import { isNameOf } from '@/ui-kit/registry/screen-words'
import { findCutOff, findViolations } from '../accessibility'
import { startServer, type Client } from '../client'
import { openPlayer, openVisitor, PASSWORD, TEXTS, type PlayerSettings } from '../entry-player'
import { typeInto } from '../typing'

const moving = { reducedMotion: 'no-preference' } as const
/**
 * `satisfies` checks the settings but keeps the literal keys, so `showEntryScreens` accepts no
 * other look names. The English phone and wide looks run with motion, while the others leave that
 * option out.
 */
const LOOKS = {
  'phone-en': { size: 'phone', locale: 'en', options: moving },
  'phone-zh': { size: 'phone', locale: 'zh' },
  'wide-en': { size: 'wide', locale: 'en', options: moving },
  'wide-zh': { size: 'wide', locale: 'zh' },
  'frame-en': { size: 'wide', locale: 'en', options: { viewport: { width: 820, height: 700 } } },
} satisfies Record<string, PlayerSettings>

/** Finds blocks that break the rules of the screen's pattern: in the wrong order, or too many of a kind. */
async function findStrayBlocks(page: Page): Promise<string[]> {
  const pattern = (await page.locator('.screen-shell').getAttribute('data-screen-pattern')) ?? ''
  // Without a known pattern there is no order to compare with, so the search ends here with one
  // trouble. The check also narrows `pattern` to a key of `screenPatterns` for the lookup below.
  if (!isNameOf(screenPatterns, pattern)) return [`no pattern: ${pattern}`]
  const shown = await page
    .locator('.px-pattern > [data-block]')
    .evaluateAll((blocks) => blocks.map((block) => block.getAttribute('data-block')))
  // Builds the row of blocks as it should be from the blocks on the page: in the order of the
  // pattern, with at most `max` of each. A block of the pattern that the page lacks is therefore
  // not reported.
  const allowed = screenPatterns[pattern].blocks.flatMap(({ id, max }) =>
    shown.filter((name) => name === id).slice(0, max),
  )
  // Compares place by place, so one stray block can also mark those after it. If the pattern
  // allows one `a` and then one `b`, the page `a, a, b` is compared with `a, b`: the second `a`
  // and the `b` are both reported.
  return shown.flatMap((name, place) => (name === allowed[place] ? [] : `stray block: ${name}`))
}

/** Defines the tests for one size and language. Each pair has its own test file, so that they run in parallel. */
export async function showEntryScreens(lookName: keyof typeof LOOKS): Promise<void> {
  // The servers start before the tests are defined, so a test file has to await this function at
  // its top level. The tests of one look share `memory` and `faults`, and changes made in one test
  // last into the next.
  const settings = LOOKS[lookName]
  const server = await startServer()
  const withoutGuests = await startServer({ guests: false })
  const { memory, faults, invite, codeFor } = server.city.controls
  const [crowded, roomy] = [memory.worlds.liu_an!, memory.worlds.willow_quay!]
  // The looks `full` and `full-guest` need a city without room, while the residents created in
  // these tests need one with plenty of it.
  crowded.maxRoles = 1
  roomy.maxRoles = 100

  describe(`in the layout ${lookName}, entry screens are accessible, and text of twice the size is not cut off`, () => {
    // Buttons, fields and texts are found by their words in the language of the look, so the same
    // steps work in English and Chinese.
    const { pregame, guest, account } = TEXTS[settings.locale]

    function tour({ page, shot }: Client) {
      return {
        page,
        // Resolves the path against the address of the open page, so a tour stays on the server it
        // began on, with or without guests.
        go: (path: string) => page.goto(new URL(path, page.url()).href),
        click: (name: string) => page.getByRole('button', { name, exact: true }).click(),
        fill: (label: string, text: string) => typeInto(page.getByLabel(label, { exact: true }), text),
        /** Waits for a text of the screen, then checks the whole screen and saves a picture. */
        async look(name: string, text: string) {
          await page.getByText(text).first().waitFor()
          const troubles = [await findStrayBlocks(page), await findViolations(page), await findCutOff(page)].flat()
          // The picture is taken before the expectation, so a screen with troubles has one too.
          await shot(`entry-${name}-${lookName}`)
          // A soft expectation marks the test as failed but lets it go on, so one bad screen
          // doesn't hide the troubles of later ones. The name in front tells which screen they
          // belong to.
          expect.soft([name, ...troubles]).toEqual([name])
        },
      }
    }

    test('the screens for signing up', async () => {
      const { page, go, click, fill, look } = tour(await openVisitor(withoutGuests, '/', settings))
      const email = `ann-${lookName}@example.com`
      await page.locator('.intro-over').waitFor()
      await look('login', pregame.login.tagline)
      await go('/auth/complete-signup')
      await look('restart-signup', pregame.auth.restart_signup)
      await go('/?tab=register&reason=expired')
      await look('register', pregame.login.notice_session_expired)
      await fill(pregame.login.email_label, email)
      await click(pregame.login.register_submit)
      await look('complete-signup', email)
      // Pressed with the fields still unfilled, to bring up the refusal with the rule for the
      // code. The same button is pressed again once they are filled.
      await click(pregame.auth.create_account)
      await look('complete-signup-refused', pregame.auth.code_rule)
      // This sign-up runs on the server without guests, so the code must come from that server's
      // controls. The `codeFor` taken out above belongs to the other server.
      await fill(pregame.auth.verification_code, withoutGuests.city.controls.codeFor(email))
      for (const label of [pregame.auth.new_password, pregame.auth.confirm_password]) await fill(label, PASSWORD)
      await click(pregame.auth.create_account)
      await look('data-use', pregame.ai_data.purpose)
      await click(pregame.ai_data.allow)
      await look('welcome', pregame.guide.notice_text)
    })

    test('the screens for guests', async () => {
      const { go, click, look } = tour(await openVisitor(server, '/', settings))
      await look('login-guests', guest.play_hint)
      await go('/?reason=expired')
      await look('login-expired', pregame.login.notice_session_expired)
      // Queued before the guest starts, so that the list of worlds comes back empty and the guest
      // has to wait instead of entering a city.
      faults.requests.push({ path: '/world/list', body: { worlds: [] } })
      await click(guest.start)
      await look('data-use-guest', guest.data_use_choice)
      await click(pregame.ai_data.allow)
      await look('guest-waiting', guest.full)
      await click(account.title)
      await look('account-guest', guest.limits)
      await click(guest.keep)
      await look('login-keep', guest.register_limits)
      await go(`/world/${crowded.id}/create-role`)
      await look('full-guest', guest.city_full)
    })

    test('the lists of cities and residents, and the screens for creating a resident', async () => {
      const client = await openPlayer(server, '/worlds', settings)
      const { page, go, click, fill, look } = tour(client)
      await look('worlds', roomy.name)
      await go(`/world/${crowded.id}/create-role`)
      await look('full', pregame.invitation.hint)
      await go(`/worlds/${roomy.id}/roles`)
      await look('roles-empty', pregame.role_select.empty_hint_create)
      await click(pregame.role_select.create_role)
      await look('appearance', pregame.appearance.step1_title)
      // Goes on without having chosen an appearance, to reach the personality screen while its
      // portrait is empty. The tour then steps back and randomizes one for the later screens.
      await click(pregame.role_create.next_step)
      await look('personality-empty', pregame.personality.portrait_empty)
      await click(pregame.role_create.back_btn)
      await click(pregame.role_create.randomize)
      await click(pregame.invitation.entry)
      await fill(pregame.invitation.code, invite(roomy.id))
      await click(pregame.invitation.continue)
      await look('appearance-invited', pregame.invitation.cancel)
      // The invitation is given up again, so the tour goes on to the personality screen without
      // it.
      await click(pregame.invitation.cancel)
      await click(pregame.role_create.next_step)
      await look('personality', pregame.personality.cost_label)
      await click(pregame.role_create.next_step)
      await look('profile', pregame.role_create.step2_label)

      // Set just before the resident is created, because the link brings up one more screen
      // between creation and the game.
      roomy.communityLink = 'https://community.example/willow-quay'
      await click(pregame.role_create.create)
      await look('community-link', pregame.community.link_body)
      await click(pregame.community.enter_game)
      // The address with `role_id` shows that the game has been entered. Leaving earlier could
      // interrupt that, and the list of residents opened next needs the new one.
      await page.waitForURL(/\/world\/willow_quay\?role_id=/)
      await go(`/worlds/${roomy.id}/roles`)
      // Unlike `click`, this also matches a button whose name merely contains the text.
      await page.getByRole('button', { name: pregame.role_select.access_operate }).click()
      await look('roles', pregame.role_select.create_another)
      // Opens the question whether to delete. The test ends there, so the resident is not deleted.
      await click(pregame.role_select.delete_role)
      await look('role-delete', pregame.role_select.delete_confirm)
    })

    test('the screens on which operators see and create cities', async () => {
      const client = await openPlayer(server, '/worlds', { ...settings, operator: true })
      const { go, click, look } = tour(client)
      // The 503 queued further down causes an error in the browser, so its pattern has to be on
      // the list of expected ones before that.
      client.expected.push(/world\/list .*503/)
      await look('worlds-operator', roomy.name)
      await click(pregame.lobby.create_world)
      await look('world-creation', pregame.world_create.locale_hint)
      faults.requests.push({ path: '/world/list', status: 503, body: {} })
      await go('/worlds')
      await look('worlds-failed', pregame.lobby.load_error_title)
    })

    test('the community page, the survey, and the account with its deletion', async () => {
      const client = await openPlayer(server, '/community-group', settings)
      const { go, click, fill, look } = tour(client)
      await look('community-empty', pregame.community.empty_hint)
      await go('/community-group?world_id=liu_an&qr_url=/assets/ui/login_hero.png&redirect=/worlds')
      await look('community-code', pregame.community.save_hint)

      await go('/survey')
      await look('survey-closed', pregame.survey.gate_closed_text)
      // The first visit showed the survey closed. Both changes are made on the server before the
      // page is loaded again, so the second visit can show the form.
      memory.surveyRequired = true
      server.city.controls.age(client.email, 2)
      await go('/survey')
      await look('survey', pregame.survey.submit)
      // The form is already on the page, so it stays usable. Resetting the flag keeps the survey
      // from being required in tests that use this server afterwards.
      memory.surveyRequired = false
      await click(pregame.survey.submit)
      await look('survey-unanswered', pregame.survey.submit_error_required)

      await go('/account')
      await look('account', client.email)
      await click(account.delete)
      await look('account-delete', pregame.account_delete.body_roles)
      await fill(pregame.account_delete.password_label, PASSWORD)
      // Deletion comes last, since the steps before it need the account.
      await click(pregame.account_delete.confirm)
      await look('account-deleted', pregame.account_delete.done_body)
    })

    test('the screens for resetting a password', async () => {
      const client = await openPlayer(server, '/auth/forgot-password', settings)
      const { click, fill, look } = tour(client)
      await look('forgot-password', pregame.auth.forgot_password_description)
      await fill(pregame.login.email_label, client.email)
      await click(pregame.auth.send_reset)
      // Waiting for the notice that the code was sent also makes sure that there is a code for
      // `codeFor` to read.
      await look('new-password', pregame.auth.code_sent)
      await fill(pregame.auth.verification_code, codeFor(client.email))
      for (const label of [pregame.auth.new_password, pregame.auth.confirm_password]) await fill(label, PASSWORD)
      await click(pregame.auth.reset_submit)
      await look('password-reset', pregame.auth.reset_done)
    })
  })
}
