import { readdirSync } from 'node:fs'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { importsGoDown } from './scripts/importsGoDown.js'
import { ownClasses } from './scripts/ownClasses.js'

/** What stands below all features, each with what it may use besides itself. */
const LAYERS = {
  lib: [],
  ui: ['lib'],
  server: ['lib'],
  phone: ['lib', 'server'],
  shell: ['lib', 'ui', 'server', 'phone'],
}

/** A feature may use the layers and the features before it, so no two ever need each other. */
const FEATURES = [
  'accounts',
  'location',
  'friends',
  'assistant',
  'requests',
  'navigation',
  'map',
  'chat',
  'calls',
  'push',
  'profile',
  'worker',
  'admin',
  'home',
]

for (const { name } of readdirSync('src', { withFileTypes: true }).filter(entry => entry.isDirectory())) {
  if (!(name in LAYERS) && !FEATURES.includes(name))
    throw new Error(`Give src/${name} its place among the FEATURES of eslint.config.js.`)
}

const mayUse = {
  ...LAYERS,
  ...Object.fromEntries(
    FEATURES.map((feature, place) => [feature, [...Object.keys(LAYERS), ...FEATURES.slice(0, place)]]),
  ),
}
/** Where a layer reaches the features, once they are needed. */
const DOORS = ['shell/routes.ts', 'shell/root/lazyFeatures.ts', 'shell/start/bootstrapApp.ts']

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
  {
    plugins: {
      house: { rules: { 'imports-go-down': importsGoDown(mayUse, DOORS), 'own-classes': ownClasses } },
    },
    rules: { 'house/imports-go-down': 'error' },
  },
  // What ui/ styles is there for all.
  { files: ['src/**/*.vue'], ignores: ['src/ui/**'], rules: { 'house/own-classes': 'error' } },
  // What people read stands in the texts of its feature, in both languages.
  {
    files: ['src/**/*.vue'],
    ignores: ['**/kit/**'],
    rules: {
      'vue/no-restricted-syntax': [
        'error',
        {
          selector: ':matches([name!=script] > VText, VLiteral)[value=/[а-яё]/i]',
          message: 'Take `defineTexts`.',
        },
      ],
    },
  },
  // What browsers from before 2023 lack, and the type checker can't tell.
  {
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    rules: {
      'no-restricted-globals': ['error', 'structuredClone'],
      'no-restricted-properties': [
        'error',
        { object: 'AbortSignal', property: 'any', message: 'Take `useLatest` or `withDeadline`.' },
        { object: 'AbortSignal', property: 'timeout', message: 'Take `withDeadline`.' },
        { object: 'URL', property: 'canParse', message: 'Take `parseUrl`.' },
        { object: 'URL', property: 'parse', message: 'Take `parseUrl`.' },
      ],
      'no-restricted-syntax': [
        'error',
        {
          selector: 'Literal[regex.pattern=/\\(\\?<[=!]/]',
          message: 'Safari before 16.4 knows no lookbehind, and would not load this file at all.',
        },
        {
          // English has no words for few and for many.
          selector:
            'CallExpression[callee.name=defineTexts] Property:not([key.value=/[.](few|many)$/]) > ArrayExpression[elements.length=1] > Literal[value=/[а-яё]/i]',
          message: 'Say it in English, too.',
        },
      ],
    },
  },
  prettier,
)
