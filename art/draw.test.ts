/*
 * Checks which pictures `drawPictures` draws again after a change, which files it keeps or
 * deletes, and how it reports failures. Each test opens a studio of its own, a temporary folder
 * with a tiny family of three pictures, changes a file there and draws again. The returned number
 * says how many pictures were drawn, and the text inside each picture shows which version of the
 * sources it came from. A second run that returns 0 proves that the first one recorded its work.
 */
import { existsSync, mkdirSync, mkdtempSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { drawPictures } from './draw'

vi.setConfig({ testTimeout: 120_000 }) // every run starts threads

/** Three pictures on two threads: some are drawn side by side, one waits for its turn. */
vi.mock(import('node:os'), async (original) => ({ ...(await original()), availableParallelism: () => 2 }))

/** Three pictures: `cat` declares the data that it depends on, `dog` declares the code, and `both` declares neither. */
const SOURCES = {
  'package.json': `{ "type": "module" }`,
  'ink.ts': `export const ink = 'black'`,
  'pen.ts': `export { ink } from './ink'`,
  'drawings/words.ts': `export const words = { cat: 'purrs' }`,
  'drawings/tail.ts': `export const tail = 'wags'`,
  'drawings/dog.ts': `import { tail } from './tail'\nexport const dog = () => tail`,
  'family.ts': `
import { dog } from './drawings/dog'
import { words } from './drawings/words'
import {
  ink,
} from './pen'
const here = import.meta.dirname.replaceAll('\\\\', '/')
const text = (name, say) => {
  const file = 'public/assets/' + name + '.png'
  return { files: [file], draw: () => ({ [file]: Buffer.from(ink + ' ' + say()) }) }
}
export const pets = {
  name: 'pets',
  separateFolders: [here + '/drawings'],
  pictures: () => [
    ...Object.entries(words).map(([name, word]) => ({ ...text(name, () => word.call?.() ?? word), data: word })),
    { ...text('dog', dog), code: [here + '/drawings/dog.ts'] },
    text('both', () => dog() + Object.keys(words)),
  ],
}`,
}

/**
 * Must be called from within a running test, because it registers the removal of its folder there.
 * The slashes are made uniform because the root also becomes part of the path to the family.
 */
function openStudio() {
  const root = mkdtempSync(join(tmpdir(), 'studio-')).replaceAll('\\', '/')
  onTestFinished(() => rmSync(root, { recursive: true }))
  const write = (file: string, text: string) => {
    mkdirSync(dirname(join(root, file)), { recursive: true })
    writeFileSync(join(root, file), text)
  }
  for (const [file, text] of Object.entries(SOURCES)) write(file, text)
  const path = (name: string) => join(root, `public/assets/${name}.png`)
  return {
    write,
    path,
    draw: (names?: string[]) => drawPictures(names, undefined, { root, families: { pets: `${root}/family.ts` } }),
    read: (name: string) => readFileSync(path(name), 'utf8'),
    shipped: () => readdirSync(join(root, 'public/assets')).toSorted(),
  }
}

// The number is how many pictures must be drawn again. Ink reaches all 3. New words concern `cat`
// and `both`, but not `dog`, which names its own code; a new tail concerns `dog` and `both`, but
// not `cat`. Half a picture costs one drawing, and a broken record costs all 3.
test.each([
  ['an indirectly imported file', 'ink.ts', `export const ink = 'blue'`, 3, 'cat', 'blue purrs'],
  ["a picture's data", 'drawings/words.ts', `export const words = { cat: 'naps' }`, 2, 'cat', 'black naps'],
  [
    "a file that a picture's own code imports",
    'drawings/tail.ts',
    `export const tail = 'curls'`,
    2,
    'dog',
    'black curls',
  ],
  ['a drawn picture file', 'public/assets/cat.png', 'half a pic', 1, 'cat', 'black purrs'],
  ['the record of drawn pictures', '.drawn/records/pets.json', '{"pri', 3, 'cat', 'black purrs'],
])('a change to %s redraws the affected pictures, and only once', async (_, file, text, count, name, content) => {
  const studio = openStudio()
  expect(await studio.draw()).toBe(3)
  studio.write(file, text)
  expect(await studio.draw()).toBe(count)
  expect(studio.read(name)).toBe(content)
  expect(await studio.draw()).toBe(0)
})

test('a picture whose data is a function is redrawn when the function changes', async () => {
  const studio = openStudio()
  // The first word draws the picture from nothing; the second is the change that has to be
  // noticed.
  for (const word of ['naps', 'yawns']) {
    studio.write('drawings/words.ts', `export const words = { cat: () => '${word}' }`)
    await studio.draw()
    expect(studio.read('cat')).toBe(`black ${word}`)
  }
})

test('pictures that are no longer drawn are deleted; unchanged ones are not rewritten', async () => {
  const studio = openStudio()
  await studio.draw()
  // The inode number identifies the file itself, so it would show if a new file had taken the
  // place of the old one, even with equal content.
  const before = statSync(studio.path('dog')).ino
  studio.write('public/assets/old/stray.png', '')
  studio.write('drawings/words.ts', `export const words = { owl: 'hoots' }`)
  // The code differs but the ink does not, so `dog` comes out the same and its file must stay.
  studio.write('ink.ts', `export const ink = 'black' // as before`)
  await studio.draw()
  // The list also shows that the folder `old` is gone, not just the picture in it.
  expect(studio.shipped()).toEqual(['both.png', 'dog.png', 'owl.png'])
  expect(statSync(studio.path('dog')).ino).toBe(before)
})

test('a picture that fails to draw is named in the error; all others are still drawn', async () => {
  const studio = openStudio()
  studio.write('drawings/words.ts', `export const words = { cat: () => { throw new Error('no ink') } }`)
  await expect(studio.draw()).rejects.toThrow('public/assets/cat.png: no ink')
  // `both` uses the names of the words and never calls them, so the error in `cat` does not touch
  // it.
  expect(studio.shipped()).toEqual(['both.png', 'dog.png'])
  // A failed picture must not count as drawn: the next run tries it again and fails again.
  await expect(studio.draw()).rejects.toThrow('no ink')
})

test('a picture family that fails to load is named in the error, and its files are kept', async () => {
  const studio = openStudio()
  await studio.draw()
  studio.write('ink.ts', 'export const')
  // The `s` flag lets the dot match line breaks, as the message may span several lines.
  await expect(studio.draw()).rejects.toThrow(/pets: .*ink\.ts/s)
  await expect(studio.draw(['pests'])).rejects.toThrow('pests: there is no such family, only pets')
  expect(existsSync(studio.path('cat'))).toBe(true)
})

test('two simultaneous runs leave every picture complete and recorded', async () => {
  const studio = openStudio()
  await Promise.all([studio.draw(), studio.draw()])
  // `both` ends in `wagscat` because the list of names is turned into text when it is added to the
  // tail.
  expect(['cat', 'dog', 'both'].map(studio.read)).toEqual(['black purrs', 'black wags', 'black wagscat'])
  expect(await studio.draw()).toBe(0)
})
