import type { MapPoint } from '../map/map-data'

export interface Size {
  width: number
  height: number
}

export interface View {
  center: MapPoint
  zoom: number // screen pixels per map pixel
}

export interface ZoomRange {
  min: number // the whole map fits
  max: number
  defaultZoom: number
}

export function zoomRange(view: Size, map: Size): ZoomRange {
  const defaultZoom = view.height / map.height
  return { min: Math.min(view.width / map.width, defaultZoom), max: 4 * defaultZoom, defaultZoom }
}

export const clampZoomTo = (zoom: number, { min, max }: ZoomRange): number => Math.max(min, Math.min(max, zoom))

export const wheelZoomFactor = (deltaY: number): number => Math.exp(-Math.max(-200, Math.min(200, deltaY)) * 0.002)

/** Returns the view's new centre, which moves the map point under `anchor` to `newAnchor`. Both are screen points. */
export function zoomAboutPoint(
  { center, zoom }: View,
  { width, height }: Size,
  newZoom: number,
  anchor: MapPoint,
  newAnchor = anchor,
): MapPoint {
  return {
    x: center.x + (anchor.x - width / 2) / zoom - (newAnchor.x - width / 2) / newZoom,
    y: center.y + (anchor.y - height / 2) / zoom - (newAnchor.y - height / 2) / newZoom,
  }
}

/** All values are in map pixels. */
export function clampAxisCenter(center: number, mapSize: number, viewSize: number): number {
  if (mapSize <= viewSize) return mapSize / 2
  return Math.max(viewSize / 2, Math.min(mapSize - viewSize / 2, center))
}
