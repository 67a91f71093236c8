import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { readSettings } from './src/settings.ts'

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

export default defineConfig({
  plugins: [vue(), icons({ compiler: 'vue3', defaultClass: 'icon', scale: 0 }), applicationPage()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: { target: 'es2022' },
  test: {
    projects: [
      { extends: true, test: { name: 'client', environment: 'jsdom', include: ['src/**/*.test.ts'] } },
      { extends: true, test: { name: 'local service', include: ['local-service/**/*.test.ts'] } },
    ],
    restoreMocks: true,
    reporters: [
      process.stdout.isTTY ? 'default' : 'dot',
      ['json', { outputFile: '.cache/reports/unit.json' }],
    ],
  },
})
