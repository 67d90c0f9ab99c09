import { build } from 'vite'
import { drawPictures } from '../art/draw'
import { showDrawing } from './show-drawing'

await drawPictures(undefined, showDrawing)
await build({ logLevel: 'warn' })
console.log('The client is in dist/. docs/deployment.md says how to put it online.')
