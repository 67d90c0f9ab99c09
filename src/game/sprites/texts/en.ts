export default {
  wiki: {
    styling_catalog: {
      title: 'Style catalog',
      intro: 'Choose a style to explore its look and colors.',
      count: '{n} styles',
      variants: 'Colors & variants',
      front: 'Front',
      back: 'Back',
      portrait: 'Portrait',
      loading: 'Loading',
      failed: 'Image unavailable',
      retry: 'Retry',
    },
  },
}
