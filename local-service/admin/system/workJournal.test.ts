import { expect, it } from 'vitest'
import { parseWorkJournalPage } from '../../../src/admin/system/workJournal/journalPage'
import { serviceForTest } from '../../testing'

it('gives the journal by pages, status and kind, and always counts what is open', async () => {
  const { administrate } = await serviceForTest()
  const [kirill, nina] = [await administrate('kirill'), await administrate('nina')]
  const ask = (query: string) => kirill('GET', `/admin/work-journal?limit=25&${query}`)
  const open = { total: 4, awaitingOwner: 2 }

  const second = parseWorkJournalPage(
    (await ask('status=open,awaiting_owner,approved,rejected,done,dismissed&offset=25')).body,
    2,
  )
  expect(second).toMatchObject({ pages: 2, total: 30, open })
  expect(second.rows).toHaveLength(5)
  const analyses = parseWorkJournalPage(
    (await ask('status=open,awaiting_owner&offset=0&kind=analysis')).body,
    1,
  )
  expect(analyses).toMatchObject({ total: 2, open })

  expect((await ask('status=closed')).status).toBe(400)
  expect((await nina('GET', '/admin/work-journal?status=open')).status).toBe(403)
})
