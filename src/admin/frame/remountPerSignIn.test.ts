import { mount } from '@vue/test-utils'
import { nextTick } from 'vue'
import { expect, it } from 'vitest'
import { routeLocationKey } from 'vue-router'
import { endEveryRun, useLatest, type Run } from '@/lib/useLatest'
import { logoutAdminSession, storeAdminSession } from '../access/adminSession'
import { answer, stubService, testSignInReply } from '../access/testAdmin'
import { remountPerSignIn } from './remountPerSignIn'

const signIn = ({ admin, token }: ReturnType<typeof testSignInReply>) => {
  storeAdminSession(token, admin)
  return nextTick()
}

it('shows a screen for as long as its sign-in holds, whatever becomes of a driver’s', async () => {
  const runs: Run[] = []
  const screen = remountPerSignIn({
    setup: () => void runs.push(useLatest().start()),
    render: () => `screen ${runs.length}`,
  })
  const provide = { [routeLocationKey as symbol]: { path: '/admin/blocks' } }
  const page = mount(screen, { global: { provide } })
  expect(page.text()).toBe('')

  const first = testSignInReply()
  await signIn(first)
  endEveryRun()
  await signIn({ ...first, admin: { ...first.admin, username: 'olga.l' } })
  expect([page.text(), runs[0]!.current]).toEqual(['screen 1', true])

  await signIn(testSignInReply())
  expect([page.text(), runs.map(run => run.current)]).toEqual(['screen 2', [false, true]])

  await signIn(testSignInReply({ role: 'moderator' }))
  expect([page.text(), runs.length], 'without the right').toEqual(['', 2])

  await signIn(testSignInReply())
  stubService(answer(200, { success: true }))
  void logoutAdminSession()
  await nextTick()
  expect([page.text(), runs[2]!.current]).toEqual(['', false])
})
