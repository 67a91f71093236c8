import { fileURLToPath } from 'node:url'
import { normalizePath, type Rolldown } from 'vite'

/**
 * How the build divides the application into files. Every screen has its own; this decides about what several screens
 * share. All of it in one file would bring each screen the parts of the others; a file for each part would be over
 * a hundred, most of them smaller than the request for them. `npm run measure` tells what it comes to.
 */
type Build = Rolldown.ChunkingContext
type Test = (id: string, build: Build) => boolean

/** A file and all that it leads to, by the imports that count. */
function follow(file: string, build: Build, importsOf: (module: Rolldown.ModuleInfo) => readonly string[]) {
  const all = new Set([normalizePath(fileURLToPath(new URL(`../src/${file}`, import.meta.url)))])
  for (const id of all) {
    const module = build.getModuleInfo(id)
    if (module) importsOf(module).forEach(imported => all.add(imported))
  }
  return all
}

const partsOf = new Map<string, Set<string>>()
function isPartOf(file: string, id: string, build: Build) {
  const parts = partsOf.get(file) ?? follow(file, build, ({ importedIds }) => importedIds)
  partsOf.set(file, parts)
  return parts.has(id)
}

/** What at least so many of these can't do without. */
const neededBy =
  (files: string[], atLeast = 1): Test =>
  (id, build) =>
    files.filter(file => isPartOf(file, id, build)).length >= atLeast

/** All that drivers may come to load: whatever the page leads to, except by the doors of the administration. */
let ofDrivers: Set<string> | undefined
const isForDrivers: Test = (id, build) => {
  ofDrivers ??= follow('main.ts', build, ({ importedIds, dynamicallyImportedIds }) => [
    ...importedIds,
    ...dynamicallyImportedIds.filter(other => !other.includes('/src/admin/')),
  ])
  return ofDrivers.has(id)
}

/** One file, whoever needs only a part of it. */
const together = (name: string, takes: Test) => ({
  name: (id: string, build: Build) => (takes(id, build) ? name : null),
})

/** A file for each set of screens that share something, but none smaller than a request is worth. */
const bySharers = (name: string, takes: Test) => ({
  ...together(name, takes),
  minShareCount: 2,
  entriesAware: true,
  entriesAwareMergeThreshold: 500,
})

/** Visitors go on to here. */
const isForVisitors = neededBy([
  'accounts/entry/LoginView.vue',
  'accounts/legal/LegalView.vue',
  'accounts/emailVerification/EmailVerifiedView.vue',
])

/** Whoever has signed in soon opens all of these screens. */
const mainScreens = [
  'home/dashboard/DashboardView.vue',
  'map/MapView.vue',
  'map/OpenStreetMapWidget.vue',
  'chat/lists/hub/MyChatsView.vue',
  'profile/own/ProfileView.vue',
  'requests/mine/MyRequestsView.vue',
  'chat/UnifiedChatView.vue',
  'requests/responses/ResponsesView.vue',
  'profile/friends/FriendsView.vue',
  'requests/create/CreateRequestView.vue',
  'requests/helping/MyResponsesView.vue',
]

/** The first that takes a module has it. */
const groups = [
  // What the page starts with. The first screen of visitors is in it: to be asked for, it would take a moment more.
  together('main', neededBy(['main.ts', 'home/landing/HomeView.vue'])),

  // The words of the landing page, which nobody else needs.
  { ...together('landing', id => id.includes('/src/home/landing/')), minShareCount: 2 },

  // What every visit brings right after it, and so most screens can count on.
  {
    ...together(
      'companions',
      neededBy([
        'shell/AppCompanions.vue',
        'server/device/sweepExpiredAnswers.ts',
        'home/landing/HomeSections.vue',
        'home/landing/LiveFigures.vue',
      ]),
    ),
    minShareCount: 2,
  },

  // Whoever has signed in needs the fields and frames of visitors, but not the forms made of them.
  {
    ...together('basics', (id, build) => isForVisitors(id, build) && neededBy(mainScreens)(id, build)),
    minShareCount: 2,
  },
  { ...together('visitors', isForVisitors), minShareCount: 2 },

  // Whoever has signed in begins here: what this screen and its frame share with others comes in one file.
  {
    ...together(
      'frame',
      neededBy([
        'home/dashboard/DashboardView.vue',
        'accounts/header/NavigationHeader.vue',
        'shell/BottomNav.vue',
        'shell/notices/RealtimeNotices.vue',
        'calls/CallOverlay.vue',
      ]),
    ),
    minShareCount: 2,
  },

  // Messages that wait on the device go out from every screen.
  { ...together('outbox', neededBy(['chat/outbox/messageOutbox.ts'])), minShareCount: 2 },

  // What three of the main screens need comes at once.
  together('often', neededBy(mainScreens, 3)),
  together(
    'conversations',
    neededBy(
      [
        'chat/lists/hub/MyChatsView.vue',
        'chat/UnifiedChatView.vue',
        'chat/group/global/GlobalChatView.vue',
        'profile/support/SupportView.vue',
        'chat/lists/messages/MessagesView.vue',
        'profile/own/ProfileView.vue',
      ],
      3,
    ),
  ),

  // Photos and other small parts of screens where people tell of something.
  together(
    'telling',
    neededBy(
      [
        'chat/UnifiedChatView.vue',
        'requests/create/CreateRequestView.vue',
        'assistant/dialog/useQuestionPhoto.ts',
        'assistant/cases/photos/CasePhotos.vue',
      ],
      2,
    ),
  ),

  // The rest. Drivers load nothing that only administrators need, not even as a small part of something else.
  bySharers('shared', isForDrivers),
  bySharers('admin', (id, build) => !isForDrivers(id, build)),
]

/** Files of several screens would be called by all of them, and the page starts with a list of the names. */
const shortName = (name = '') => /^(shared|admin)(?=~|$)/.exec(name)?.[0] ?? '[name]'

export const scriptFiles: Rolldown.OutputOptions = {
  chunkFileNames: ({ name }) => `assets/${shortName(name)}-[hash].js`,
  assetFileNames: ({ names }) => `assets/${shortName(names[0])}-[hash][extname]`,
  codeSplitting: { groups },
}
