import { asText, renamed, without, withOddRow, type Form, type Forms } from './forms'

const withoutSuccess = without('success')
const since = renamed({ created_at: 'createdAt' })
const pages = asText('total', 'page', 'pages')
const place = asText('lat', 'lon', 'accuracy', 'observations', 'count')
/** It has been done, and nothing more is said of the account. */
const saved: Form = () => ({ success: true, admin: true })

/** Most replies to administrators have only one form: whoever decides by them has to be sure of them. */
export const adminForms: Forms = {
  'GET /admin/users': [since, asText('rating')],
  'GET /admin/requests': [since, asText('amount', 'latitude', 'longitude')],
  'GET /admin/chats': [pages],
  'GET /admin/chats/*/messages': [pages],
  'GET /admin/logs/*': [asText('limit', 'offset', 'total')],
  'GET /support/admin/tickets': [asText('page', 'limit', 'total', 'totalPages', 'admin_unread_count')],
  'GET /articles': [withOddRow, without('total')],
  'POST /upload/article-image': [withoutSuccess],
  'POST /admin/admins': [saved],
  'PUT /admin/admins/*': [saved],
  'GET /admin/mcp/requests/*': [withoutSuccess],
  'POST /admin/mcp/requests/*/decision': [withoutSuccess],
  'GET /admin/max/messages': [withoutSuccess],
  'GET /wifi-fingerprint/map': [place],
  'GET /cell-fingerprint/map': [place],
  'GET /admin/users/online': [without('total', 'limit', 'truncated')],
  'GET /diagnostics/status': [asText('uptime')],
}
