/** As a browser does that translates the page: elements of its own take the place of the texts. Also runs in a page. */
export function replaceTexts(): void {
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  const texts: Text[] = []
  while (walker.nextNode()) texts.push(walker.currentNode as Text)
  for (const text of texts) {
    if (!text.data.trim() || text.parentElement?.closest('script, style, font')) continue
    const translation = document.createElement('font')
    translation.append(text.data)
    text.replaceWith(translation)
  }
}
