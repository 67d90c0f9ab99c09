import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import ArchiveNote from './ArchiveNote.vue'

test.each([
  [3, ''],
  [6, '流水只保留最近几个现实日：第 3–5 日已归档，这里只统计到第 6 日起。'],
])('if a report starts on day 3 and the ledger on day %i, the archive note is "%s"', (coverage_start_day, note) => {
  const window = { start_day: 3, end_day: 9, coverage_start_day }
  expect(mount(ArchiveNote, { props: { window } }).text()).toBe(note)
})
