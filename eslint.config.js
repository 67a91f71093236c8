import { readdirSync } from 'node:fs'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** What stands below all rooms, each with what it may use besides itself. */
const LAYERS = {
  lib: [],
  ui: ['lib'],
  server: ['lib'],
  phone: ['lib', 'server'],
  shell: ['lib', 'ui', 'server', 'phone'],
}

/** A room may use the layers and the rooms before it, so no two ever need each other. */
const ROOMS = [
  'accounts',
  'location',
  'friends',
  'assistant',
  'requests',
  'map',
  'chat',
  'profile',
  'worker',
  'admin',
]

const folders = readdirSync('src', { withFileTypes: true })
  .filter(entry => entry.isDirectory())
  .map(({ name }) => name)
const homeless = folders.filter(name => !(name in LAYERS) && !ROOMS.includes(name))
if (homeless.length) throw new Error(`Give src/${homeless[0]} its place among the ROOMS of eslint.config.js.`)

/**
 * @param {string} folder
 * @param {string[]} below
 * @returns {import('eslint').Linter.Config}
 */
function usesOnly(folder, below) {
  const others = folders.filter(name => name !== folder && !below.includes(name))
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
  ...Object.entries(LAYERS).map(([layer, below]) => usesOnly(layer, below)),
  ...ROOMS.map((room, place) => usesOnly(room, [...Object.keys(LAYERS), ...ROOMS.slice(0, place)])),
  prettier,
)
