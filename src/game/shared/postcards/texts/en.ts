/**
 * English texts for a postcard's photo, its export and its sharing. `{name}` is replaced when the
 * text is translated.
 */
export default {
  phone: {
    postcard: {
      photo_alt: "{name}'s postcard photo",
      developing: 'Developing...',
      photo_failed: "Photo didn't come out",
      exporting: 'Exporting...',
      share: 'Share',
      share_failed: "Couldn't export the postcard. Try again in a moment.",
      signature: '— {name}',
      share_title: "{name}'s postcard",
      default_scene: 'Latest moment',
    },
  },
}
