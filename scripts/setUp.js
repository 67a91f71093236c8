import { existsSync, lstatSync, statSync } from 'node:fs'
import './localSettings.js'
import { must } from './run.js'

/** Installs the packages when they are missing or older than the list of them. */
export async function install() {
  // A linked folder belongs to another copy of the project, and installing would empty it.
  if (lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink()) return
  // Where NODE_ENV is "production", npm has left out what builds.
  const isComplete = existsSync('node_modules/vite')
  if (!isComplete || changed('node_modules/.package-lock.json') < changed('package-lock.json')) {
    await must('Installing packages', 'npm ci --include=dev --no-audit --no-fund')
  }
}

/** Builds the application, each time: settings count as much as sources, and leave no trace in `dist/`. */
export const build = () => must('Building the application', 'npm run build')

/** @param {string} path */
const changed = path => statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0
