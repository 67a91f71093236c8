/*
 * Reads and binds draft 7 through its project-editorial route. The first test shows that an
 * adoption passes only with the values of a current read, the second which reason a draft gets
 * when it can't be bound.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

const path = '/articles/7/project-editorial'

it('binds a draft to a topic as both were read, and only once', async () => {
  const { administrate, origin, state } = await serviceForTest()
  const ask = await administrate()
  const read = (await ask('GET', path)).body
  expect(read).toMatchObject({ canAdopt: true, reason: null, currentMediaType: 'image', boundTopicKey: null })
  expect(read.topics).toHaveLength(3)
  for (const { mediaUrl, mediaType } of read.topics) {
    const medium = await fetch(origin + mediaUrl)
    expect(medium.headers.get('content-type')).toContain(`${mediaType}/`)
  }

  const [topic, , film] = read.topics
  const adoption = {
    topicKey: topic.topicKey,
    expectedRevision: topic.revision,
    expectedArticleHash: read.articleHash,
    expectedMediaUrl: read.currentMediaUrl,
  }
  const changed = [409, 'PROJECT_EDITORIAL_ADOPTION_CHANGED']
  const bind = async (body: object) => {
    const reply = await ask('POST', path, { ...adoption, ...body })
    return [reply.status, reply.body.error ?? reply.body.article.source_key]
  }
  // The film's key and revision are right, but the draft holds a photo, and a topic can only
  // replace a medium of its own type.
  expect(await bind({ topicKey: film.topicKey, expectedRevision: film.revision })).toEqual(changed)
  // New text changes the article's hash, so the one read before no longer fits. Reading again
  // gives a hash that does.
  state.articles.get('7')!.content += ' И ещё.'
  expect(await bind({})).toEqual(changed)
  const { articleHash } = (await ask('GET', path)).body
  expect(await bind({ expectedArticleHash: articleHash })).toEqual([
    200,
    `project:${topic.topicKey}:${topic.revision}`,
  ])
  expect((await ask('GET', path)).body).toMatchObject({
    reason: 'already_bound',
    boundTopicKey: topic.topicKey,
    currentMediaUrl: topic.mediaUrl,
  })
})

// Each case spoils one condition of a draft that could otherwise be bound, so the reason belongs
// to that change alone.
it.each([
  [{ status: 'published' }, 'not_project_draft'],
  [{ image_url: null, image_urls: [] }, 'media_unsupported'],
  [
    { publication_delivery: { vk: { state: 'sent', requires_review: false, last_error: null } } },
    'delivery_active',
  ],
] as const)('says why %j can’t be bound', async (fields, reason) => {
  const { administrate, state } = await serviceForTest()
  Object.assign(state.articles.get('7')!, fields)
  const ask = await administrate()
  expect((await ask('GET', path)).body).toMatchObject({ canAdopt: false, reason })
})
