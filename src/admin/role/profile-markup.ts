/** Renders profiles, which the AI writes and players influence. Their markup must not run scripts or hide any words. */
import DOMPurify from 'dompurify'
import MarkdownIt from 'markdown-it'

const markdown = new MarkdownIt({ html: false, linkify: false, typographer: false })
markdown.disable(['link', 'image', 'reference', 'autolink'])

const sanitise = (html: string): DocumentFragment | null =>
  DOMPurify.sanitize(html, {
    ALLOWED_TAGS: ['blockquote', 'br', 'code', 'em', 'h2', 'h3', 'h4', 'li', 'ol', 'p', 'strong', 'ul'],
    ALLOWED_ATTR: [],
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  })

const lettersOf = (text: string | null) => text?.replace(/[^\p{L}\p{N}\p{So}]/gu, '')

/**
 * Renders a text as HTML. Null if this browser can't sanitise HTML, or if Markdown would drop some of the text, for
 * example a list's numbers or the words after a code fence. The text must then be shown without markup.
 */
export function renderProfileHtml(text: string): DocumentFragment | null {
  if (!DOMPurify.isSupported) return null
  const fragment = sanitise(markdown.render(text))
  return fragment && lettersOf(fragment.textContent) === lettersOf(text) ? fragment : null
}
