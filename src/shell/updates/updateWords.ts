import t from './updateTexts'

export type UpdateStatus = 'downloading' | 'installing' | 'ready' | 'available' | 'error'
type Key = Parameters<typeof t>[0]

const TITLES = {
  installing: 'title.installing',
  ready: 'title.ready',
  available: 'title.available',
  error: 'title.error',
} as const

const HINTS = {
  installing: 'hint.restarting',
  ready: 'hint.ready',
  available: 'fromStore',
  error: 'hint.error',
} as const

/** A download tells how far it is: the first line whose percentage hasn't been reached yet. */
const DOWNLOAD_TITLES: [below: number, Key][] = [
  [1, 'title.preparing'],
  [15, 'title.connecting'],
  [40, 'title.downloading'],
  [70, 'title.downloadingMore'],
  [90, 'title.almost'],
  [100, 'title.finishing'],
  [Infinity, 'title.downloaded'],
]
const DOWNLOAD_HINTS: [below: number, Key][] = [
  [1, 'hint.init'],
  [10, 'hint.connecting'],
  [25, 'hint.fetching'],
  [50, 'hint.features'],
  [75, 'hint.syncing'],
  [95, 'hint.polish'],
  [100, 'hint.finishing'],
  [Infinity, 'hint.installing'],
]

const at = (progress: number, lines: [below: number, Key][]) => lines.find(([below]) => progress < below)![1]

export const updateTitle = (status: UpdateStatus, progress: number) =>
  t(status === 'downloading' ? at(progress, DOWNLOAD_TITLES) : TITLES[status])

export const updateHint = (status: UpdateStatus, progress: number) =>
  t(status === 'downloading' ? at(progress, DOWNLOAD_HINTS) : HINTS[status])
