import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { enterScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import { useUiStore } from '@/game/navigation/ui-store'
import type { Article, Articles } from '../articles/articles'
import en from '../articles/en'
import zh from '../articles/zh'
import GameplayFootprintsSection from './GameplayFootprintsSection.vue'
import GameplayGuide from './GameplayGuide.vue'
import { type Viewer, wikiNowStatus } from './now-status'
import WikiEntry from './WikiEntry.vue'

test('every article has the same parts in both languages', () => {
  const parts = ({ body, you, facts }: Article) => [body.length, !you, facts.length, body.join().match(/\{\w+\}/g)]
  const shapeOf = (articles: Articles) => Object.entries(articles).map(([id, article]) => [id, parts(article)])
  expect(shapeOf(en)).toEqual(shapeOf(zh))
})

const hurt = { injury: { kind: 'abrasion' }, days_without_bath: 3 }
test.each<[Parameters<typeof wikiNowStatus>[0], Partial<Viewer>, string | RegExp]>([
  ['work', {}, /^$/],
  ['work', { role: { money: 0, jobs: [] } }, /^No job yet$/],
  ['work', { role: { money: 0, jobs: [{ title: 'Chef' }, { title: 'Singer' }] } }, /^Chef, Singer$/],
  ['housing', { housing: { kind_display: 'Homeless', address_label: '' } }, /^Homeless$/],
  ['sickness', { role: { money: 0, body_state: { days_without_bath: 2 } } }, /^Feeling fine$/],
  ['sickness', { role: { money: 0, body_state: hurt } }, /^They have scrapes .* · 3 days without bathing/],
])('the line on %s for %j', (topic, viewer, line) => {
  setLocale('en')
  expect(wikiNowStatus(topic, { role: null, housing: null, ...viewer })).toMatch(line)
})

test("the backend's words are read as text, and a guide that it lacks says so", async () => {
  const words = '$& <img src=x> **bold**'
  const gameplay_guides = [{ key: 'farm', title: 'Farming', content_md: words }]
  await enterScriptedWorld({
    '/config': () => ({ scene_by_place: {}, job_postings: [], gameplay_guides, business_wage_support_text: words }),
  })
  const global = {
    stubs: { PxPattern: { template: '<div><slot /></div>' }, PxPatternBlock: { template: '<div><slot /></div>' } },
  }
  const guide = (guideKey: string) => mount(GameplayGuide, { props: { guideKey }, global })
  for (const page of [guide('farm'), mount(WikiEntry, { props: { entryId: 'restaurant' }, global })])
    expect(page.get('.px-markdown').text()).toContain('$& <img src=x> bold')
  expect(guide('fishing').text()).toBe('This guide is not available right now.')

  const section = mount(GameplayFootprintsSection, { props: { footprints: { fishing: 12, stocks: 3.5, scratch: 1 } } })
  expect([section.get('header').text(), section.findAll('.tone-good').length]).toEqual([
    expect.stringContaining('1/29'),
    1,
  ])
  await section.findAll('button').at(-1)!.trigger('click')
  expect(useUiStore().detailRequest).toMatchObject({ kind: 'guide', guideKey: 'farm' })
  await wait(5000) // Vue waits for its developer tools
})
