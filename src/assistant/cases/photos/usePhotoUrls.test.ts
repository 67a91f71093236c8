import { effectScope, nextTick, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import type { AssistanceCasePhoto } from '../caseContracts'
import { usePhotoUrls } from './usePhotoUrls'

const photo = (id: string): AssistanceCasePhoto => ({
  id,
  mime_type: 'image/jpeg',
  size: 5,
  width: 2,
  height: 2,
  created_at: '',
})
const content: Record<string, Blob> = {
  one: new Blob(['photo'], { type: 'image/jpeg' }),
  two: new Blob(['photo'], { type: 'image/jpeg' }),
  markup: new Blob(['<svg>'], { type: 'image/svg+xml' }),
  half: new Blob(['ph'], { type: 'image/jpeg' }),
}

it('shows only what the service has announced, and leaves no address behind', async () => {
  vi.spyOn(apiService, 'getAssistanceCasePhoto').mockImplementation(async (_, id) => content[id])
  const open = new Set<string>()
  URL.createObjectURL = () => {
    const address = `blob:${open.size}-${Math.random()}`
    open.add(address)
    return address
  }
  URL.revokeObjectURL = address => void open.delete(address)

  const photos = shallowRef<AssistanceCasePhoto[]>([])
  const scope = effectScope()
  const { addresses, failed } = scope.run(() => usePhotoUrls('case', photos, shallowRef([])))!
  photos.value = ['one', 'markup', 'half', 'two'].map(photo)
  await vi.waitFor(() => expect([...addresses.keys()]).toEqual(['one', 'two']))
  expect([...failed]).toEqual(['markup', 'half'])

  const { one } = Object.fromEntries(addresses)
  photos.value = [photo('one')]
  await nextTick()
  expect([...open]).toEqual([one])
  scope.stop()
  expect(open.size).toBe(0)
})
