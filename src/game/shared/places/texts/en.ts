export default {
  chrome: {
    map: {
      people_n: '{n} ppl',
      roots: {
        residential: 'Residential',
        commercial: 'Shopping District',
        downtown: 'Downtown',
        office: 'Office District',
        outdoor: 'Outskirts',
        agriculture: 'Farmland',
      },
    },
  },
}
