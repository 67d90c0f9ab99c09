/*
 * Turns the state of a farm plot into the tiles that show it, without touching the engine.
 * `plotTiles` checks the plot and its map area, then goes through the cells: each worked cell
 * gives soil, and a planted one also gives a plant. An invalid plot throws before anything is
 * returned, so the caller never gets half a field.
 */
import type { FarmCell, FarmPlot } from '@/game/core/world/records'
import type { MapPoint, MapRect } from '../map/map-data'
import { crops, cropTextureKey, farmCellSize, fieldTextureKeys } from './crops-and-livestock'

const COLUMNS = 8
const ROWS = 3

interface PlotTile extends MapPoint {
  texture: string
  frame: number
}

interface PlotTiles {
  soil: PlotTile[] // x, y: the upper left corner
  plants: (PlotTile & { scale: number; isDead: boolean })[] // x, y: the middle of the lower edge
  unknownCrops: Set<string> // only their soil is shown
}

/**
 * Stages not listed here have no plant. A crop frame is 16 px wide, so a mature plant at scale 2
 * fills the 32 px of its cell.
 */
const cropStages = new Map([
  ['growing', { frame: 3, scale: 1.65, isDead: false }],
  ['mature', { frame: 6, scale: 2, isDead: false }],
  ['dead', { frame: 3, scale: 1.65, isDead: true }],
])

export function plotTiles(plot: FarmPlot, area: MapRect): PlotTiles {
  // A plot without cells gets an empty list and fails the count below with a clear message.
  const { plot_id: id, visual_stage: stage, cells = [] } = plot
  if (stage !== 'fallow' && stage !== 'tilled' && !plot.crop) throw new Error(`${stage} 地块缺少作物: ${id}`)
  // Rounding tolerates an area drawn slightly off the grid: a width of 250 still gives 8 columns.
  const [columns, rows] = [area.width, area.height].map((length) => Math.round(length / farmCellSize))
  if (columns !== COLUMNS || rows !== ROWS || cells.length !== COLUMNS * ROWS)
    throw new Error(`农场逐格投影必须匹配 8×3：plot=${id}, area=${columns}×${rows}, cells=${cells.length}`)

  const tiles: PlotTiles = { soil: [], plants: [], unknownCrops: new Set() }
  for (const cell of cells) {
    const { column, row, crop, cell_index: index } = cell
    // The condition is negated as a whole so that a missing or NaN coordinate, for which each
    // comparison is false, is rejected too.
    if (!(column >= 0 && column < COLUMNS && row >= 0 && row < ROWS))
      throw new Error(`农场逐格坐标越界：plot=${id}, cell=${index}, at=${column},${row}`)
    const plant = cropStages.get(cell.visual_stage)
    // Plants stand on soil as well, while a fallow cell adds nothing and leaves the map's ground
    // visible.
    if (plant || cell.visual_stage === 'tilled') tiles.soil.push(...soilOf(cell, area))
    if (!plant) continue
    if (!crop) throw new Error(`${cell.visual_stage} 作业格缺少作物: plot=${id}, cell=${index}`)
    const foot = { x: area.x + (column + 0.5) * farmCellSize, y: area.y + (row + 1) * farmCellSize }
    // An unknown crop is collected instead of thrown, so that one new kind doesn't hide the whole
    // plot.
    if (crops.includes(crop)) tiles.plants.push({ ...foot, ...plant, texture: cropTextureKey(crop) })
    else tiles.unknownCrops.add(crop)
  }
  return tiles
}

/** The tile rows (or columns) that a cell's soil covers: its own, and at the field's edge also the border. */
const withRim = (at: number, count: number) => (at === 0 ? [at, -1] : at === count - 1 ? [at, count] : [at])

/**
 * The sheet pictures the field with its border, hence the + 1 and + 2: the corner at row -1,
 * column -1 is frame 0, and cell 0 is frame 11. Each border tile belongs to one edge cell and
 * takes its wet or dry look from it.
 */
const soilOf = ({ column, row, wet }: FarmCell, area: MapRect): PlotTile[] =>
  withRim(row, ROWS).flatMap((r) =>
    withRim(column, COLUMNS).map((c) => ({
      texture: fieldTextureKeys[wet ? 'wet' : 'tilled'],
      frame: (r + 1) * (COLUMNS + 2) + c + 1,
      x: area.x + c * farmCellSize,
      y: area.y + r * farmCellSize,
    })),
  )
