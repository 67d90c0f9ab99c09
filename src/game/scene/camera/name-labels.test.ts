/*
 * Checks on a rehearsed scene where names end up when the camera zooms, neighbours crowd together,
 * one moves away or an emote takes the space. Each change is followed by `pass`, since labels are
 * laid out frame by frame.
 */
import { expect, test } from 'vitest'
import { showBubble } from '../actor/decorations/icon-bubble'
import { startRehearsal } from '../actor/testing/rehearsal'

test('neighbours’ names stand one above the other, as large at any zoom, and follow when one walks off', async () => {
  const { cast, pass, scene } = await startRehearsal({
    allowCameraZoom: true,
    nameLabelPriorityRoleIds: ['bob'],
  })
  const ann = await cast('ann', { title: 'Cook' }, { x: 300, y: 300 })
  const [bob, cy] = [await cast('bob', {}, { x: 310, y: 300 }), await cast('cy', {}, { x: 320, y: 300 })]
  scene.cameraDirector.changeZoom(2)
  await pass(20)
  const labels = () => [ann.titleLabel, ann.nameLabel, bob.nameLabel].map((label) => [label?.y, label?.scale])
  // Zoom 2 halves interface sizes on the map: the title is at 300 - 70 = 230, the name 14 / 2
  // above it, and the neighbour's name another 18 / 2 higher.
  expect(labels()).toEqual([
    [230, 0.5],
    [223, 0.5],
    [214, 0.5],
  ])
  expect(cy.nameLabel?.visible).toBe(false)
  bob.setPosition(400, 300)
  await pass(20)
  expect(bob.nameLabel).toMatchObject({ x: 400, y: 230 })
})

test('a name stands clear of its own emote and of a neighbour’s, for as long as that is there', async () => {
  const { cast, pass } = await startRehearsal()
  const ann = await cast('ann', {}, { x: 300, y: 300 })
  const bob = await cast('bob', {}, { x: 320, y: 296 })
  const name = () => ann.nameLabel!.getBounds()
  for (const actor of [ann, bob]) {
    showBubble(actor, 'heart')
    await pass(20)
    // The room kept for an emote ends 98 map px above its owner's feet.
    expect(name().centerY).toBeLessThan(actor.sprite!.y - 98)
    actor.interruptCurrentBeat()
    actor.hardReset()
    await pass(20)
    expect(name().centerY).toBeCloseTo(230, 0)
  }
})
