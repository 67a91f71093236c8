import { lstatSync, readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { must } from './run.js'

/** Installs the packages when they are missing or older than the list of them. */
export async function install() {
  // A linked folder belongs to another copy of the project, and installing would empty it.
  if (lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink()) return
  if (changed('node_modules/.package-lock.json') < changed('package-lock.json')) {
    await must('Installing packages', 'npm ci --include=dev --no-audit --no-fund')
  }
}

/** Builds the application when the build is missing or older than its sources. */
export async function build() {
  const sources = [
    'index.html',
    '.env.local',
    'package-lock.json',
    'vite.config.ts',
    ...within('src'),
    ...within('public'),
  ]
  if (changed('dist/index.html') < Math.max(...sources.map(changed))) {
    await must('Building the application', 'npm run build')
  }
}

/** @param {string} path */
const changed = path => statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0

/**
 * Files and folders: a folder changes when something in it is removed.
 * @param {string} folder
 */
const within = folder => [
  folder,
  ...readdirSync(folder, { encoding: 'utf8', recursive: true }).map(path => join(folder, path)),
]
