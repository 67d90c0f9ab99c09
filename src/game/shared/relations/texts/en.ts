export default {
  dossier: {
    role: {
      relationship_map_loading: 'Mapping the city’s connections...',
      relationship_map_load_failed: 'Could not load the city map. Please try again.',
    },
  },
  recap: {
    circle_title: '{n} people who stick together',
    circle_meta: 'With {names}',
    circle_meta_more: 'With {names} and {n} other | With {names} and {n} others',
    circle_alone_title: 'Not close to anyone yet',
    circle_meta_alone: 'No one in the city they spend time with yet',
    circle_name_join: ', ',
    circle_open: 'See the map',
    circle_empty: 'No clear circle around them yet.',
    circle_canvas_label: 'Sketch of the circle they belong to',
  },
}
