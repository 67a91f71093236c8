import { createRenderer, nodeOps, patchProp, type Component } from 'vue'

/**
 * A browser that translates the page puts elements of its own in place of the texts. Vue goes on working with the texts:
 * what it changes would stay as it was, and what comes beside them could fail. So all that it does to a text is done to
 * what stands in the page for it.
 */
const standIns = new WeakMap<Node, ChildNode>()

function inPage(node: Node) {
  let found: Node | undefined = node
  while (found && !found.parentNode) found = standIns.get(found)
  return (found ?? node) as ChildNode
}

const { createApp } = createRenderer<Node, Element>({
  ...nodeOps,
  patchProp,
  insert: (node, parent, next) => nodeOps.insert(inPage(node), parent, next && inPage(next)),
  remove: node => nodeOps.remove(inPage(node)),
  parentNode: node => nodeOps.parentNode(inPage(node)),
  nextSibling: node => nodeOps.nextSibling(inPage(node)),
  // It becomes a new text: a translation of the old one may still be on its way, and finds its place gone.
  setText(node, words) {
    const text = document.createTextNode(words)
    inPage(node).replaceWith(text)
    standIns.set(node, text)
  },
})

/** The elements of Chrome and Edge, and of Yandex Browser. */
const TRANSLATION = /^(FONT|YA-TR-SPAN)$/

function noteTranslations(changes: MutationRecord[]) {
  for (const change of changes) {
    for (const text of change.removedNodes) {
      if (text.nodeType !== Node.TEXT_NODE || inPage(text).parentNode) continue
      const near = [...change.addedNodes, change.previousSibling, change.nextSibling]
      const translation = near.find(node => node && TRANSLATION.test(node.nodeName))
      if (translation) standIns.set(text, translation as ChildNode)
    }
  }
}

/** As Vue's own `createApp`, for a page that browsers may translate. */
export function createTranslationSafeApp(root: Component) {
  new MutationObserver(noteTranslations).observe(document.body, { childList: true, subtree: true })
  return createApp(root)
}
