import 'fake-indexeddb/auto'
import { beforeEach, describe, expect, it } from 'vitest'
import { claimAssistantDelivery, listAssistantDeliveries } from '@/server/device/assistantDeliveries'
import { clearAll } from '@/server/device/deviceDatabase'
import { DAY, delivery, isoTimeAfter } from '@/server/device/testDelivery'
import * as presentations from './presentations'

const list = () => listAssistantDeliveries('anna')

describe('an answer is shown once', () => {
  /** Whether that tab may show the answer. */
  const claim = async (tab: string, from: number) => {
    const lease = {
      presentationClaimId: tab,
      presentationClaimedAt: isoTimeAfter(from),
      presentationClaimExpiresAt: isoTimeAfter(from + 60_000),
    }
    return (await presentations.claimAssistantDeliveryPresentation(delivery(), lease)) !== null
  }
  const holder = (presentationClaimId: string) => ({ ...delivery(), presentationClaimId })

  beforeEach(async () => {
    await clearAll()
    await claimAssistantDelivery(delivery())
  })

  it('by whoever holds the lease', async () => {
    const shown = { presentedAt: isoTimeAfter(61_000), updatedAt: isoTimeAfter(61_000) }
    const finalize = (tab: string) => presentations.finalizeAssistantDeliveryPresentation(holder(tab), shown)
    expect(await claim('tab 1', 0)).toBe(true)
    expect(await claim('tab 2', 59_999)).toBe(false)
    expect(await claim('tab 2', 60_000)).toBe(true)
    expect(await finalize('tab 1')).toBeNull()
    expect(await finalize('tab 2')).toEqual(delivery({ result: null, ...shown }))
    expect(await claim('tab 3', 200_000)).toBe(false)
  })

  it('by the next one when its holder gives it back', async () => {
    const release = (tab: string) =>
      presentations.releaseAssistantDeliveryPresentationClaim({ ...holder(tab), updatedAt: isoTimeAfter(2) })
    await claim('tab 1', 0)
    expect(await release('tab 2')).toBe(false)
    expect(await claim('tab 2', 1)).toBe(false)
    expect(await release('tab 1')).toBe(true)
    expect(await claim('tab 2', 3)).toBe(true)
  })

  it.each([
    ['two minutes more', 'tab', 0, 30_000, 150_000, true],
    ['more than that', 'tab', 0, 30_000, 150_001, false],
    ['another tab', 'other', 0, 30_000, 90_000, false],
    ['an ended lease', 'tab', 0, 60_000, 90_000, false],
    ['an answer whose time is over', 'tab', DAY - 1, DAY, DAY + 1, false],
  ])('and its lease renewed for %s', async (_, tab, claimed, renewed, until, allowed) => {
    await claim('tab', claimed)
    const before = await list()
    const renewal = { renewedAt: isoTimeAfter(renewed), presentationClaimExpiresAt: isoTimeAfter(until) }
    const record = await presentations.renewAssistantDeliveryPresentationClaim(holder(tab), renewal)
    expect(record?.presentationClaimExpiresAt).toBe(allowed ? isoTimeAfter(until) : undefined)
    expect(await list()).toEqual(allowed ? [record] : before)
  })

  it('but not after its time, nor at a time that nobody can read', async () => {
    const lease = {
      presentationClaimId: 'tab',
      presentationClaimedAt: 'soon',
      presentationClaimExpiresAt: isoTimeAfter(1),
    }
    expect(await presentations.claimAssistantDeliveryPresentation(delivery(), lease)).toBeNull()
    expect(await list()).toEqual([delivery()])
    expect(await claim('tab', DAY)).toBe(false)
    expect(await list()).toMatchObject([{ result: null, payloadExpiredAt: isoTimeAfter(DAY) }])
  })
})
