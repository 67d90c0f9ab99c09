import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const FONTS = ['@fontsource/fusion-pixel-12px-proportional-sc', '@fontsource-variable/noto-sans-sc']

/** Comments with a copyright notice: blocks, and runs of lines that begin with two slashes. */
const NOTICES =
  /\/\*(?:(?!\*\/)[^])*Copyright \(c\)[^]*?\*\/|(?:^ *\/\/.*\n)*^ *\/\/ Copyright \(c\).*\n(?:^ *\/\/.*\n)*/gm

/** Adds the licences that Vite doesn't collect: those of the fonts, and of foreign code inside Phaser's files. */
export const moreLicenses: Plugin = {
  name: 'more-licenses',
  apply: 'build',
  generateBundle() {
    const read = (file: string) => readFileSync(`node_modules/${file}`, 'utf8')
    const ofPhaser = [...this.getModuleIds()].filter((file) => file.includes('/phaser/src/'))
    const licenses = {
      ...Object.fromEntries(FONTS.map((name) => [name, read(`${name}/LICENSE`)])),
      'inside-phaser': ofPhaser.flatMap((file) => readFileSync(file, 'utf8').match(NOTICES) ?? []).join('\n\n'),
    }
    for (const [name, source] of Object.entries(licenses))
      this.emitFile({ type: 'asset', fileName: `licenses/${name}.txt`, source })
  },
}
