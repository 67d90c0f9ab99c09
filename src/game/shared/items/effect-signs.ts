/** A small icon for each effect: an SVG path on a grid of 12 × 12 pixels, with one stroke for each run of pixels. */
export const effectSigns = new Map(
  Object.entries({
    stamina_recovery: 'M4 0h3M2 1h4M1 2h4M1 3h3M0 4h4M0 5h4M0 6h4M0 7h5M10 7h1M1 8h5M9 8h2M1 9h10M2 10h8M4 11h4',
    stamina_saver: 'M6 0h3M5 1h3M4 2h4M3 3h4M2 4h4M2 5h8M2 6h7M5 7h3M4 8h3M4 9h2M3 10h2M3 11h1',
    satiety_saver: 'M4 0h1M7 0h1M3 1h1M6 1h1M4 2h1M7 2h1M3 3h1M6 3h1M0 5h12M0 6h12M1 7h10M1 8h10M2 9h8M4 10h4M3 11h6',
    sickness_resist:
      'M5 0h2M3 1h6M1 2h10M1 3h4M7 3h4M1 4h4M7 4h4M1 5h2M9 5h2M1 6h2M9 6h2M1 7h4M7 7h4M2 8h3M7 8h3M2 9h8M3 10h6M5 11h2',
    recovery_boost: 'M2 1h3M7 1h3M1 2h10M0 3h12M0 4h12M0 5h12M1 6h10M2 7h8M3 8h6M4 9h4M5 10h2',
    exp_boost: 'M5 0h2M5 1h2M4 2h4M4 3h4M0 4h12M1 5h10M2 6h8M3 7h6M2 8h8M2 9h3M7 9h3M1 10h3M8 10h3M1 11h1M10 11h1',
    cooking_speed: 'M10 0h2M9 1h3M8 2h4M7 3h5M6 4h5M5 5h6M4 6h6M5 7h4M3 8h2M6 8h1M2 9h3M1 10h3M1 11h2',
    fishing_luck: 'M3 2h4M1 3h7M11 3h1M0 4h2M3 4h6M10 4h2M0 5h12M0 6h12M1 7h8M10 7h2M2 8h6M11 8h1M4 9h2',
    dish_research_luck: 'M4 0h4M3 1h6M2 2h2M5 2h5M2 3h1M4 3h6M2 4h8M2 5h8M3 6h6M4 7h4M4 9h4M4 10h4M5 11h2',
    tailoring_luck: 'M9 0h2M8 1h1M11 1h1M7 2h1M11 2h1M7 3h1M10 3h1M6 4h4M5 5h3M4 6h3M3 7h3M2 8h3M2 9h2M1 10h1M0 11h1',
    mood_boost:
      'M4 0h4M2 1h8M1 2h10M1 3h2M5 3h2M9 3h2M0 4h3M5 4h2M9 4h3M0 5h12M0 6h12M0 7h2M3 7h6M10 7h2M1 8h2M4 8h4M9 8h2M1 9h3M8 9h3M2 10h8M4 11h4',
    animal_affinity:
      'M3 0h2M7 0h2M3 1h2M7 1h2M3 2h2M7 2h2M0 3h2M10 3h2M0 4h2M4 4h4M10 4h2M0 5h2M3 5h6M10 5h2M2 6h8M1 7h10M1 8h10M1 9h10M2 10h3M7 10h3',
  }),
)
