/**
 * English map texts: the names of the areas, and a count with singular and plural.
 */
export default {
  chrome: {
    map: {
      people_n: '{n} person | {n} ppl',
      roots: {
        residential: 'Residential',
        commercial: 'Commercial',
        downtown: 'Downtown',
        office: 'Office Park',
        outdoor: 'Outdoors',
        agriculture: 'Farmland',
      },
    },
  },
}
