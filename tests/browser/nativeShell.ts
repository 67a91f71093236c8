import type { BrowserContext } from '@playwright/test'
import { settings } from '../../src/settings'
import type { TestService } from './service'

/** What each operation of each plugin answers; "silence" answers only when the test calls `answerNative`. */
type Plugins = Record<string, Record<string, object | 'silence'>>
export type NativeCall = [operation: string, options: Record<string, unknown> | undefined]

declare global {
  var nativeCalls: NativeCall[]
  /** Lets a plugin tell its listeners something: `tellNative('App.appStateChange', { isActive: false })`. */
  var tellNative: (event: string, told?: object) => void
  /** Answers what a silent operation was last asked, with the options it got; an answer with a `code` refuses it. */
  var answerNative: (operation: string, answer: object) => void
}

/**
 * Pages opened from now on believe that they run in the application of a phone that has these plugins. Every plugin
 * can be listened to, and keeps what has `happened` before for the first who listens to it.
 */
export async function pretendToBeAPhone(
  context: BrowserContext,
  service: TestService,
  plugins: Plugins,
  happened: Record<string, object> = {},
) {
  const phone = { plugins, happened }
  await context.addInitScript(({ plugins, happened }) => {
    const calls: NativeCall[] = (globalThis.nativeCalls = [])
    const listeners: { event: string; hear: (told?: object) => void }[] = []
    const waiting: Record<string, (answer: object) => void> = {}
    const listening = ['addListener', 'removeListener'].map(name => ({ name, rtype: 'callback' }))
    Object.assign(globalThis, {
      tellNative(event: string, told?: object) {
        listeners.filter(listener => listener.event === event).forEach(listener => listener.hear(told))
      },
      answerNative: (operation: string, answer: object) => waiting[operation]!(answer),
      androidBridge: {},
      Capacitor: {
        PluginHeaders: Object.entries(plugins).map(([name, operations]) => ({
          name,
          methods: [
            ...Object.keys(operations).map(operation => ({ name: operation, rtype: 'promise' })),
            ...listening,
          ],
        })),
        nativeCallback(
          plugin: string,
          operation: string,
          { eventName, callbackId }: { eventName: string; callbackId: string },
          hear: (told?: object) => void,
        ) {
          if (operation === 'removeListener') delete listeners[Number(callbackId)]
          else {
            const event = `${plugin}.${eventName}`
            const { [event]: kept } = happened
            delete happened[event]
            if (kept) setTimeout(hear, 0, kept)
            return String(listeners.push({ event, hear }) - 1)
          }
        },
        nativePromise(plugin: string, operation: string, options?: Record<string, unknown>) {
          calls.push([`${plugin}.${operation}`, options])
          const answer = plugins[plugin]![operation]
          if (answer !== 'silence') return Promise.resolve(answer)
          return new Promise((resolve, reject) => {
            waiting[`${plugin}.${operation}`] = given =>
              'code' in given ? reject(given) : resolve({ ...options, ...given })
          })
        },
      },
    })
  }, phone)
  // There the service isn't the origin of the page.
  await context.route(`${settings.origin}/**`, async route => {
    const url = route.request().url().replace(settings.origin, service.origin)
    const response = await route.fetch({ url }).catch(() => null)
    if (!response) return route.abort().catch(() => {}) // cut, as the page is to see it
    const headers = { ...response.headers(), 'access-control-allow-origin': '*' }
    await route.fulfill({ response, headers }).catch(() => {}) // the page has gone meanwhile
  })
  const lineTo = (origin: string) => origin.replace('http', 'ws')
  const lines = [lineTo(settings.origin), lineTo(service.origin)] as const
  await context.addInitScript(([meant, real]) => {
    globalThis.WebSocket = class extends WebSocket {
      constructor(address: string | URL, protocols?: string | string[]) {
        super(String(address).replace(meant, real), protocols)
      }
    }
  }, lines)
}
