import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent, h, withDirectives } from 'vue'
import { vBrandedVideo } from './vBrandedVideo'

it('shows controls only while there is something to play', () => {
  const Film = defineComponent(() => () => withDirectives(h('video', { controls: true }), [[vBrandedVideo]]))
  const video = mount(Film).element as HTMLVideoElement
  const state = () => [video.className, video.controls, video.getAttribute('aria-busy')]
  const happen = (
    event: string,
    readyState: number,
    networkState: number = HTMLMediaElement.NETWORK_LOADING,
  ) => {
    Object.defineProperty(video, 'readyState', { value: readyState, configurable: true })
    Object.defineProperty(video, 'networkState', { value: networkState, configurable: true })
    video.dispatchEvent(new Event(event))
    return state()
  }

  const pending = 'kivrel-video-surface kivrel-video-pending'
  expect(state()).toEqual([pending, false, 'true'])
  expect(happen('loadeddata', 2)).toEqual(['kivrel-video-surface', true, 'false'])
  expect(happen('error', 2)).toEqual([`${pending} kivrel-video-error`, false, 'false'])
  expect(happen('loadstart', 0)).toEqual([pending, false, 'true'])
  expect(happen('suspend', 0, HTMLMediaElement.NETWORK_IDLE)).toEqual([pending, true, 'true'])
})
