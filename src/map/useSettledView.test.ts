import { layerGroup } from 'leaflet'
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { useSettledView } from './useSettledView'

let place = 'here'
const map = Object.assign(layerGroup(), { getBounds: () => place })
const isCovered = ref(false)
vi.mock('./mapStage', () => ({ useMapStage: () => ({ map, isCovered }) }))

it('tells where the map has come to, and while another covers it, only afterwards', async () => {
  const view = effectScope().run(useSettledView)!
  async function comeTo(next: string) {
    place = next
    map.fire('moveend')
    await nextTick()
    return view.value
  }
  expect(await comeTo('there')).toBe('there')
  isCovered.value = true
  expect(await comeTo('far away')).toBe('there')
  isCovered.value = false
  await nextTick()
  expect(view.value).toBe('far away')
})
