/**
 * English texts for the relationship map while it loads and after a failure.
 */
export default {
  dossier: {
    role: {
      relationship_map_loading: 'Mapping the city’s connections...',
      relationship_map_load_failed: 'Could not load the city map. Please try again.',
    },
  },
}
