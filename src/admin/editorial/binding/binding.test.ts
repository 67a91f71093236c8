/*
 * Covers the binding of a project draft to a prepared topic in three layers: the contract for
 * replies, the path under which a photo is shown, and the form that sends the request. The
 * fixtures form two states that agree in themselves, one free and one bound, and the cases spoil
 * them one point at a time. The form tests share open(), which loads the draft, chooses a topic
 * and marks it as looked at. That order matters, since choosing a topic takes the mark away again.
 */
import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { settings } from '@/settings'
import { storeAdminSession } from '../../access/adminSession'
import { answer, stubService, testSignInReply } from '../../access/testAdmin'
import { bindingStateContract } from './bindingContract'
import t from './bindingTexts'
import { editorialMediaPath } from './editorialMediaPath'
import { useTopicBinding } from './useTopicBinding'

/**
 * 64 lowercase hex digits, the only form that the contract takes for a fingerprint. It stands for
 * the revision, the file and the article alike.
 */
const hash = 'a1'.repeat(32)
const folder = '/uploads/articles/project-editorial'
/**
 * Has no mediaType on purpose of the default: the contract reads a missing one as "image", which
 * agrees with the .jpg.
 */
const topic = {
  topicKey: 'help:leads',
  revision: hash,
  title: 'Провода',
  mediaUrl: `${folder}/leads.jpg`,
  mediaSha256: hash,
  mediaAlt: 'Два провода',
}
/**
 * The ending .mp4 and the type "video" have to go together, or the contract refuses the topic.
 */
const film = { ...topic, topicKey: 'help:film', mediaUrl: `${folder}/film.mp4`, mediaType: 'video' }
/**
 * source_key is null because a draft that may be adopted must not have one. The video fields are
 * left out, and the contract fills in null and an empty list.
 */
const draft = {
  id: 7,
  source_key: null,
  title: 'Как помогают',
  content: 'Приезжают.',
  preview_text: '[project]',
  category: 'project',
  status: 'draft',
  image_url: '/uploads/articles/old.jpg',
  image_urls: ['/uploads/articles/old.jpg'],
}
/**
 * What isBoundTo asks for: a source key made of "project", the topic key and the revision, and the
 * topic's photo as the only one, both alone and in the list.
 */
const bound = {
  ...draft,
  source_key: `project:help:leads:${hash}`,
  image_url: topic.mediaUrl,
  image_urls: [topic.mediaUrl],
}
/**
 * A yes in canAdopt goes with no reason, with enabled, and with a currentMediaUrl equal to the
 * image_url of the draft. currentMediaType is missing, so the contract derives it from the
 * address.
 */
const state = {
  success: true,
  articleId: 7,
  enabled: true,
  canAdopt: true,
  reason: null,
  articleHash: hash,
  boundTopicKey: null,
  currentMediaUrl: draft.image_url,
  topics: [topic, film],
  article: draft,
}
/**
 * These fields change together because the contract ties them: a no needs its reason, and a
 * boundTopicKey needs an article that really carries that topic.
 */
const boundState = {
  ...state,
  canAdopt: false,
  reason: 'already_bound',
  boundTopicKey: 'help:leads',
  currentMediaUrl: topic.mediaUrl,
  article: bound,
}

// Each override is laid over the free state. The last case brings the whole bound state along, as
// only a bound article can contradict its topic: its source key ends in the a1 revision while the
// topic now says b2.
it.each([
  ['an article that stands elsewhere', { articleId: 8 }],
  ['a yes with a reason against it', { reason: 'disabled' }],
  ['a no without a reason', { canAdopt: false }],
  ['a yes while it is switched off', { enabled: false }],
  ['another photo than that of the draft', { currentMediaUrl: '/uploads/articles/new.jpg' }],
  ['a photo beside a film', { article: { ...draft, video_urls: ['/uploads/articles/a.mp4'] } }],
  ['a film that counts as a photo', { topics: [{ ...film, mediaType: 'image' }] }],
  ['one topic twice', { topics: [topic, topic] }],
  ['a photo from elsewhere', { topics: [{ ...topic, mediaUrl: '/uploads/articles/leads.jpg' }] }],
  ['a binding to another revision', { ...boundState, topics: [{ ...topic, revision: 'b2'.repeat(32) }] }],
])('believes no reply with %s', (_, wrong) => {
  // Both untouched states are read first. This shows that the throw below comes from the override,
  // and that a missing media type becomes "image" where there is an address.
  const { read } = bindingStateContract(7)
  expect([read(state), read(boundState)].map(({ currentMediaType }) => currentMediaType)).toEqual([
    'image',
    'image',
  ])
  expect(() => read({ ...state, ...wrong })).toThrow('ADMIN_EDITORIAL_BINDING_INVALID')
})

// An address at the site's own origin is cut down to its path. Another host, a query, a doubled
// slash, a step up with ".." or an ending that is no photo gives null.
it.each([
  ['/uploads/articles/2025/a_b-1.jpg', '/uploads/articles/2025/a_b-1.jpg'],
  [`${settings.origin}/uploads/articles/a.webp`, '/uploads/articles/a.webp'],
  ['https://elsewhere.example/uploads/articles/a.jpg', null],
  [`${settings.origin}/uploads/articles/a.jpg?w=1`, null],
  ['/uploads/articles//a.jpg', null],
  ['/uploads/articles/../a.jpg', null],
  ['/uploads/articles/a.mp4', null],
  [null, null],
])('shows %s as the photo of a draft from %s', (address, path) =>
  expect(editorialMediaPath(address, 'image')).toBe(path),
)

/** A topic is chosen and looked at; then the service gives these replies, one after another. */
async function open(...replies: ReturnType<typeof answer>[]) {
  const { admin, token } = testSignInReply()
  storeAdminSession(token, admin, { verified: true })
  // This reply serves any request for which no other has been queued, including the look at the
  // draft after a failed adoption.
  const service = stubService(answer(200, state))
  const outcome = { adopted: vi.fn(), updated: vi.fn(), refused: vi.fn() }
  // The scope gives the watchers and computed values of the composable an owner, as there is no
  // component here.
  const form = effectScope().run(() => useTopicBinding(7, outcome))!
  await form.refresh()
  // The topic comes first: a change of it sets medium back to "loading" and takes isReviewed away,
  // which would undo the next two lines.
  form.topicKey.value = topic.topicKey
  form.medium.value = 'ready'
  form.isReviewed.value = true
  // Queued only after the first load, which would otherwise use up the first of these replies.
  for (const reply of replies) service.mockImplementationOnce(reply)
  // The first call is the load made in open(), so the list begins with what the test itself has
  // caused.
  const sent = () => service.mock.calls.slice(1).map(([, options]) => options?.method)
  return { ...form, ...outcome, service, sent }
}
/**
 * A function, so that the rejected promise comes into being only when the request is made. A
 * TypeError is what fetch rejects with when no reply arrives.
 */
const lost = () => Promise.reject(new TypeError('Failed to fetch'))

it('sends what has been read, once it has been looked at', async () => {
  const { adopt, adopted, isReviewed, medium, missing, topicKey, service, sent } = await open(
    answer(200, { success: true, articleHash: hash, article: bound }),
  )
  // The draft has a photo and this topic a film, hence "otherKind".
  topicKey.value = film.topicKey
  expect([medium.value, isReviewed.value, missing.value]).toEqual(['loading', false, 'otherKind'])
  // Going back to the topic that was looked at before does not bring the mark back, so adopt()
  // sends nothing until both values are set anew.
  topicKey.value = topic.topicKey
  await adopt()
  expect(sent()).toEqual([])

  medium.value = 'ready'
  isReviewed.value = true
  await adopt()
  // The body repeats what the form has read: the revision of the topic, the hash of the article
  // and the address of its present photo.
  expect(JSON.parse(String(service.mock.lastCall?.[1]?.body))).toEqual({
    topicKey: topic.topicKey,
    expectedRevision: hash,
    expectedArticleHash: hash,
    expectedMediaUrl: draft.image_url,
  })
  expect(adopted).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ source_key: bound.source_key }))
})

// In none of the three is it known what became of the draft. The last is a 200, but its article
// still has the old photo and no source key, so adoptionContract refuses it.
it.each([
  ['a lost reply', lost],
  ['a breakdown', answer(500, { success: false })],
  ['an article without its new photo', answer(200, { success: true, articleHash: hash, article: draft })],
])('after %s looks whether the draft is bound, and binds it no second time', async (_, reply) => {
  const { adopt, adopted, updated, error, canChoose, refresh, service, sent } = await open(reply)
  await adopt()
  // One POST, then a GET to see how things stand, and no second POST.
  expect(sent()).toEqual(['POST', 'GET'])
  // The draft has been loaded twice by now, in open() and after the POST. Neither load showed it
  // as bound, so adopted has not been called.
  expect([adopted.mock.calls.length, updated.mock.calls.length]).toEqual([0, 2])
  // The state just read still says canAdopt, yet choosing stays closed while the outcome is
  // uncertain.
  expect([error.value, canChoose.value]).toEqual([t('uncertain'), false])

  // From here on the service shows the draft as bound. A plain refresh is enough to report the
  // adoption, once.
  service.mockImplementation(answer(200, boundState))
  await refresh()
  expect(adopted).toHaveBeenCalledOnce()
})

// A 409 with a known code is a clear refusal, unlike the uncertain cases above. The form drops the
// state it has read and names the limit. A refresh clears the message and opens the choice again,
// but the new state has to be reviewed anew.
it('says which limit is reached, and goes on once the draft has been looked at again', async () => {
  const error = 'PROJECT_EDITORIAL_ADOPTION_WEEKLY_LIMIT'
  const form = await open(answer(409, { success: false, error }))
  await form.adopt()
  expect([form.binding.value, form.error.value]).toEqual([null, t('weeklyLimit')])
  await form.refresh()
  expect([form.error.value, form.canChoose.value, form.isReviewed.value]).toEqual(['', true, false])
})
