import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { pause } from '@/lib/pause'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { adminRequest } from '../frame/adminRequest'
import type { AdminSettingsPatch } from './adminSettingsContract'
import { settingsReply } from './testSettings'
import { useAdminSettings } from './useAdminSettings'

vi.mock('../frame/adminRequest')

const versionOf = (saves: number) => saves.toString(16).padStart(64, '0')

/** A screen with the settings, and the service behind it. */
async function open() {
  let rules: AdminSettingsPatch = {}
  let saves = 0
  const change = (patch: AdminSettingsPatch) => {
    if (!Object.keys(patch).length) return
    rules = { ...rules, ...patch }
    saves++
  }
  const sent: AdminSettingsPatch[] = []
  /** How many replies get lost from now on; the changes are made all the same. A slow line brings them only with the next. */
  const line = { lost: 0, isSlow: false }
  let late: AdminSettingsPatch = {}

  vi.mocked(adminRequest).mockImplementation(async (_, { body } = {}) => {
    const wanted = body as { expectedVersion: string; settings: AdminSettingsPatch } | undefined
    if (wanted) {
      sent.push(wanted.settings)
      change(late)
      late = {}
      if (line.isSlow) {
        late = wanted.settings
        throw codedError('ERR_NETWORK')
      }
      if (wanted.expectedVersion !== versionOf(saves)) throw createHttpError(409)
      change(wanted.settings)
    }
    if (line.lost-- > 0) throw codedError('ERR_NETWORK')
    const reply = settingsReply(rules, versionOf(saves))
    return wanted ? { ...reply, updatedKeys: Object.keys(wanted.settings) } : reply
  })
  const settings = effectScope().run(useAdminSettings)!
  await vi.waitFor(() => expect(settings.draft.value).not.toBeNull())
  return { settings, draft: () => settings.draft.value!, change, sent, line }
}

it('saves what differs, for the version that was read', async () => {
  const { settings, draft, sent } = await open()
  draft().reportsToBlock = 7
  draft().reportAlerts = false
  expect(await settings.save()).toBe(2)
  expect(sent).toEqual([{ reportsToBlock: 7, reportAlerts: false }])
  expect(settings.isDirty.value).toBe(false)
  draft().reportsToBlock = 8
  expect(await settings.save()).toBe(1)
})

it('keeps what was typed while somebody else was faster, until the settings come anew', async () => {
  const { settings, draft, change, sent } = await open()
  draft().reportsToBlock = 7
  change({ reportsToBlock: 9 })
  expect(await settings.save()).toBe(0)
  expect([settings.isOutdated.value, draft().reportsToBlock]).toEqual([true, 7])
  expect(await settings.save()).toBe(0)
  expect(sent).toHaveLength(1)
  await settings.load()
  expect([settings.isOutdated.value, draft().reportsToBlock]).toEqual([true, 7])
  await settings.loadFresh()
  expect([settings.isOutdated.value, draft().reportsToBlock]).toEqual([false, 9])
})

it('tells already at a refresh that what is being typed is outdated', async () => {
  const { settings, draft, change } = await open()
  const refreshed = settings.load()
  draft().reportsToBlock = 7
  await refreshed
  expect(settings.isOutdated.value).toBe(false)
  change({ minAmount: 200 })
  await settings.load()
  expect([settings.isOutdated.value, draft().reportsToBlock, draft().minAmount]).toEqual([true, 7, 100])
})

it('finds out by itself that a save without an answer has been made', async () => {
  const { settings, draft, line, sent } = await open()
  draft().reportsToBlock = 7
  line.lost = 1
  expect(await settings.save()).toBe(1)
  expect([settings.isDirty.value, sent.length]).toEqual([false, 1])
})

it('takes its own save without an answer for nobody else’s', async () => {
  const { settings, draft, line } = await open()
  draft().reportsToBlock = 7
  line.lost = 2
  await expect(settings.save()).rejects.toThrow()
  await settings.load()
  expect([settings.isOutdated.value, settings.isDirty.value]).toEqual([false, false])
})

it('takes a save of its own that has arrived late for nobody else’s', async () => {
  const { settings, draft, line } = await open()
  draft().reportsToBlock = 7
  line.isSlow = true
  await expect(settings.save()).rejects.toThrow()
  line.isSlow = false
  expect(await settings.save()).toBe(1)
  expect([settings.isOutdated.value, settings.isDirty.value]).toEqual([false, false])
})

it('shows no settings of before a save', async () => {
  const { settings, draft } = await open()
  draft().reportsToBlock = 7
  vi.mocked(adminRequest).mockImplementationOnce(() => pause(5).then(() => settingsReply({}, versionOf(0))))
  const loaded = settings.load()
  await settings.save()
  await loaded
  expect(draft().reportsToBlock).toBe(7)
})

it.each([
  ['sends only what is new', {}, [{ reportsToBlock: 7 }, { minAmount: 200 }], false],
  ['overwrites nobody', { minAmount: 300 }, [{ reportsToBlock: 7 }], true],
])('after a dead connection %s', async (_, others, expected, isOutdated) => {
  const { settings, draft, change, line, sent } = await open()
  draft().reportsToBlock = 7
  line.lost = 3
  await expect(settings.save()).rejects.toThrow()
  draft().minAmount = 200
  if (Object.keys(others).length) change(others)
  await expect(settings.save()).rejects.toThrow()
  expect(sent).toHaveLength(1)

  await settings.save()
  expect(sent).toEqual(expected)
  expect([settings.isOutdated.value, draft().minAmount]).toEqual([isOutdated, 200])
})
