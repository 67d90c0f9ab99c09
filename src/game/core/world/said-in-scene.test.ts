/*
 * Runs one stream through blank input, overflow and a reset, because the ids carry on from one
 * step to the next.
 */
import { expect, test } from 'vitest'
import { createSceneStream } from './said-in-scene'

test('only the last 40 scene lines are kept, and their ids are never reused', () => {
  const stream = createSceneStream()
  stream.recordPlayerMessage('   ', '08:00')
  for (let line = 0; line < 41; line += 1) stream.recordArrival(`place ${line}`, '08:00')
  // The blank message used no id, so the arrivals got 1 to 41 and the line with id 1 was dropped.
  expect(stream.entries.value.map(({ id }) => id)).toEqual(Array.from({ length: 40 }, (_, index) => index + 2))
  stream.reset()
  stream.recordDialogue({ speaker_id: 'bo', text: ' Morning! ' }, 'Bo', '08:01')
  expect(stream.entries.value).toEqual([
    { id: 42, kind: 'speech', speakerId: 'bo', speakerName: 'Bo', text: 'Morning!', time: '08:01' },
  ])
})
