/** Checks that every object has its pictures in the stated size, and that the frames of an animation differ. */
import type { AnimationFrame, MapObject, ObjectStateSpec } from '@/game/scene/map/map-data'
import type { Shipped } from './rule'

export function* objects({ data, pictures }: Shipped) {
  for (const object of data.objects)
    for (const file of filesOf(object)) {
      const picture = pictures.get(file)
      if (!picture) yield `the picture ${file} is missing`
      else if (picture.w !== object.width || picture.h !== object.height)
        yield `${file} is ${picture.w} x ${picture.h}, its object ${object.width} x ${object.height}`
    }
}

export function* motion({ data, pictures }: Shipped) {
  const looksOf = (frames: AnimationFrame[]) => new Set(frames.map(({ file }) => pictures.get(file)?.data.join()))
  for (const { file, animation, animationStates = {} } of data.objects)
    for (const frames of [animation ?? [], ...Object.values(animationStates).map(framesOf)])
      if (frames.length > 1 && looksOf(frames).size === 1) yield `the frames of ${file} are all alike`
}

const framesOf = (spec: ObjectStateSpec): AnimationFrame[] =>
  Array.isArray(spec) ? spec : 'frames' in spec ? spec.frames : [...(spec.intro ?? []), ...spec.body]

function filesOf({ file, animation, animationStates = {} }: MapObject): Set<string> {
  const frames = [...(animation ?? []), ...Object.values(animationStates).flatMap(framesOf)]
  return new Set([file, ...frames.map((frame) => frame.file)])
}
