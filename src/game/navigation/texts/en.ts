/**
 * English texts for pages that are not built yet, with labels for leaving them.
 */
export default {
  chrome: {
    stand_in: {
      recap: 'The recap is not built yet. Life in the city has begun, though: go and see.',
      surface: 'This screen is not built yet.',
      read_story: 'Read the story',
      watch_live: 'Watch live',
      go_back: 'Go back',
    },
  },
}
