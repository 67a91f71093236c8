import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { logger } from '@/server/logger'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { adminRequest } from '../frame/adminRequest'
import t from './cadenceTexts'
import type { EditorialCadence } from './editorialContracts'
import { useEditorialCadence } from './useEditorialCadence'

vi.mock('../frame/adminRequest')

let cadence: EditorialCadence
/** How many replies get lost from now on; what they answer to is done all the same. */
let lost: number
const set = (mode: EditorialCadence['mode']) => (cadence = { mode, revision: crypto.randomUUID() })

beforeEach(() => {
  vi.spyOn(logger, 'warn').mockReturnValue()
  set('conservative')
  lost = 0
  vi.mocked(adminRequest).mockImplementation(async (_, { body } = {}) => {
    const wanted = body as EditorialCadence | undefined
    if (wanted && wanted.revision !== cadence.revision) {
      throw createHttpError(409, { error: 'PROJECT_EDITORIAL_CADENCE_CONFLICT' })
    }
    if (wanted) set(wanted.mode)
    if (lost-- > 0) throw codedError('ERR_NETWORK')
    return { success: true, ...cadence }
  })
})

async function open() {
  const widget = effectScope().run(useEditorialCadence)!
  await vi.waitFor(() => expect(widget.step.value).toBeNull())
  const save = async () => {
    await widget.send(widget.steps.save)
    return [widget.isSaved.value, widget.isDirty.value, widget.error.value]
  }
  return { widget, save }
}

it.each([
  ['at once', 0],
  ['when the reply was lost', 1],
])('tells %s that a choice is saved', async (_, replies) => {
  const { widget, save } = await open()
  widget.chosen.value = 'regular'
  lost = replies
  expect(await save()).toEqual([true, false, ''])
})

it('doesn’t take its own save for somebody else’s once the connection is back', async () => {
  const { widget, save } = await open()
  widget.chosen.value = 'regular'
  lost = 2
  expect(await save()).toEqual([false, true, t('failed')])
  expect(await save()).toEqual([true, false, ''])
})

it('keeps the choice when somebody else was faster, until it is taken back', async () => {
  const { widget, save } = await open()
  widget.chosen.value = 'regular'
  set('conservative')
  expect(await save()).toEqual([false, true, t('conflict')])
  await widget.send(widget.steps.load)
  widget.chosen.value = 'regular'
  expect(await save()).toEqual([true, false, ''])
})
