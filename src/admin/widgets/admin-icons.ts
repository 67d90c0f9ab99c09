/** The console's icons: strokes in a box of 20 by 20. */
const circle = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`

const box = (x: number, y: number, width: number, height: number, r = 2) => {
  const corner = (dx: number, dy: number) => `a${r} ${r} 0 0 1 ${dx * r} ${dy * r}`
  const [across, down] = [width - 2 * r, height - 2 * r]
  return `M${x + r} ${y}h${across}${corner(1, 1)}v${down}${corner(-1, 1)}h${-across}${corner(-1, -1)}v${-down}${corner(1, -1)}`
}

export const adminIcons = {
  pulse: ['M2.5 10h3l2.3-6 4.4 12 2.3-6h3'],
  clock: [circle(10, 10, 7.25), 'M10 6v4l2.7 1.7'],
  city: ['M2.5 17h15', 'M4 17V4.5l7-1.5v14', 'M11 8h5v9', 'M7 7.5h1M7 10.5h1M7 13.5h1'],
  money: [circle(10, 10, 7.25), 'M7.5 6.3 10 9.5l2.5-3.2', 'M10 9.5V14', 'M7.5 9.7h5M7.5 12h5'],
  box: ['M10 2.7 16.7 6v8L10 17.3 3.3 14V6L10 2.7', 'M3.5 6.2 10 9.5l6.5-3.3', 'M10 9.5V17'],
  bowl: ['M2.7 9.5h14.6a7.3 6.5 0 0 1-14.6 0', 'M7 17h6', 'M7 4v2.5M10 3v3.5M13 4v2.5'],
  briefcase: [box(2.75, 6, 14.5, 10.5), 'M7 6V4.5a1 1 0 0 1 1-1h4a1 1 0 0 1 1 1V6', 'M3 10.7h14'],
  users: [
    circle(7.5, 6.75, 3),
    'M2.3 16.5a5.2 4.5 0 0 1 10.4 0',
    'M13 4a3 3 0 0 1 0 5.5',
    'M15 12.5c1.7.8 2.7 2.2 2.7 4',
  ],
  card: [box(2.5, 4.5, 15, 11), 'M2.7 8.3h14.6', 'M5.5 12.5h3'],
  shield: ['M10 2.7 16 5v4.7c0 3.6-2.4 6.2-6 7.6-3.6-1.4-6-4-6-7.6V5l6-2.3'],
  qr: [
    box(3, 3, 5.5, 5.5, 1),
    box(11.5, 3, 5.5, 5.5, 1),
    box(3, 11.5, 5.5, 5.5, 1),
    'M11.5 14v-2.5H14M17 11.5v1M17 15.5V17h-3.5',
  ],
  back: ['M16.5 10h-13', 'M8.5 5l-5 5 5 5'],
  'chevron-down': ['M5 7.5l5 5 5-5'],
  'chevron-left': ['M12.5 5l-5 5 5 5'],
  'chevron-right': ['M7.5 5l5 5-5 5'],
  search: [circle(9, 9, 5.5), 'M13.2 13.2 17 17'],
  refresh: ['M16.5 10a6.5 6.5 0 1 1-2-4.7L16.5 7.3', 'M16.7 3.3v4.2h-4.2'],
  close: ['M5 5l10 10M15 5 5 15'],
  copy: [box(7, 7, 10, 10), 'M4 12.7A2 2 0 0 1 3 11V5a2 2 0 0 1 2-2h6a2 2 0 0 1 1.7 1'],
  check: ['M4 10.5l4 4 8-9'],
  external: ['M8.5 4.5h-3a2 2 0 0 0-2 2v8a2 2 0 0 0 2 2h8a2 2 0 0 0 2-2v-3', 'M12 3h5v5', 'M17 3l-7.5 7.5'],
} satisfies Record<string, string[]>

export type AdminIconName = keyof typeof adminIcons
