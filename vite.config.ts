import { createHash } from 'node:crypto'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { build, type Plugin, type Rolldown, type Rollup } from 'vite'
import { defineConfig } from 'vitest/config'
import { readSettings } from './src/settings.ts'
import { publishedCatalog } from './src/worker/notifications/publishedCatalog.ts'

/** Fills the settings into the application page; a line whose setting is empty is left out. */
function applicationPage(): Plugin {
  let values: Record<string, string>
  return {
    name: 'application-page',
    configResolved({ env }) {
      const { origin, scriptHost, hosts, links } = readSettings(env)
      values = {
        origin,
        host: new URL(origin).host,
        scriptHost,
        streetTiles: hosts.streetTiles,
        satelliteTiles: hosts.satelliteTiles,
        googlePlay: links.googlePlay,
        android: links.android,
        channels: JSON.stringify([links.telegram, links.max, links.instagram].filter(Boolean)),
      }
    },
    transformIndexHtml: {
      order: 'pre',
      handler: page =>
        page.replace(/.*{{(\w+)}}.*\n/g, (line, name) => {
          const value = values[name]
          return value ? line.replaceAll(`{{${name}}}`, () => value) : ''
        }),
    },
  }
}

const resolve = { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } }
const target = 'es2022'

/** The service worker is one file at the root of the site and shares none with the page. */
function serviceWorker(): Plugin {
  const fileName = 'service-worker.js'

  async function buildWorker() {
    const { output } = (await build({
      configFile: false,
      logLevel: 'error',
      publicDir: false,
      resolve,
      build: {
        target,
        write: false,
        rollupOptions: { input: 'src/worker/service-worker.ts', output: { format: 'iife' } },
      },
    })) as Rollup.RollupOutput
    return output[0].code
  }

  return {
    name: 'service-worker',
    configureServer({ middlewares }) {
      middlewares.use((request, _response, next) => {
        request.url = request.url
          ?.replace(/^\/(sw|service-worker)(?=\?|$)/, '/$1.js')
          .replace(/^\/(reset-sw|vk-auth)(?=\?|$)/, '/$1.html')
        next()
      })
      middlewares.use(`/${fileName}`, (_request, response, next) => {
        response.setHeader('Content-Type', 'text/javascript')
        buildWorker().then(code => response.end(code), next)
      })
    },
    generateBundle: {
      order: 'post', // when the page is there
      async handler(_options, bundle) {
        // Open pages learn of a new build by a worker that differs, so it names the one that it belongs to.
        const page = bundle['index.html'] as Rolldown.OutputAsset
        const build = createHash('sha256').update(Object.keys(bundle).sort().join()).update(page.source)
        this.emitFile({
          type: 'asset',
          fileName,
          source: `// ${build.digest('hex')}\n${await buildWorker()}`,
        })
      },
    },
  }
}

/** The words of push messages are those of the notifications in the application. */
function wordsOfNotices(): Plugin {
  const fileName = 'notification-system-presentation.json'
  const source = JSON.stringify(publishedCatalog)
  return {
    name: 'words-of-notices',
    configureServer({ middlewares }) {
      middlewares.use(`/${fileName}`, (_request, response) => {
        response.setHeader('Content-Type', 'application/json').end(source)
      })
    },
    generateBundle() {
      this.emitFile({ type: 'asset', fileName, source })
    },
  }
}

/** Has every `import()` of the build go through `loadModule`, in place of Vite's own helper. */
function lostScripts(): Plugin {
  return {
    name: 'lost-scripts',
    apply: 'build',
    enforce: 'pre',
    config: () => ({
      build: {
        modulePreload: {
          polyfill: false,
          // Vite names no files for a script that comes alone.
          resolveDependencies: (file, others, { hostType }) =>
            hostType === 'js' && !others.includes(file) ? [...others, file] : others,
        },
      },
    }),
    load: {
      filter: { id: /^\0vite\/preload-helper\.js$/ },
      handler: () => `export { loadModule as __vitePreload } from '@/lib/loadModule'`,
    },
  }
}

/** A file and whatever it imports. */
const belongings = new Map<string, Set<string>>()
function allThatBelongsTo(file: string, build: Rolldown.ChunkingContext) {
  const known = belongings.get(file)
  if (known) return known
  const all = new Set([fileURLToPath(new URL(file, import.meta.url))])
  for (const id of all) build.getModuleInfo(id)?.importedIds.forEach(imported => all.add(imported))
  belongings.set(file, all)
  return all
}

/** What the page starts with. The first screen of visitors is in it: to be asked for, it would take a moment more. */
const firstScript = {
  name: (id: string, build: Rolldown.ChunkingContext) =>
    ['src/main.ts', 'src/home/landing/HomeView.vue'].some(file => allThatBelongsTo(file, build).has(id))
      ? 'main'
      : null,
}

/**
 * What several screens use comes in few files: each costs a bad line a moment of its own, and there would be more than
 * a hundred, most of them smaller than the request for them.
 */
const sharedScripts = {
  name: 'shared',
  minShareCount: 2,
  entriesAware: true,
  entriesAwareMergeThreshold: 3_000,
}

/** What the first visit brings has files of its own, or it would bring parts of other screens too. */
const ofFirstVisit = [
  'src/shell/AppCompanions.vue',
  'src/home/landing/HomeSections.vue',
  'src/server/device/sweepExpiredAnswers.ts',
  'src/home/landing/LiveFigures.vue',
  'src/accounts/entry/LoginView.vue',
].map(file => ({
  ...sharedScripts,
  name: (id: string, build: Rolldown.ChunkingContext) =>
    allThatBelongsTo(file, build).has(id) ? sharedScripts.name : null,
}))

/** What three of these screens need comes in one file: whoever has signed in soon opens them all. */
const usedTogether = Object.entries({
  often: [
    'home/dashboard/DashboardView',
    'map/MapView',
    'chat/lists/hub/MyChatsView',
    'profile/own/ProfileView',
    'requests/mine/MyRequestsView',
    'chat/UnifiedChatView',
    'requests/responses/ResponsesView',
    'profile/friends/FriendsView',
  ],
  conversations: [
    'chat/lists/hub/MyChatsView',
    'chat/UnifiedChatView',
    'chat/group/global/GlobalChatView',
    'profile/support/SupportView',
    'chat/lists/messages/MessagesView',
    'profile/own/ProfileView',
  ],
}).map(([name, screens]) => ({
  name: (id: string, build: Rolldown.ChunkingContext) =>
    screens.filter(screen => allThatBelongsTo(`src/${screen}.vue`, build).has(id)).length >= 3 ? name : null,
}))

/** All that drivers may come to load: whatever the page leads to, except by the doors of the administration. */
let ofDrivers: Set<string> | undefined
function findAllOfDrivers(build: Rolldown.ChunkingContext) {
  const all = new Set([fileURLToPath(new URL('src/main.ts', import.meta.url))])
  for (const id of all) {
    const { importedIds = [], dynamicallyImportedIds = [] } = build.getModuleInfo(id) ?? {}
    const others = dynamicallyImportedIds.filter(other => !other.includes('/src/admin/'))
    for (const other of [...importedIds, ...others]) all.add(other)
  }
  return all
}

/** Drivers load nothing that only administrators need, not even as a small part of something else. */
const ofOneSide = ['shared', 'admin'].map(side => ({
  ...sharedScripts,
  name: (id: string, build: Rolldown.ChunkingContext) => {
    ofDrivers ??= findAllOfDrivers(build)
    return ofDrivers.has(id) === (side === 'shared') ? side : null
  },
}))

/** Files of several screens would be called by all of them, and the page starts with a list of the names. */
const shortName = (name = '') => /^(shared|admin)(?=~|$)/.exec(name)?.[0] ?? '[name]'

export default defineConfig({
  plugins: [
    lostScripts(),
    vue(),
    icons({ compiler: 'vue3', defaultClass: 'icon', scale: 0 }),
    applicationPage(),
    serviceWorker(),
    wordsOfNotices(),
  ],
  resolve,
  build: {
    target,
    rolldownOptions: {
      output: {
        chunkFileNames: ({ name }) => `assets/${shortName(name)}-[hash].js`,
        assetFileNames: ({ names }) => `assets/${shortName(names[0])}-[hash][extname]`,
        codeSplitting: {
          groups: [firstScript, ...ofFirstVisit, ...usedTogether, ...ofOneSide],
        },
      },
    },
  },
  test: {
    projects: [
      { extends: true, test: { name: 'client', environment: 'jsdom', include: ['src/**/*.test.ts'] } },
      { extends: true, test: { name: 'local service', include: ['local-service/**/*.test.ts'] } },
    ],
    restoreMocks: true,
    testTimeout: 20_000, // the first test of a screen loads all of it, on a busy machine slowly
    reporters: [
      process.stdout.isTTY ? 'default' : 'dot',
      ['json', { outputFile: '.cache/reports/unit.json' }],
    ],
  },
})
