/** The buildings, trees and other objects on the city map, with their positions. */

// prettier-ignore
export const worldMapPropImages = [
  'bench', 'cabin', 'carBlue', 'carRed', 'carrot', 'clock', 'coffee', 'crop', 'farmhouse',
  'fountain', 'fruit', 'fruitSmall', 'gym', 'lamp', 'lily', 'mall', 'officeTower', 'officeWide',
  'paving', 'pine', 'police', 'rock', 'scarecrow', 'shed', 'shopCream', 'shopGold', 'shopGreen',
  'tent', 'tree', 'treeAutumn', 'treeRound', 'treehouse', 'villa', 'villaBlue', 'villaBrown', 'well',
] as const

/**
 * Comes from the list above, so a placement with a misspelt name doesn't compile. This relies on
 * the list's `as const`.
 */
export type PropName = (typeof worldMapPropImages)[number]

/**
 * An object ready to be drawn, with its size in whole units. The position is that of its lower
 * left corner.
 */
interface CityProp {
  name: PropName
  x: number // the left edge
  foot: number // the lower edge
  w: number
  h: number
}

/**
 * A compact form for the tables below. The scale multiplies the picture's own size and leaves the
 * position alone, so a larger scale makes an object grow to the right and upwards.
 */
type Placing = [name: PropName, x: number, foot: number, scale: number]

/**
 * Three beds side by side, at x = 1188, 1291 and 1394. With a step of 103 and a width of 87, a gap
 * of 16 remains between them. The crops are placed relative to these beds, so they move along when
 * a bed does.
 */
export const farmBeds = [0, 1, 2].map((bed) => ({ x: 1188 + 103 * bed, y: 642, width: 87, height: 192 }))

/**
 * Fills each bed with 32 plants in 4 columns and 8 rows, which makes 96 placements in all.
 */
const crops = farmBeds.flatMap(({ x, y }, bed) =>
  Array.from({ length: 32 }, (_, plant): Placing => {
    // The plants are numbered row by row: plant 13 stands in column 1 of row 3, both counted from
    // 0.
    const [column, row] = [plant % 4, Math.floor(plant / 4)]
    // The middle bed grows carrots. Its plant 13 has x = 1291 + 4 + 20 = 1315 and foot = 642 + 16
    // + 69 = 727. The last row has its foot at 819, still above the bed's lower edge at 834, so
    // more rows or wider steps need a larger bed.
    return [bed === 1 ? 'carrot' : 'crop', x + 4 + 20 * column, y + 16 + 23 * row, 1.4]
  }),
)

// prettier-ignore
const landmarks: Placing[] = [
  ['mall', 94, 171, 0.78], ['shopGreen', 84, 293, 1], ['shopGold', 176, 293, 1], ['shopCream', 268, 293, 1],
  ['coffee', 365, 293, 0.72], ['officeWide', 563, 272, 0.78], ['officeTower', 849, 273, 0.77],
  ['officeTower', 1180, 285, 0.8], ['officeWide', 1358, 279, 0.47], ['police', 566, 687, 1],
  ['clock', 746, 688, 1], ['gym', 928, 685, 1], ['fountain', 861, 725, 0.62], ['villaBlue', 98, 666, 0.72],
  ['villaBrown', 288, 662, 0.8], ['villa', 267, 858, 0.82], ['cabin', 94, 855, 1.05], ['farmhouse', 1205, 592, 1],
  ['shed', 1400, 590, 1], ['well', 1378, 620, 1.1], ['scarecrow', 1452, 817, 0.9], ['lily', 842, 892, 1.4],
  ['lily', 919, 931, 1.1], ['rock', 809, 939, 0.8], ['rock', 951, 880, 0.65], ['treehouse', 593, 1049, 1.16],
  ['tent', 933, 1039, 0.9], ['cabin', 563, 888, 0.78],
]

// prettier-ignore
const streetFurniture: Placing[] = [
  ['lamp', 425, 273, 0.76], ['lamp', 580, 294, 0.76], ['lamp', 1027, 291, 0.76], ['lamp', 1195, 305, 0.76],
  ['lamp', 1476, 300, 0.76], ['lamp', 589, 722, 0.76], ['lamp', 1019, 721, 0.76], ['lamp', 418, 872, 0.76],
  ['lamp', 1170, 871, 0.76], ['bench', 584, 716, 0.85], ['bench', 954, 716, 0.85], ['bench', 369, 877, 0.85],
  ['bench', 566, 985, 0.85], ['bench', 950, 982, 0.85], ['carBlue', 530, 278, 0.75], ['carRed', 1469, 254, 0.7],
]

// prettier-ignore
const trees: Placing[] = [
  ['pine', 8, 153, 1.15], ['tree', 40, 224, 1.25], ['tree', 11, 292, 1.25], ['treeRound', 17, 355, 1.2],
  ['tree', 348, 80, 1.15], ['tree', 401, 158, 0.9], ['tree', 517, 38, 1.05], ['tree', 682, 37, 1],
  ['pine', 1033, 80, 0.88], ['pine', 1520, 75, 1], ['tree', 1521, 162, 1.2], ['tree', 1510, 294, 1.1],
  ['pine', 1539, 354, 0.9], ['tree', 88, 501, 1.1], ['treeAutumn', 149, 493, 0.95], ['tree', 205, 510, 1.2],
  ['tree', 272, 481, 0.85], ['tree', 318, 497, 1], ['tree', 552, 455, 0.8], ['tree', 661, 464, 0.8],
  ['tree', 1012, 462, 0.8], ['tree', 30, 609, 1.15], ['tree', 34, 701, 1.1], ['pine', 26, 785, 1.1],
  ['tree', 16, 886, 1.3], ['tree', 370, 535, 0.85], ['tree', 212, 794, 0.8], ['treeRound', 416, 667, 0.8],
  ['tree', 76, 981, 1.15], ['tree', 142, 1008, 1.3], ['tree', 222, 1022, 1], ['tree', 344, 1058, 1.35],
  ['pine', 400, 1111, 1.25], ['tree', 31, 1090, 1.3], ['tree', 548, 807, 0.82], ['tree', 612, 813, 1.1],
  ['treeRound', 679, 826, 0.95], ['pine', 726, 861, 1.1], ['tree', 542, 943, 1.1], ['pine', 566, 1003, 1],
  ['tree', 756, 1098, 1.15], ['treeAutumn', 839, 1047, 0.9], ['tree', 887, 1098, 1.2], ['pine', 1028, 864, 1],
  ['treeRound', 1038, 930, 1], ['tree', 994, 1000, 0.78], ['tree', 1039, 1110, 1.2], ['fruit', 1185, 489, 0.9],
  ['fruit', 1254, 493, 0.9], ['fruitSmall', 1330, 490, 0.95], ['fruit', 1401, 493, 0.9],
  ['treeRound', 1516, 589, 1.1], ['tree', 1539, 740, 1.2], ['pine', 1510, 830, 1.1], ['tree', 1521, 980, 1.25],
  ['fruit', 1210, 1015, 1.05], ['tree', 1300, 1047, 1.15], ['tree', 1404, 1100, 1.3], ['pine', 1525, 1109, 1.3],
]

/** All objects of the city map, sorted from back to front. */
export function cityProps(sizeOf: (name: PropName) => { width: number; height: number }): CityProp[] {
  // An object with a smaller `foot` stands further back and comes first, so drawing in this order
  // lets nearer objects cover it. For equal feet the sort keeps the order of the lists, with crops
  // first and trees last. It sorts the new array from `map`, so the tables stay as they are.
  return [...crops, ...landmarks, ...streetFurniture, ...trees]
    .map(([name, x, foot, scale]) => {
      // The sizes come from the caller, since the tables hold only scales. A picture 50 wide at a
      // scale of 0.76 becomes 38 wide.
      const { width, height } = sizeOf(name)
      return { name, x, foot, w: Math.round(width * scale), h: Math.round(height * scale) }
    })
    .sort((a, b) => a.foot - b.foot)
}
