import { pathToFileURL } from 'node:url'

/** What one drawing makes: a file, or several that are cut from the same sheet. */
export interface Picture {
  files: string[] // from the project's root, such as public/assets/ui/login_hero.png
  data?: unknown // all that the drawing uses from its family's `separateFolders`, as plain JSON
  code?: string[] // instead of `data`: the drawing's files in those folders; their imports are found automatically
  draw(): Record<string, Uint8Array> // the content of each of `files`
}

/** Pictures that are drawn by the same code. A change in anything that the family's module imports redraws them all. */
export interface Family {
  name: string
  /** Folders of single drawings. A change there doesn't redraw pictures whose own `data` or `code` stays the same. */
  separateFolders?: string[]
  pictures(): Picture[] // cheap: nothing is drawn before `draw` is called
}

export const drawing = (file: string, draw: () => { png(): Uint8Array }): Picture => ({
  files: [file],
  draw: () => ({ [file]: draw().png() }),
})

export async function loadFamily(name: string, module: string): Promise<Family> {
  const exported: Record<string, Family | undefined> = await import(pathToFileURL(module).href)
  const family = Object.values(exported).find((value) => value?.name === name && 'pictures' in value)
  if (!family) throw new Error(`${module} exports no family named "${name}"`)
  return family
}

/** Draws a picture. Throws unless it made exactly the `files` that it lists. */
export function drawChecked(picture: Picture): Record<string, Uint8Array> {
  const drawn = picture.draw()
  const missing = picture.files.filter((file) => !drawn[file])
  if (missing.length) throw new Error(`it did not draw ${missing.join(', ')}`)
  const unlisted = Object.keys(drawn).filter((file) => !picture.files.includes(file))
  if (unlisted.length) throw new Error(`it drew what it does not list: ${unlisted.join(', ')}`)
  return drawn
}
