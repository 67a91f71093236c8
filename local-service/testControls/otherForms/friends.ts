/*
 * Lists the other forms of replies about friends, some of which gain an unreadable first row.
 */
import { bare, inside, without, withOddRow, type Forms } from './forms'

/**
 * `withOddRow` changes the first field that holds a list or record; `bare` then takes off what
 * surrounds `data`.
 */
export const friendsForms: Forms = {
  'GET /friends': [withOddRow, bare],
  'GET /friends/requests/pending': [withOddRow, without('success', 'count')],
  'GET /friends/search': [withOddRow, without('success')],
  'GET /friends/blocked': [withOddRow, bare],
  'GET /friends/*/stats': [bare],
  'POST /friends/request': [without('data')],
  'PUT /friends/*/group': [without('success')],
  'DELETE /friends/*': [inside],
  'POST /friends/*/block': [without('success')],
  'POST /friends/*/unblock': [without('success')],
}
