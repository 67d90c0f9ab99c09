/** Imported by a test that shows a surface without the game screen, which would load its texts. */
import { addTexts, type Texts } from '@/app/messages/catalogue'

const files = import.meta.glob<Texts>('/src/game/**/texts/{zh,en}.ts', { eager: true, import: 'default' })
for (const [file, texts] of Object.entries(files)) addTexts(file.endsWith('zh.ts') ? 'zh' : 'en', texts)
