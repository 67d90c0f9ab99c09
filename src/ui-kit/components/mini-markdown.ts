/** Renders the small part of markdown that the game's long texts use. */

const LIST_LINE = /^\s*([-*+]|\d+[.、])\s+(.*)$/s
const HEADING_MARK = /^\s*#{1,6}\s+/

/** Returns safe HTML: the text is escaped, and only a few tags without attributes, such as `p` and `li`, are added. */
export function renderMiniMarkdown(text: string | null | undefined): string {
  if (text === null || text === undefined) return ''
  if (typeof text !== 'string') throw new TypeError('Markdown input must already be localized text')
  const escaped = text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;')
  return escaped
    .split(/\n\s*\n/)
    .map(renderBlock)
    .join('')
}

/** Renders a paragraph, a list, or a paragraph and then a list. A plain line after a list item continues that item. */
function renderBlock(block: string): string {
  const paragraph: string[] = []
  const items: string[] = []
  let list = 'ul'
  for (const line of block.split(/\r?\n/).filter((line) => line.trim())) {
    const [, marker, item = ''] = LIST_LINE.exec(line) ?? []
    if (marker) {
      if (!items.length && /\d/.test(marker)) list = 'ol'
      items.push(renderInline(item))
      continue
    }
    const plain = renderInline(line.replace(HEADING_MARK, ''))
    if (items.length) items[items.length - 1] += `<br>${plain}`
    else paragraph.push(plain)
  }
  return wrap('p', paragraph.join('<br>')) + wrap(list, items.map((item) => `<li>${item}</li>`).join(''))
}

const wrap = (tag: string, content: string): string => content && `<${tag}>${content}</${tag}>`

const renderInline = (line: string): string =>
  line
    .replace(/`([^`]+)`/g, '<code>$1</code>')
    .replace(/\*\*([^*]+)\*\*/g, '<strong>$1</strong>')
    .replace(/(^|[^*])\*([^*]+)\*(?!\*)/g, '$1<em>$2</em>')
