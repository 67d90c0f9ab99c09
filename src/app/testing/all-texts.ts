/** Loads all texts of the game at once, for tests. In the app, each of the game's views loads its own texts. */
import { addTexts, type Texts } from '@/app/messages/catalogue'

const files = import.meta.glob<Texts>('/src/game/**/texts/{zh,en}.ts', { eager: true, import: 'default' })
for (const [file, texts] of Object.entries(files)) addTexts(file.endsWith('zh.ts') ? 'zh' : 'en', texts)
