/** The body: skin with ears, mouth and cheeks, and the things in its hands. */
import { BASE, DEEP, LINE, SHADE } from './colours'
import { Layer, type Paint, type Piece, type Pixels } from './layer'
import { propOf } from './props'
import type { Arm, Figure, Mouth, View } from './rig'
import { has, join, type Mask } from './shape'

/** A pixel of the face. `at` is its place "x,y" while the head is not moved. */
type Mark = [at: string, tone: number | { slot: number; tone: number }]
const CHEEK = { slot: 1, tone: BASE }
const LIPS = { slot: 1, tone: DEEP }
const THROAT = { slot: 1, tone: LINE }
const TONGUE = { slot: 3, tone: BASE } // the ramp of red things in the hands
const dots = (tone: Mark[1], at: string): Mark[] => at.split(' ').map((point) => [point, tone])

const FEATURES: Record<View, Mark[]> = {
  front: [...dots(SHADE, '15,38 16,38'), ...dots(CHEEK, '8,39 9,39 10,39 8,40 9,40 21,39 22,39 23,39 22,40 23,40')],
  back: [],
  side: [
    ...dots(CHEEK, '17,38 18,38 16,39 17,39 18,39 19,39'),
    ...dots(DEEP, '10,34 11,33 12,33 13,34 13,35 12,36 12,37 11,38'), // the ear
    ...dots(SHADE, '11,35 11,36'),
    ...dots(DEEP, '24,35 25,36 25,37 24,38'), // a soft outline round the nose
  ],
}
const MOUTHS: Record<Mouth, Partial<Record<View, Mark[]>>> = {
  smile: { front: dots(LIPS, '14,40 15,41 16,41 17,40'), side: dots(LIPS, '22,40 23,40') },
  straight: { front: dots(LIPS, '15,41 16,41'), side: dots(LIPS, '21,41 22,41') },
  open: { front: dots(THROAT, '15,40 16,40 15,41 16,41'), side: dots(THROAT, '22,40 23,40 22,41') },
  laugh: {
    front: [...dots(THROAT, '14,40 15,40 16,40 17,40'), ...dots(TONGUE, '15,41 16,41')],
    side: [...dots(THROAT, '21,40 22,40 23,40'), ...dots(TONGUE, '22,41')],
  },
}

function faceOf({ view, mouth, head: [dx, dy] }: Figure): Paint {
  const marks = new Map([...FEATURES[view], ...(MOUTHS[mouth][view] ?? [])])
  return (x, y, tone) => marks.get(`${x - dx},${y - dy}`) ?? tone
}

/** Draws a dark rim round a raised hand, which has no other outline in front of the chest. It is open at the wrist. */
function fistOf({ hand, hangs }: Arm): Paint | undefined {
  if (hangs) return undefined
  const rim = (x: number, y: number) => !has(hand, x - 1, y) || !has(hand, x + 1, y) || !has(hand, x, y + 1)
  return (x, y, tone) => (has(hand, x, y) && rim(x, y) ? Math.min(tone, DEEP) : tone)
}

export function drawBody(figure: Figure): Pixels {
  const layer = new Layer(figure.frame)
  const { view } = figure
  const prop = propOf(figure)
  if (figure.alone && prop) {
    layer.lay(prop)
    return layer.finish()
  }

  const skin = (mask: Mask, more: Partial<Piece> = {}) => layer.lay({ mask, slot: 0, ...more })
  const far = (place: number) => view === 'side' && place === 0
  const arms = (when: Arm['over']) =>
    figure.arms.forEach((limb, place) => {
      if (limb.over !== when) return
      const paint = view === 'front' ? fistOf(limb) : undefined
      skin(limb.mask, { lit: 0, far: far(place), dim: when === 'head' || place ? 1 : 0, paint })
    })

  if (prop?.behind) layer.lay(prop)
  arms('back')
  figure.legs.forEach((leg, place) => skin(join(leg.mask, figure.feet[place]!), { far: far(place) }))
  skin(figure.torso, { seam: 'cast' })
  skin(figure.neck, { paint: () => SHADE })
  arms('body')
  skin(figure.skull, { lit: 0, paint: faceOf(figure) })
  arms('head')
  if (prop && !prop.behind) layer.lay(prop)
  return layer.finish()
}
