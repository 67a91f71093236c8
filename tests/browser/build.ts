import { build as buildPages } from 'vite'
import { build } from '../../scripts/setUp.js'
import { testCloudProject, testVapidKey } from '../../src/testCloudProject'
import { clients } from './service'

const pages = [
  'index.html',
  ...['camera', 'picker', 'serverLayer', 'typing'].map(name => `tests/browser/${name}.html`),
]

/** Parts of the application that journeys use by themselves: /src/lib/listen.ts is served as /src/lib/listen.js. */
const modules = [
  'location/backgroundLocation',
  'location/smartGeolocation',
  'profile/own/readiness/helperAvailability',
  'server/auth/authStore',
  'server/featureHooks',
  'shell/notices/responseNotices',
  'shell/toasts/useToast',
]

/** Journeys lead through the built application: it and its parts are built anew, unless somebody names a build. */
export default async function () {
  if (!process.env.CLIENT_DIR) await build()
  if (!process.env.PARTS_DIR) await buildParts()
}

/**
 * The application with the kit, a counter of visits and push messages through a cloud, and beside it pages that show or
 * load a single part.
 */
async function buildParts() {
  process.env.VITE_ANALYTICS_COUNTER = '42'
  process.env.VITE_CLOUD_PROJECT = JSON.stringify(testCloudProject)
  process.env.VITE_VAPID_KEY = testVapidKey
  await buildPages({
    logLevel: 'error',
    define: { 'import.meta.env.DEV': 'true' },
    build: {
      outDir: clients.parts,
      emptyOutDir: true,
      rollupOptions: {
        input: Object.fromEntries([
          ...pages.map(page => [page, page]),
          ...modules.map(name => [`src/${name}`, `src/${name}.ts`]),
        ]),
        preserveEntrySignatures: 'allow-extension',
        // Each part in a file of its own, which is loaded only by what needs it.
        output: { entryFileNames: '[name].js', codeSplitting: true },
      },
    },
  })
}
