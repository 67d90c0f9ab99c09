import type { InteractionPoint, MapObject, MapPoint } from '@/game/scene/map/map-data'
import type { Composed } from '../compose'

/** What the rules check: a place's map data and pictures, and its pieces. */
export type Shipped = Pick<Composed, 'width' | 'height' | 'data' | 'furniture' | 'pictures' | 'standing'>

/** Yields a sentence for each fault it finds. */
export type Rule = (place: Shipped, asset: string) => Iterable<string>

export const at = ({ x, y }: MapPoint): string => `(${Math.round(x)}, ${Math.round(y)})`

export const pointsOf = <Class extends InteractionPoint['class']>({ data }: Shipped, ...classes: Class[]) =>
  data.interactions.filter((point): point is Extract<InteractionPoint, { class: Class }> =>
    classes.some((each) => each === point.class),
  )

export const objectCalled = ({ data }: Shipped, name: string): MapObject | undefined =>
  data.objects.find((object) => object.name === name)
