/** Does what a browser's page translation does: replaces text nodes by elements. Browser tests run it in the page. */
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
