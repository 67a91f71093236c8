import { effectScope } from 'vue'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { adminRequest } from '../../../frame/adminRequest'
import { fingerprintKey, type RadioAnchor } from '../radioAnchors'
import { useOutliers } from './useOutliers'

vi.mock('../../../frame/adminRequest')
beforeEach(() => void vi.useFakeTimers())

const wifi = (bssid: string, lat: number) =>
  ({
    id: bssid,
    type: 'wifi',
    bssid,
    ssid: '',
    lat,
    lon: 0,
    observations: 1,
    accuracy: 1,
    isVerified: false,
  }) as const
const codes = { mcc: '1', mnc: '1', lac: '1', cid: '1', networkType: 'lte', operatorName: null }
const cell = { ...wifi('x', 9), ...codes, type: 'cell', cellKey: null, avgSignalStrength: null }

/** A service with the networks A, B and C and a cell without a key. `atB` is what happens to the rollback of B. */
async function openAll(atB: (remove: () => void) => void = remove => remove()) {
  const there = new Map([wifi('C', 3), wifi('A', 1), wifi('B', 2)].map(anchor => [anchor.bssid, anchor]))
  vi.mocked(adminRequest).mockImplementation(async (path, { body } = {}) => {
    const { fingerprintKey: key } = (body ?? {}) as { fingerprintKey?: string }
    if (key === 'B') atB(() => there.delete(key))
    else if (key) there.delete(key)
    const points = path.startsWith('/wifi') ? [...there.values()] : [cell]
    return { success: true, count: points.length, points }
  })
  const gone: string[] = []
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const outliers = scope.run(() => useOutliers(anchor => gone.push(fingerprintKey(anchor))))!
  await outliers.load()
  const pressTwice = async () => {
    await outliers.pressAll()
    vi.advanceTimersByTime(1000)
    await outliers.pressAll()
    vi.advanceTimersByTime(1000)
  }
  const listed = () => outliers.content.value!.map((anchor: RadioAnchor) => fingerprintKey(anchor))
  return { ...outliers, gone, listed, pressTwice }
}

const noReply = () => codedError('ERR_NETWORK')
const refusal = (status: number) => createHttpError(status, { success: false })

it.each([
  ['nothing', undefined, 'Откатано записей: 3.', ['']],
  [
    'a refusal',
    () => {
      throw refusal(200)
    },
    /^Остановлено. Откатано записей: 1\./,
    ['B', 'C', ''],
  ],
  [
    'a lost reply',
    (remove: () => void) => {
      remove()
      throw noReply()
    },
    /^Остановлено. Откатано записей: 2\./,
    ['C', ''],
  ],
  [
    'a lost request',
    () => {
      throw noReply()
    },
    /^Остановлено. Откатано записей: 1\./,
    ['B', 'C', ''],
  ],
  [
    'somebody who was faster',
    (remove: () => void) => {
      remove()
      throw refusal(404)
    },
    'Откатано записей: 2.',
    [''],
  ],
])('tells how many are rolled back after %s', async (_, atB, text, left) => {
  const { pressTwice, outcomeText, listed, gone } = await openAll(atB)
  expect(listed()).toEqual(['A', 'B', 'C', ''])
  await pressTwice()
  expect(outcomeText.value).toMatch(text)
  expect(listed()).toEqual(left)
  expect([...gone, ...left].sort()).toEqual(['', 'A', 'B', 'C'])
})

it('wants a confirmation of the list that is in sight', async () => {
  const { pressAll, load, isArmed, listed } = await openAll()
  await pressAll()
  expect(isArmed.value).toBe(true)
  await load()
  expect(isArmed.value).toBe(false)
  expect(listed()).toHaveLength(4)
})
