import type { BrowserContext } from '@playwright/test'

/**
 * Has the next page that opens in a browser find these values in its local storage, once. Playwright's own way opens a
 * page just for that, and costs every journey as much as loading the application.
 */
export async function storeFirst(context: BrowserContext, origin: string, values: Record<string, string>) {
  const name = `store-${crypto.randomUUID()}`
  await context.addCookies([{ name, value: '1', url: origin }])
  await context.addInitScript(
    ({ name, values, origin }) => {
      if (location.origin !== origin || !document.cookie.includes(name)) return
      document.cookie = `${name}=; max-age=0; path=/`
      for (const [key, value] of Object.entries(values)) localStorage.setItem(key, value)
    },
    { name, values, origin },
  )
}
