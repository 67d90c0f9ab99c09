/*
 * Tours the whole client in Chinese, in a window of 320 by 640 pixels.
 */
import { tourTheClient } from './player-tour'

await tourTheClient('phone', 'zh')
