import { createHash } from 'node:crypto'
import { fileURLToPath } from 'node:url'
import mediaRanges from '@csstools/postcss-media-minmax'
import vue from '@vitejs/plugin-vue'
import type { Plugin as CSSPlugin } from 'postcss'
import icons from 'unplugin-icons/vite'
import { build, type Plugin, type Rolldown, type Rollup } from 'vite'
import { defineConfig } from 'vitest/config'
import { scriptFiles } from './scripts/scriptFiles.ts'
import { readBuildSettings } from './src/settings.ts'
import { THEME_COLORS, THEME_KEY } from './src/shell/theme/pageTheme.ts'
import { catalogFileContent } from './src/worker/notifications/catalogFileContent.ts'

/** Fills settings and the theme into the application page; a line whose setting is empty is left out. */
function applicationPage(): Plugin {
  let values: Record<string, string>
  return {
    name: 'application-page',
    configResolved({ env }) {
      const { origin, scriptHost, hosts, links } = readBuildSettings(env)
      values = {
        origin,
        host: new URL(origin).host,
        scriptHost,
        streetTiles: hosts.streetTiles,
        satelliteTiles: hosts.satelliteTiles,
        googlePlay: links.googlePlay,
        android: links.android,
        themeKey: THEME_KEY,
        lightColor: THEME_COLORS.light,
        darkColor: THEME_COLORS.dark,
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

/** Safari before 16 and Chrome before 105 know no containers: there the window stands for them, see `--cqw`. */
const containers: CSSPlugin = {
  postcssPlugin: 'containers',
  Once(page) {
    page.walkDecls(/^(?!--cq)/, declaration => {
      declaration.value = declaration.value
        .replace(/([\d.]+)cq[wi]/g, 'calc($1 * var(--cqw))')
        .replace(/([\d.]+)cq[hb]/g, 'calc($1 * var(--cqh))')
    })
    page.walkAtRules('container', rule => {
      const params = rule.params.replace(/^[\w-]+ /, '') // without the container's name
      const nodes = [{ name: 'media', params, nodes: rule.clone().nodes }]
      rule.after({ name: 'supports', params: 'not (width: 1cqw)', nodes })
    })
  },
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
  const source = JSON.stringify(catalogFileContent)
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

/**
 * Libraries that measure time by the device's clock stand still when that is set back, for as long as it had been fast:
 * Vue ignores an event that is older than its listener, and the map hides its pictures until then.
 */
function steadyTime(): Plugin {
  return {
    name: 'steady-time',
    apply: 'build',
    transform: {
      filter: { id: /\/node_modules\/(@vue\/runtime-dom|leaflet)\// },
      handler: code => code.replace(/Date\.now\(\)|\+new Date\(\)/g, 'performance.now()'),
    },
  }
}

/** While somebody works on the code, Vite serves workers as modules, which the map doesn't start: there it has its own. */
function mapWorker(): Plugin {
  return {
    name: 'map-worker',
    apply: 'serve',
    enforce: 'pre',
    resolveId: {
      filter: { id: /\/mapWorker\?worker&url$/ },
      handler(_source, importer) {
        return this.resolve('maplibre-gl/dist/maplibre-gl-csp-worker.js?url', importer)
      },
    },
  }
}

/** Tests that replace the address of the page, which a page of its own doesn't allow. */
const elsewhere = [
  'src/server/apiAddress.test.ts',
  'src/server/live/socketAddress.test.ts',
  'src/shell/recovery/recoverStaleModule.test.ts',
  'src/shell/start/serviceWorker.test.ts',
]

export default defineConfig({
  plugins: [
    lostScripts(),
    vue(),
    icons({ compiler: 'vue3', defaultClass: 'icon', scale: 0 }),
    applicationPage(),
    serviceWorker(),
    wordsOfNotices(),
    steadyTime(),
    mapWorker(),
  ],
  resolve,
  // Safari before 16.4 knows neither `(width < 64rem)` nor the `not (min-width: 64rem)` that the build makes of it.
  css: { postcss: { plugins: [mediaRanges(), containers] } },
  build: {
    target,
    rolldownOptions: { output: scriptFiles },
  },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'client',
          environment: 'jsdom',
          include: ['src/**/*.test.ts'],
          exclude: elsewhere,
          // Each file has a page of its own without a process of its own, which takes a third of the time.
          pool: 'vmForks',
          setupFiles: 'tests/completePage.ts',
          alias: { axios: fileURLToPath(new URL('node_modules/axios/dist/esm/axios.js', import.meta.url)) },
        },
      },
      { extends: true, test: { name: 'addresses', environment: 'jsdom', include: elsewhere } },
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
