import { expect, it } from 'vitest'
import { readFavorites } from './useFavorites'

const id = '00000000-0000-4000-8000-000000000001'
const igor = { id, full_name: 'Игорь' }
const row = { id: 'r1', note: 'С тросом', helper: igor }
const read = { id, note: 'С тросом', helper: igor }

it.each([
  ['under a name of its own', { success: true, favorites: [row] }, [read]],
  ['in its data', { data: [row] }, [read]],
  ['itself', [row], [read]],
  ['of nothing but helpers', { data: [igor] }, [{ id, helper: igor }]],
  ['with an odd row', [{ id: 'odd' }, row], [read]],
  ['that is missing', { success: true }, []],
])('reads a list %s', (_, reply, list) => expect(readFavorites(reply)).toEqual(list))
