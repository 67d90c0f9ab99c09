/** The texts that only the game shows. Its screen imports this module, so that they travel with its code. */
import { addTexts, type Texts } from './catalogue'

const files = import.meta.glob<Texts>(['/src/game/*/texts/{zh,en}.ts', '!/src/game/shell/**'], {
  eager: true,
  import: 'default',
})
for (const [file, texts] of Object.entries(files)) addTexts(file.endsWith('zh.ts') ? 'zh' : 'en', texts)
