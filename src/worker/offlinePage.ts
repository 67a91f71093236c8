import tokens from '@/ui/tokens.css?inline'
import page from './offline.html?raw'

/** It is complete in itself. Browsers add the root element, and releases refuse a worker that looks like a page. */
const OFFLINE_PAGE = page.replace('/* tokens */', () => tokens)

export const offlineResponse = () =>
  new Response(OFFLINE_PAGE, {
    status: 503,
    headers: { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' },
  })
