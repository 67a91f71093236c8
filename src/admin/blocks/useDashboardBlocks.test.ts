import { parse } from 'valibot'
import { effectScope } from 'vue'
import { expect, it } from 'vitest'
import { storeAdminSession } from '../access/adminSession'
import { answer, stubService, testSignInReply } from '../access/testAdmin'
import t from './blockTexts'
import { DashboardBlock } from './dashboardBlocks'
import { useDashboardBlocks } from './useDashboardBlocks'

const [tyres, fuel] = [1, 2].map(id =>
  parse(DashboardBlock, { id, type: 'ad', title: `Блок ${id}`, sort_order: 0, is_active: true }),
) as [DashboardBlock, DashboardBlock]

function signIn(id = 42) {
  const { admin, token } = testSignInReply({ id })
  storeAdminSession(token, admin, { verified: true })
}
function open(...blocks: DashboardBlock[]) {
  signIn()
  const service = stubService(answer(200, { success: true, blocks, block: blocks[0] }))
  const screen = effectScope()
  return { service, leave: () => screen.stop(), ...screen.run(useDashboardBlocks)! }
}

it('keeps what is written of a block until it is closed, or can’t be saved any more', async () => {
  const changed = { ...tyres, title: 'Колёса' }
  const { draft, edit, close, save } = open(changed, fuel)
  const titleOf = (block?: DashboardBlock) => {
    edit(block)
    return draft.value!.form.title
  }
  edit(tyres)
  draft.value!.form.title = 'Шиномонтаж'
  expect([titleOf(fuel), titleOf(), titleOf(tyres)]).toEqual(['Блок 2', '', 'Шиномонтаж'])

  await save()
  expect([draft.value!.mistake, draft.value!.form.title]).toEqual([t('editor.stale'), 'Шиномонтаж'])
  expect(titleOf(changed)).toBe('Колёса')
  draft.value!.form.title = 'Шины'
  close()
  expect([draft.value, titleOf(changed)]).toEqual([null, 'Колёса'])
  expect([titleOf(), titleOf(tyres)], 'nothing written').toEqual(['', 'Блок 1'])
})

it('leaves what is written to its author when they have to sign in again, and to nobody else', () => {
  const { edit, draft, leave } = open(tyres)
  edit(tyres)
  draft.value!.form.title = 'Шиномонтаж'
  signIn(7)
  leave()
  const titleNow = ({ edit, draft } = effectScope().run(useDashboardBlocks)!) => {
    edit(tyres)
    return draft.value!.form.title
  }
  expect(titleNow()).toBe('Блок 1')

  const again = open(tyres)
  expect([again.draft.value, titleNow(again)]).toEqual([null, 'Шиномонтаж'])
  again.leave()
  expect(titleNow(open(tyres)), 'left by hand').toBe('Блок 1')
})

it('takes what a save without an answer has changed for nobody else’s work', async () => {
  const { service, draft, edit, save } = open({ ...tyres, title: 'Шиномонтаж' }, fuel)
  edit(tyres)
  draft.value!.form.title = 'Шиномонтаж '
  await save()
  expect(draft.value).toBeNull()
  expect(service.mock.calls.map(([, options]) => options?.method)).toContain('PUT')
})
