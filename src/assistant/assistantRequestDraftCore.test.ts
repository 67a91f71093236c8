import { expect, it } from 'vitest'
import { translate } from '@/lib/texts'
import {
  assistantProblemTypeLabelKey,
  confirmRequestDraft,
  normalizeRequestDraftContext,
  parseCreateDraftProposal,
  stashRequestDraft,
  takeRequestDraft,
} from './assistantRequestDraftCore'

const form = { description: '', problemType: 'fuel', availableProblemTypes: ['battery', 'fuel'] }
const many = (count: number) => ['fuel', ...Array.from({ length: count - 1 }, (_, index) => `type_${index}`)]

it.each([
  ['as it was opened', {}, true],
  ['with 50 types', { availableProblemTypes: many(50) }, true],
  ['with 51 types', { availableProblemTypes: many(51) }, false],
  ['without types', { availableProblemTypes: [] }, false],
  ['with a type twice', { availableProblemTypes: ['fuel', 'fuel'] }, false],
  ['with a type that is no name', { availableProblemTypes: ['fuel', 'Battery'] }, false],
  ['with a type that isn’t offered', { problemType: 'tire' }, false],
  ['with a very long description', { description: 'а'.repeat(4001) }, false],
])('the assistant may see a form %s: %#', (_, change, isFit) => {
  expect(normalizeRequestDraftContext({ ...form, ...change }) !== null).toBe(isFit)
})

it.each([
  ['', {}, true],
  [' that was not confirmed', { confirmed: 'true' }, false],
  [' that is too short', { description: '  Нет топл ' }, false],
  [' for a form that has changed', { current: { ...form, description: 'Стою' } }, false],
  [' for other types', { current: { ...form, availableProblemTypes: ['fuel', 'battery'] } }, false],
])('a description%s may be taken over or not', (_, change, isFit) => {
  const review = { source: form, current: { ...form }, description: 'Нет топлива', confirmed: true }
  expect(confirmRequestDraft({ ...review, ...change })).toBe(isFit)
})

const proposal = (input: object, head = {}) => ({
  id: 'help_request.create_draft',
  risk: 'R3',
  ownership: 'client-owned',
  input: { description: ' Закончился бензин ', problemType: 'fuel', ...input },
  ...head,
})

it('makes a draft of what the assistant proposes', () => {
  expect(parseCreateDraftProposal(proposal({ offeredPrice: '700' }))).toEqual({
    problemType: 'fuel',
    description: 'Закончился бензин',
    offeredPrice: 700,
  })
  expect(parseCreateDraftProposal(proposal({ problemType: 'Fuel' }))?.problemType).toBeNull()
  expect(parseCreateDraftProposal(proposal({ description: 'Нет топл.' }))).toBeNull()
  expect(parseCreateDraftProposal(proposal({}, { risk: 'R2' }))).toBeNull()
})

it.each([
  [2.5, 3],
  [0, 0],
  [1_000_000.4, 1_000_000],
  [1_000_001, null],
  [-1, null],
  [' ', null],
  [null, null],
  [undefined, null],
])('a proposed price of %j becomes %j', (offeredPrice, price) => {
  expect(parseCreateDraftProposal(proposal({ offeredPrice }))?.offeredPrice).toBe(price)
})

it('hands a draft over once, within two minutes', () => {
  const draft = { ownerUserId: 'a', problemType: null, description: 'Закончился бензин', offeredPrice: null }
  stashRequestDraft(draft, 0)
  expect(takeRequestDraft(120_000)).toEqual(draft)
  expect(takeRequestDraft(120_000)).toBeNull()
  stashRequestDraft(draft, 0)
  expect(takeRequestDraft(120_001)).toBeNull()
})

it('has words for the types that it knows', () => {
  const label = (type: string) => translate(assistantProblemTypeLabelKey(type) ?? type)
  expect(['sober_driver', 'hovercraft', 'toString'].map(label)).toEqual([
    'трезвый водитель',
    'hovercraft',
    'toString',
  ])
})
