/**
 * Translates the page as browsers do: elements take the place of its texts, also of those that come or change later.
 * The words stay, so that tests can read them.
 */
export function simulatePageTranslation() {
  const DELAY_MS = 100
  function translate(text: Text) {
    const words = text.data
    if (!/[а-яё]/i.test(words) || text.parentElement?.closest('font, noscript, script, style, textarea'))
      return
    setTimeout(() => {
      const translation = document.createElement('font')
      translation.appendChild(document.createElement('font')).append(words)
      text.parentNode?.replaceChild(translation, text)
    }, DELAY_MS)
  }
  function translateIn(node: Node) {
    const texts = document.createNodeIterator(node, NodeFilter.SHOW_TEXT)
    for (let text = texts.nextNode(); text; text = texts.nextNode()) translate(text as Text)
  }
  translateIn(document)
  new MutationObserver(changes => {
    for (const { type, target, addedNodes } of changes) {
      for (const node of type === 'characterData' ? [target] : addedNodes) translateIn(node)
    }
  }).observe(document, { childList: true, characterData: true, subtree: true })
}
