/*
 * Mounts the phone's news panel in a scripted world, where functions keyed by path answer the
 * requests, and checks what its tabs show. Each test calls openNews first and then clicks buttons
 * by their text. Replacing an entry of `answers` changes what later requests get, while slow
 * answers already on their way still arrive, so loads can overlap.
 */
import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { expect, onTestFinished, test } from 'vitest'
import { useBulletinStore } from '@/game/core/stores/bulletin-store'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { useUiStore } from '@/game/navigation/ui-store'
import ReportSheet from '@/game/shared/moderation/ReportSheet.vue'
import { useNewspaperStore } from './newspaper-store'
import PhoneNewsPanel from './PhoneNewsPanel.vue'

const ISSUES = '/game/newspaper/issues'
const BOARD = '/world/w1/bulletins'

/**
 * Odd days have a headline by bo and even days one by lena, so blocking bo hides the headline of
 * day 9. The last day is the cursor for older issues, so days go newest first.
 */
const issuesOf = (days: number[], has_more = true) => ({
  issues: days.map((day) => ({
    report_day: day,
    headline: `Headline ${day}`,
    headline_author_role_id: day % 2 ? 'bo' : 'lena',
    article_count: 3,
  })),
  has_more,
  next_before_day: days.at(-1),
})
const articlesBy = (...authors: string[]) => ({
  issue: {
    articles: authors.map((by, id) => ({
      article_id: id,
      title: `Story of ${by}`,
      author_name: by,
      author_role_id: by,
      paragraphs: [],
    })),
  },
})
/**
 * The expected preview collapses whitespace and keeps 48 characters: bulletin 1, "a " and 46
 * letters, just fits, while bulletin 2 has one letter more and ends in an ellipsis.
 */
const boardOf = (...ids: number[]) => ({
  bulletins: ids.map((id) => ({ bulletin_id: id, title: `Bulletin ${id}`, content: `a \n ${'b'.repeat(45 + id)}` })),
  campaigns: [],
})
/**
 * Delivers the answer a second after the request, which leaves time to switch tabs or roles
 * meanwhile.
 */
const slowly = (answer: object) => () => new Promise((resolve) => setTimeout(resolve, 1000, answer))

async function openNews(answers: Parameters<typeof enterScriptedWorld>[0]) {
  localStorage.clear()
  const world = await enterScriptedWorld({ [BOARD]: () => boardOf(), ...answers })
  const ui = useUiStore()
  await ui.openPhoneApp('news')
  const panel = mount(PhoneNewsPanel)
  onTestFinished(async () => {
    panel.unmount()
    await wait(5000) // until Vue's timer for its developer tools has ended
  })
  await wait()
  async function press(name: string) {
    await panel
      .findAll('button')
      .find((button) => button.text().includes(name))!
      .trigger('click')
    await wait()
  }
  return { ...world, panel, press }
}

test('a bulletin counts as read once displayed, but stays marked as new until the tab is left', async () => {
  const { answers, panel, press } = await openNews({ [BOARD]: () => boardOf(2, 1) })
  const board = useBulletinStore()
  const previews = panel.findAll('.px-disclosure__meta').map((meta) => meta.text())
  expect(previews).toEqual([`a ${'b'.repeat(46)}…`, `a ${'b'.repeat(46)}`])
  expect([board.unreadCount, panel.findAll('.px-disclosure.tone-info').length]).toEqual([0, 2])

  await press('Events')
  await press('Bulletins')
  answers[BOARD] = () => boardOf(3, 2) // as many bulletins as before, one of them new
  await board.load('w1')
  await wait()
  const marked = () => [board.unreadCount, panel.findAll('.px-disclosure.tone-info').length]
  expect(marked()).toEqual([0, 1])

  await press('Events')
  // Bulletin 4 arrives while another tab is open. The next load is still pending when its tab
  // opens and then fails, so the bulletin must stay unread.
  answers[BOARD] = () => boardOf(4, 3)
  await board.load('w1')
  answers[BOARD] = slowly(refusal(400, 'No board')())
  void board.load('w1')
  await press('Bulletins')
  await wait(1000)
  expect(panel.text()).toContain('No board')
  expect(board.unreadCount, 'an error has hidden it').toBe(1)
  answers[BOARD] = () => boardOf(4, 3)
  await press('Retry')
  expect(marked()).toEqual([0, 1])
})

test('a newspaper issue hides articles by blocked authors, and a failed load can be retried', async () => {
  const { answers, askedFor, panel, press } = await openNews({
    '/game/blocks': () => ({ roles: [{ role_id: 'bo' }] }),
    [ISSUES]: () => issuesOf([9], false),
    [`${ISSUES}/9`]: refusal(400, 'No line'),
  })
  await press('Daily')
  await press('Headline hidden')
  // Before the articles load, the blocked headline's story is taken off the 3 reported. Once they
  // have loaded, only mei's is left to count.
  expect(panel.text()).toMatch(/Stories this issue: 2.*No line/s)

  answers[`${ISSUES}/9`] = () => articlesBy('bo', 'bo', 'mei')
  await press('Retry')
  // Folds and unfolds the issue, which must not load it again: the two requests counted below are
  // the refused one and the retry.
  await press('day 9')
  await press('day 9')
  expect(panel.text()).toMatch(/Stories this issue: 1.*Story of mei/s)
  expect(panel.text()).not.toMatch(/Story of bo|Report|Headline 9|No line/)
  await press('Events')
  await press('Daily')
  expect(panel.text(), 'what is unfolded stays so').toContain('Story of mei')
  expect(askedFor(`${ISSUES}/9`)).toHaveLength(2)
})

test('the newspaper is not stuck loading after a tab switch, and a role switch discards its articles', async () => {
  const { answers, panel, press } = await openNews({
    [ISSUES]: () => issuesOf([8, 7]),
    [`${ISSUES}/8`]: slowly(articlesBy('lena')),
    [`${ISSUES}/7`]: slowly(articlesBy('ada')),
  })
  const paper = useNewspaperStore()
  await press('Daily')
  // Two requests are pending during the tab switch. The late page of older issues must not join
  // the list (2 issues, not 4), but the late articles of day 8 must be kept.
  answers[ISSUES] = slowly(issuesOf([6, 5]))
  await press('Older issues')
  await press('day 8')
  await press('Events')
  answers[ISSUES] = () => issuesOf([8, 7])
  await press('Daily')
  await wait(1000)
  expect(panel.get('.px-load-more').attributes('disabled')).toBeUndefined()
  expect([paper.issues.length, paper.isIssueLoading(8), paper.articlesFor(8).length]).toEqual([2, false, 1])

  await press('day 7')
  // The role changes while day 7 is loading, so its articles must be dropped when they arrive.
  void paper.load('bo')
  await wait(1000)
  expect([paper.articlesFor(8), paper.articlesFor(7)]).toEqual([[], []])
})

test('"Older issues" extends the newspaper list; an issue shows that it loads until its own articles arrive', async () => {
  const { panel, press } = await openNews({
    [ISSUES]: ({ before_day }) => (before_day === '7' ? issuesOf([6], false) : issuesOf([8, 7])),
    [`${ISSUES}/8`]: slowly(articlesBy('lena')),
    [`${ISSUES}/7`]: slowly(articlesBy('ada')),
  })
  for (const name of ['Daily', 'Older issues', 'day 8']) await press(name)
  // No capital O after day 6 means that the "Older issues" button is gone, as that page came with
  // has_more false.
  expect(panel.text()).toMatch(/day 8.*day 7.*day 6[^O]*$/s)
  // Day 8 answers 1000 ms after its click, day 7 about 500 ms later. At about 1100 ms only day 8
  // has arrived; a loading flag shared by both issues would already be cleared.
  await wait(500)
  await press('day 7')
  await wait(600)
  expect(panel.find('.px-disclosure [role=status]').exists()).toBe(true)
})

test('the news tabs show load errors instead of an empty state', async () => {
  const { answers, panel, press } = await openNews({ [BOARD]: refusal(400, 'No board'), [ISSUES]: () => issuesOf([8]) })
  for (const tab of ['Bulletins', 'Events']) {
    await press(tab)
    expect(panel.get('.px-section').text()).toMatch(/No board\s*Retry$/)
  }
  // The score is what 0.1 + 0.2 gives in floating point. The prize of 0 must not be shown.
  const leaderboard = [30, 0].map((prize) => ({ role_name: 'Bo', catches: 2, score: 0.30000000000000004, prize }))
  const contest = { concluded: true, leaderboard, participant_count: 2 }
  answers[BOARD] = () => ({ ...boardOf(), fishing_contest: contest })
  await press('Retry')
  expect(panel.findAll('.prize').map((prize) => prize.text())).toEqual(['$30'])
  expect(panel.text()).toMatch(/Final board.*2 casts0.3 pts/)
  // The board's answer holds this same object, so the next load sees the change.
  contest.concluded = false
  await useBulletinStore().load('w1')
  expect(panel.text()).toContain('Live scoreboard')

  await press('Daily')
  answers[ISSUES] = refusal(400, 'No paper')
  await press('Older issues')
  expect(panel.get('[role=alert]').text()).toBe('No paper')
  // Not awaited, because the previous issues must be gone before any answer arrives.
  void useNewspaperStore().load('bo')
  expect(useNewspaperStore().issues).toEqual([])
})

test('Report next to a newspaper article opens the report form for that article', async () => {
  const { panel, press } = await openNews({
    [ISSUES]: () => issuesOf([8]),
    [`${ISSUES}/8`]: () => articlesBy('mei', 'lena'),
  })
  // The first Report button belongs to lena's article, whose id is its index 1; mei's article has
  // none.
  for (const name of ['Daily', 'day 8', 'Report']) await press(name)
  expect(panel.getComponent(ReportSheet).props()).toMatchObject({ targetKind: 'newspaper_article', targetId: '1' })
})
