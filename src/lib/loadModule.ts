const ofThePage = [
  ...document.querySelectorAll<HTMLScriptElement & HTMLLinkElement>('script[src], link[href]'),
].map(({ src, href }) => src || href)

/** Does something once for each address, and again only when it has failed. What the page brings itself is done. */
function onceForEach(work: (address: string) => Promise<unknown>) {
  const runs = new Map<string, Promise<unknown>>(ofThePage.map(address => [address, Promise.resolve()]))
  return (address: string) => {
    const run = runs.get(address) ?? work(address)
    runs.set(address, run)
    run.catch(() => runs.delete(address))
    return run
  }
}

const SILENCE_MS = 10_000
const PAUSE_MS = 1000

/** The whole file, or nothing: the line may be cut or fall silent in the middle. */
async function fetchFile(address: string, cache?: RequestCache) {
  const line = new AbortController()
  let silence: ReturnType<typeof setTimeout> | undefined
  const listenOn = () => {
    clearTimeout(silence)
    silence = setTimeout(() => line.abort(), SILENCE_MS)
  }
  try {
    listenOn()
    // By the page's address the worker knows that it recovers, also where the server wants no page to be named.
    const options = { cache, signal: line.signal, referrerPolicy: 'same-origin' } as const
    const { ok, status, headers, body } = await fetch(address, options)
    // Some answer with their own page: a server for what it doesn't have, a network for all that it doesn't let out.
    const isGone = status === 404 || headers.get('content-type')?.startsWith('text/html')
    if (!ok || isGone) throw Object.assign(new Error(String(status)), { isGone })
    const reader = body!.getReader()
    while (!(await reader.read()).done) listenOn()
  } finally {
    clearTimeout(silence)
  }
}

const bring = onceForEach(async address => {
  try {
    await fetchFile(address).catch(async error => {
      // What the browser has kept in place of the file may be the very fault.
      if (error.isGone) return fetchFile(address, 'reload')
      if (!navigator.onLine) throw error
      await new Promise(later => setTimeout(later, PAUSE_MS))
      await fetchFile(address)
    })
  } catch (cause) {
    // The words of browsers, by which a script of an old release is known.
    throw new TypeError(`Failed to fetch dynamically imported module: ${address}`, { cause })
  }
})

const applyStyles = onceForEach(
  address =>
    new Promise((resolve, reject) => {
      const link = document.createElement('link')
      link.rel = 'stylesheet'
      link.crossOrigin = ''
      link.href = address
      link.onload = resolve
      link.onerror = () => {
        link.remove()
        reject(new Error(`Unable to preload CSS for ${address}`))
      }
      document.head.append(link)
    }),
)

/**
 * What the build makes of every `import()`. Many browsers remember until the next reload that a script was lost, also
 * one that another script imports. So the `files` come to the device first, and a lost one can be asked for again.
 */
export async function loadModule<Module>(importModule: () => Promise<Module>, files: string[] = []) {
  const addresses = files.map(file => new URL(import.meta.env.BASE_URL + file, location.href).href)
  await Promise.all(addresses.map(bring))
  await Promise.all(addresses.filter(address => address.endsWith('.css')).map(applyStyles))
  return importModule()
}
