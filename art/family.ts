/** What one drawing makes: a file, or several that are cut from the same sheet. */
export interface Picture {
  files: string[] // from the project's root, such as public/assets/ui/login_hero.png
  data?: unknown // what this picture alone depends on, as plain JSON; a change draws it anew
  draw(): Record<string, Uint8Array> // the content of each of `files`
}

/** Pictures that are drawn by the same code. */
export interface Family {
  name: string
  code: string[] // files and folders, from the project's root, whose change draws the whole family anew
  pictures(): Picture[] // cheap: nothing is drawn before `draw` is called
}

/** The simplest picture: one canvas in one file. */
export const drawing = (file: string, draw: () => { png(): Uint8Array }): Picture => ({
  files: [file],
  draw: () => ({ [file]: draw().png() }),
})
