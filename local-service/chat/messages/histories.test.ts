/*
 * Pages through five messages in a direct and a global chat, by cursor, by bare time and by
 * offset, then tries search and the surroundings of a message. The two kinds answer in different
 * shapes, which the page helper evens out.
 */
import { expect, it } from 'vitest'
import { conversationForTest } from '../testing'

type Page = { content: string }[]
const texts = (messages: Page) => messages.map(({ content }) => content).join(' ')

it.each(['direct', 'global'] as const)('the history of a %s chat comes in pages', async kind => {
  const { anna, chat, messages, say, state } = await conversationForTest(kind)
  const sent = []
  for (const text of ['1', '2', '3', '4', '5']) sent.push(await say(anna, text))
  const page = async (query: string) => {
    const { status, body } = await anna.call('GET', `${chat}/messages?limit=2&${query}`)
    const { hasMore, nextCursor } = kind === 'direct' ? body : (body.data ?? {})
    const list = status === 200 && texts(kind === 'direct' ? body.data : body.data.messages)
    return { status, list, hasMore, nextCursor }
  }

  const newest = await page('')
  expect(newest).toMatchObject({ list: '4 5', hasMore: true })
  // Deletes '4', the very message the cursor names. Paging goes on regardless, since a cursor is
  // compared as a place in time and not looked up.
  await anna.call('DELETE', `${messages}/${sent[3].id}`)
  const older = await page(`before=${newest.nextCursor}`)
  expect(older).toMatchObject({ list: '2 3', hasMore: true })
  expect(await page(`before=${older.nextCursor}`)).toMatchObject({
    list: '1',
    hasMore: false,
    nextCursor: null,
  })
  // A time without an id sorts before the message of that moment, so '3' itself is left out.
  expect(await page(`before=${sent[2].created_at}`)).toMatchObject({ list: '1 2' })
  expect(await page('before=yesterday')).toMatchObject({ status: 400 })

  state.config.cursorPaging = false
  // With '4' gone the history is 1 2 3 5. Skipping the two newest leaves 1 2, and without cursor
  // paging the answer has no hasMore.
  if (kind === 'global') expect(await page('offset=2')).toMatchObject({ list: '1 2', hasMore: undefined })
})

it('finds messages by their words and the names of documents, and shows what stands around', async () => {
  const { anna, chat, say } = await conversationForTest()
  await say(anna, 'Ключ у МЕНЯ')
  const document = await say(anna, { document_url: '/media/1', document_name: 'Меняем колесо.pdf' })
  for (const text of ['а', 'б', 'в']) await say(anna, text)

  const search = (q: string) => anna.call('GET', `${chat}/search?q=${encodeURIComponent(q)}`)
  // The first hit matches by its document name, the second by its content despite the capitals;
  // the newest comes first.
  expect((await search('меня')).body.data).toMatchObject([{ id: document.id }, { content: 'Ключ у МЕНЯ' }])
  expect((await search('м')).status).toBe(400)
  const context = await anna.call('GET', `${chat}/messages/${document.id}/context?limit=2`)
  // A limit of 2 means one neighbour on either side. The document has no content, hence the two
  // spaces in a row.
  expect(texts(context.body.data.messages)).toBe('Ключ у МЕНЯ  а')
})
