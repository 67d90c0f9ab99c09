import { tourTheClient } from './player-tour'

await tourTheClient('wide', 'zh')
