/** Hens and chicks. */
import { clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { outline } from '../residents/shape'
import { Animal, plus, type Pose, type RanchView, type Stage } from './animal'

type Part = 'feather' | 'comb' | 'beak' | 'leg' | 'wing' | 'tail'
const [PLUMAGE, TAIL, RED, BEAK, EYES] = [0, 1, 2, 3, 4]
export const HEN_COLOURS = inks([...['white', 'beige', 'red', 'orange'].map(clothRamp), eyeRamp(1)])
export const CHICK_COLOURS = inks([...['yellow', 'yellow', 'red', 'orange'].map(clothRamp), eyeRamp(1)])

const RAMP: Record<Part, number> = { feather: PLUMAGE, wing: PLUMAGE, tail: TAIL, comb: RED, beak: BEAK, leg: BEAK }

export function drawChicken(view: RanchView, pose: Pose, stage: Stage, mirrored = false): Pixels {
  const bird = new Animal<Part>({ size: 32, foot: 30, mirrored }, pose, (part) => RAMP[part])
  const { body } = bird
  const head = plus(bird.head, [0, stage === 'adult' ? 2 : 0]) // hens carry it low
  const { shut, beat = 0 } = pose
  const eye = (x: number, y: number) => bird.print(shut ? ['.', '0'] : ['0', '0'], [x, y], EYES, head)
  const legs = (...xs: number[]) =>
    xs.forEach((x, i) => {
      // Two legs: they take the turns of a four-legged animal's near ones.
      const [dx, dy] = pose.feet?.[view === 'side' ? i + 2 : i] ?? [0, 0]
      const step = Math.round(dx / 2)
      bird.print(['3.', '3.', view === 'side' ? '33' : '3.'], [x + step, 45 + Math.min(0, dy + 1)], BEAK, [0, 0])
    })
  const flutter = beat === 3 ? -1 : 0

  if (stage === 'young') {
    legs(...(view === 'side' ? [14, 17] : [13, 18]))
    if (view === 'side') {
      bird.lay('beak', outline('20,37 24.6,38.6! 20,40.4'), head)
      bird.lay('feather', outline('9,41 8.4,38! 11,38 14,36 21,37 21.4,42 18,45.6 12,45.4'), body)
      bird.lay('feather', outline('13,37 14.4,33.4 18,32.4 21.6,34 22,38 19.6,41 15,40.6'), head)
      bird.lay('wing', outline('11,39.6 15,39.4 16,42 13,43.6 10.6,42'), [body[0], body[1] + flutter])
      eye(19, 35)
    } else {
      bird.lay('feather', outline('=16,37 11,38 10,41.4 12,45 16,45.8'), body)
      bird.lay('feather', outline('=16,32 12,33 10.8,36.4 12.4,40 16,41'), head)
      if (view === 'front') {
        eye(13, 35)
        eye(18, 35)
        bird.print(['33', '33'], [15, 37], BEAK)
      }
    }
    return bird.finish()
  }

  legs(...(view === 'side' ? [13, 17] : [13, 18]))
  if (view === 'side') {
    bird.lay('tail', outline('3.4,30! 7,29 10,33 10,38 5.4,37.6'), [body[0], body[1] + flutter])
    bird.lay('comb', outline('18,26 18.6,22.6! 20.6,24 22,22.4! 23.4,24.4 25,24! 24.4,27.4'), head)
    bird.lay('beak', outline('24,28 28.4,30! 24,31.6'), head)
    bird.lay('feather', outline('5,36 9,34.6 14,35 18,31 23,33 23.4,39 20,44 13,45.6 7,42.6'), body, { dim: 2 })
    bird.lay('feather', outline('16.6,34 17,28 19.6,25.4 23.4,26 25.4,29 24.6,33 23,37 18,38'), head, { seam: 'cast' })
    bird.lay('wing', outline('8,37 13,36 17.4,38 16.4,42 11,42.6 8.4,40'), [body[0], body[1] + flutter])
    bird.print(['33', '33'], [24, 32], RED, head)
    eye(22, 28)
  }
  if (view === 'front') {
    bird.lay('feather', outline('=16,32 9.6,34 7.4,38 8.4,43 12,45.6 16,46'), body, { dim: 2 })
    for (const wing of ['7.4,36 10.4,36 10.6,42 8,42.6 6.4,40', '24.6,36 21.6,36 21.4,42 24,42.6 25.6,40'])
      bird.lay('wing', outline(wing), [body[0], body[1] + flutter])
    bird.lay('comb', outline('14.4,27 14.4,22! 17.6,22! 17.6,27'), head)
    bird.lay('feather', outline('=16,25 12.6,25.6 11,28.6 11.6,33 12,37 16,38'), head, { seam: 'cast' })
    eye(13, 28)
    eye(18, 28)
    bird.print(['33', '33'], [15, 30], BEAK, head)
    bird.print(['33', '33'], [15, 32], RED, head)
  }
  if (view === 'back') {
    bird.lay('comb', outline('14.4,25 14.4,20! 17.6,20! 17.6,25'), head)
    bird.lay('feather', outline('=16,23 12.6,23.6 11,26.6 11.6,33 16,36'), head)
    bird.lay('feather', outline('=16,31 9.6,33 7.4,38 8.4,43 12,45.6 16,46'), body, { dim: 2 })
    for (const wing of ['7.4,36 10.4,35 11.6,41 8,42.6 6.4,40', '24.6,36 21.6,35 20.4,41 24,42.6 25.6,40'])
      bird.lay('wing', outline(wing), [body[0], body[1] + flutter])
    bird.lay('tail', outline('=16,32 13,31 12.6,35 13.6,39.6 16,40.6'), [body[0], body[1] + flutter])
  }
  return bird.finish()
}
