import { build } from 'vite'
import { drawPictures } from '../art/draw'
import { showDrawing } from './progress'

await drawPictures(undefined, showDrawing)
await build({ logLevel: 'warn' })
console.log('The client is in dist/. The README says what its server must do.')
