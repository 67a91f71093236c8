import { defineConfig, devices } from '@playwright/test'
import { browserOptions } from './scripts/browser.js'

const options = browserOptions()

export default defineConfig({
  testDir: 'tests/browser',
  globalSetup: './tests/browser/build.ts',
  outputDir: '.cache/journeys',
  fullyParallel: true,
  // Only a failure takes so long: a busy machine needs several times what a free one does.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  forbidOnly: !!process.env.CI,
  // Now and then a browser hangs. What passes only the second time is named at the end of `npm test`.
  retries: 1,
  reporter: [
    [process.stdout.isTTY ? 'list' : 'dot'],
    ['json', { outputFile: '.cache/reports/journeys.json' }],
  ],
  use: {
    locale: 'ru-RU',
    launchOptions: {
      ...options,
      // Without a language of its own a system can't name files in Russian.
      env: { ...process.env, LC_ALL: 'C.UTF-8' },
      args: [
        ...options.args,
        // Journeys never leave this machine: every other host is unknown to the browser.
        '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE localhost',
        // A microphone that beeps and a camera that counts, for whoever is allowed to use them.
        '--use-fake-device-for-media-stream',
        // Without it no call connects on a machine without a network.
        '--allow-loopback-in-peer-connection',
      ],
    },
    // On a first visit its worker has the page loaded once more, at a moment that no journey can foresee.
    serviceWorkers: 'block',
  },
  projects: [
    // As a phone's browser, by which the application answers the way back itself.
    {
      name: 'phone',
      use: { ...devices['Pixel 7'], viewport: { width: 390, height: 844 }, deviceScaleFactor: 1 },
    },
    // Most people hold a phone. Journeys whose screens are laid out anew for wide windows say so with this tag.
    { name: 'desktop', grep: /@desktop/, use: { viewport: { width: 1280, height: 800 } } },
  ],
})
