import { CROPPED } from './cropped'
import type { HairStyle } from '../../hair'
import { LONG } from './long'
import { SHORT } from './short'
import { VIVID } from './vivid'

/**
 * Every style is drawn for a head at rest: crown at row 16, face in columns 7-24, eyes in rows 33-38, chin in row 43.
 * Above the brow, hair keeps to columns 4-27 and never rises above row 12, so that every hat fits over it.
 */
export const HAIR_STYLES: Record<string, HairStyle> = { ...SHORT, ...CROPPED, ...LONG, ...VIVID }
