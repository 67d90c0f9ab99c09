/** Whether every object has its pictures, in the size that it states. */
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

const framesOf = (spec: ObjectStateSpec): AnimationFrame[] =>
  Array.isArray(spec) ? spec : 'frames' in spec ? spec.frames : [...(spec.intro ?? []), ...spec.body]

function filesOf({ file, animation, animationStates = {} }: MapObject): Set<string> {
  const frames = [...(animation ?? []), ...Object.values(animationStates).flatMap(framesOf)]
  return new Set([file, ...frames.map((frame) => frame.file)])
}
