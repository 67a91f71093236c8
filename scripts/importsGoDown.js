import path from 'node:path'

const SRC = path.resolve(import.meta.dirname, '../src')

/**
 * An ESLint rule: a folder of src/ imports only from itself and from those that it may use, and from
 * outside src/ only the version. A door reaches the other folders too, by import().
 * @param {Record<string, string[]>} mayUse
 * @param {string[]} doors
 * @returns {import('eslint').Rule.RuleModule}
 */
export const importsGoDown = (mayUse, doors) => ({
  create(context) {
    const file = path.relative(SRC, context.filename).replaceAll(path.sep, '/')
    const [folder = ''] = file.split('/')
    const below = mayUse[folder]
    if (!below) return {}

    return {
      /**
       * Only imports and re-exports have a source.
       * @param {import('estree').Literal & import('eslint').Rule.NodeParentExtension} node
       */
      'Literal.source'(node) {
        const name = String(node.value)
        if (!/^(@\/|[./])/.test(name)) return
        const [target = '', outside] = path
          .relative(SRC, path.resolve(context.filename, '..', name.replace(/^@/, SRC)))
          .split(path.sep)
        if (target === '..' && outside !== 'package.json')
          return context.report({ node, message: 'Outside src/ there is only the version for src/.' })
        const isAllowed = target === folder || !mayUse[target] || below.includes(target)
        if (isAllowed || (doors.includes(file) && node.parent.type === 'ImportExpression')) return
        context.report({ node, message: `src/${folder} lies below src/${target}.` })
      },
    }
  },
})
