export default {
  dossier: {
    role: {
      relationship_map_search_label: 'Search everyone in the city',
      relationship_map_search_placeholder: 'Find someone...',
      relationship_map_search_empty: 'No one by that name',
      relationship_map_empty: 'There is no city network to explore yet',
      relationship_map_open_group: 'Open {name}',
      relationship_map_map_group_single: '{name}',
      relationship_map_canvas_label: 'A draggable and zoomable network of everyone in the city',
      relationship_map_single_group: '{name} · on their own',
      relationship_map_pair_group: '{a} & {b}’s circle',
      relationship_map_named_group: '{name}’s circle',
      relationship_map_zoom_in: 'Zoom in',
      relationship_map_zoom_out: 'Zoom out',
      relationship_map_reset_view: 'Reset the city view',
      relationship_map_gesture_hint: 'Drag · wheel or pinch to zoom',
      relationship_map_view_role: 'View Profile',
      relationship_map_often_with: 'Often together',
      relationship_map_no_connections: 'No clear regular companions yet',
      relationship_map_group_hint:
        '{n} person is in this circle. Pick them to see who they are often with. | {n} people are in this circle. Pick someone to see who they are often with.',
      relationship_map_closeness_known: 'Familiar',
      relationship_map_closeness_frequent: 'Often together',
      relationship_map_closeness_close: 'Very close',
    },
  },
}
