import { readdirSync, readFileSync } from 'node:fs'
import path from 'node:path'

const SRC = path.resolve(import.meta.dirname, '../src')
/** A class attribute, and the names within a bound one. */
const CLASSES = /(?<=\sclass=")[^"]+|(?<=\Wclass="[^"]*')[\w -]+(?=')/g

/** The classes in the templates of src/, each with the folders that use it. */
function findUsers() {
  /** @type {Map<string, Set<string | undefined>>} */
  const users = new Map()
  for (const file of readdirSync(SRC, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.vue')) continue
    for (const [names] of readFileSync(path.join(SRC, file), 'utf8').matchAll(CLASSES))
      for (const name of names.split(' '))
        users.set(name, (users.get(name) ?? new Set()).add(file.split(path.sep)[0]))
  }
  return users
}
let users = findUsers()

/**
 * An ESLint rule for components: once loaded, their styles count for every screen. So whoever has classes in a selector
 * has one among them that no other folder of src/ uses, or an id.
 * @type {import('eslint').Rule.RuleModule}
 */
export const ownClasses = {
  create(context) {
    const { text } = context.sourceCode
    if (!text.includes('<style>')) return {}
    const [folder] = path.relative(SRC, context.filename).split(path.sep)
    // What tells nothing leaves its room, so that the rest keeps its place.
    const styles = text.replace(/^.*<style>|\/\*.*?\*\/|:not\(.*?\)/gs, words => ' '.repeat(words.length))

    /** @param {string} selector */
    const isShared = selector => {
      const names = selector.match(/(?<=[.#])[a-z][\w-]*|&/g)
      return names?.every(name => [...(users.get(name) ?? [])].some(user => user !== folder))
    }
    const findShared = () =>
      [...styles.matchAll(/[^\s{};][^{};]*(?= {)/g)].filter(([list]) => list.split(/,\n/).some(isShared))

    return {
      Program() {
        if (!findShared().length) return
        users = findUsers() // an editor keeps this rule while other files change
        for (const { 0: found, index } of findShared()) {
          const selector = text.slice(index, index + found.length)
          context.report({
            loc: context.sourceCode.getLocFromIndex(index),
            message: `Other folders than src/${folder} use all classes of “${selector}”: give it one of its own.`,
          })
        }
      },
    }
  },
}
