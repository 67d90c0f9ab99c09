interface Place {
  name: string
  place_type: string
  parent_id?: string | null
}

const NAMED_FOR_ITSELF = ['district', 'compound', 'street', 'venue']
const NAMED_FOR_COMPOUND = ['building', 'courtyard', 'unit', 'bedroom']

/** Returns where somebody is, as they would say it on the phone: "Willow Court", not the number of the bedroom. */
export function headerPlaceName(place: Place, places: Readonly<Record<string, Place>>): string {
  if (NAMED_FOR_ITSELF.includes(place.place_type)) return place.name
  if (!NAMED_FOR_COMPOUND.includes(place.place_type)) throw new Error(`未登记的地点类型: ${place.place_type}`)
  let around: Place | undefined = place
  while (around && around.place_type !== 'compound') around = places[around.parent_id ?? '']
  return (around ?? place).name
}
