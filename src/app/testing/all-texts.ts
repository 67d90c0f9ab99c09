/** Loads the texts of all surfaces, for tests that show a surface without the game screen, which would load them. */
import { addTexts, type Texts } from '@/app/messages/catalogue'

const files = import.meta.glob<Texts>('/src/game/**/texts/{zh,en}.ts', { eager: true, import: 'default' })
for (const [file, texts] of Object.entries(files)) addTexts(file.endsWith('zh.ts') ? 'zh' : 'en', texts)
