import { readdirSync } from 'node:fs'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** Each uses only what stands before it, so no two ever need each other. */
const ROOMS = ['accounts', 'location', 'friends', 'assistant', 'requests', 'map', 'chat', 'profile', 'admin']

/**
 * Imports go down: a layer may use only itself and the layers named here.
 * @param {string} folder
 * @param {string[]} below
 * @returns {import('eslint').Linter.Config}
 */
function layer(folder, ...below) {
  const others = readdirSync('src').filter(name => name !== folder && !below.includes(name))
  const regex = `(^@|\\.\\.)/(${others.join('|')})(/|$)`
  const patterns = [{ regex, message: `src/${folder} lies below it.` }]
  return { files: [`src/${folder}/**`], rules: { 'no-restricted-imports': ['error', { patterns }] } }
}

export default ts.config(
  { ignores: ['dist/', '.cache/'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      'vue/block-order': ['error', { order: ['script', 'template', 'style'] }],
      'vue/component-api-style': ['error', ['script-setup']],
      'vue/define-props-declaration': ['error', 'type-based'],
      'vue/no-v-html': 'error',
      'vue/require-default-prop': 'off',
      '@typescript-eslint/consistent-type-imports': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  layer('lib'),
  layer('ui', 'lib'),
  layer('server', 'lib'),
  layer('phone', 'lib', 'server'),
  layer('shell', 'lib', 'ui', 'server', 'phone'),
  ...ROOMS.map((room, place) =>
    layer(room, 'lib', 'ui', 'server', 'phone', 'shell', ...ROOMS.slice(0, place)),
  ),
  prettier,
)
