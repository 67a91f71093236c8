import { mount } from '@vue/test-utils'
import { nextTick } from 'vue'
import { expect, it } from 'vitest'
import { endEveryRun, useLatest, type Run } from '@/lib/useLatest'
import { logoutAdminSession, storeAdminSession } from '../access/adminSession'
import { answer, stubService, testAdmin } from '../access/testAdmin'
import { withAdminSignIn } from './withAdminSignIn'

const signIn = ({ admin, token }: ReturnType<typeof testAdmin>) => {
  storeAdminSession(token, admin)
  return nextTick()
}

it('shows a screen for as long as its sign-in holds, whatever becomes of a driver’s', async () => {
  const runs: Run[] = []
  const screen = withAdminSignIn({
    setup: () => void runs.push(useLatest().start()),
    render: () => `screen ${runs.length}`,
  })
  const page = mount(screen)
  expect(page.text()).toBe('')

  const first = testAdmin()
  await signIn(first)
  endEveryRun()
  await signIn({ ...first, admin: { ...first.admin, role: 'admin' } })
  expect([page.text(), runs[0]!.current]).toEqual(['screen 1', true])

  await signIn(testAdmin())
  expect([page.text(), runs.map(run => run.current)]).toEqual(['screen 2', [false, true]])

  stubService(answer(200, { success: true }))
  void logoutAdminSession()
  await nextTick()
  expect([page.text(), runs[1]!.current]).toEqual(['', false])
})
