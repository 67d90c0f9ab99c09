export interface Size {
  width: number
  height: number
}

interface CanvasSizing {
  cssWidth: number
  cssHeight: number
  renderWidth: number // of the drawing buffer
  renderHeight: number
  pixelRatio: number
}

interface Parent {
  clientWidth: number
  clientHeight: number
  getBoundingClientRect(): Size
}

// While CSS enlarges the page, an element's bounding box is wider than its `clientWidth`. The browser rounds
// `clientWidth`, so a difference up to this fraction is ignored.
const CSS_ZOOM_TOLERANCE = 0.005
const UNLIMITED: Size = { width: Infinity, height: Infinity }

const whole = (size: number): number => Math.max(1, Math.round(size))

export const isParentCollapsed = (parent: Parent): boolean => parent.clientWidth === 0 || parent.clientHeight === 0

/** Fits the canvas into its parent, or uses `designSize` while the parent has no size. */
export function computeCanvasSizing(parent: Parent, designSize: Size, maxSize = UNLIMITED): CanvasSizing {
  const box = parent.getBoundingClientRect()
  const cssWidth = whole(parent.clientWidth || box.width || designSize.width)
  const cssHeight = whole(parent.clientHeight || box.height || designSize.height)
  const enlarged = box.width > 0 && parent.clientWidth > 0 ? box.width / parent.clientWidth : 1
  const cssZoom = Math.abs(enlarged - 1) < CSS_ZOOM_TOLERANCE ? 1 : enlarged
  const deviceScale = Math.max(1, window.devicePixelRatio || 1)
  const pixelRatio = Math.min(deviceScale * cssZoom, maxSize.width / cssWidth, maxSize.height / cssHeight)
  const renderWidth = whole(cssWidth * pixelRatio)
  const renderHeight = whole(cssHeight * pixelRatio)
  return { cssWidth, cssHeight, renderWidth, renderHeight, pixelRatio }
}

export function gpuSizeLimit(gl: WebGLRenderingContext): Size {
  const side = Math.min(gl.getParameter(gl.MAX_TEXTURE_SIZE), gl.getParameter(gl.MAX_RENDERBUFFER_SIZE))
  const [width, height] = gl.getParameter(gl.MAX_VIEWPORT_DIMS)
  return { width: Math.min(side, width), height: Math.min(side, height) }
}
