import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import FilmScreen from './FilmScreen.vue'

it('lets a film that comes only after it was closed rest', async () => {
  const film = { currentSrc: '/most.webm', currentTime: 2, muted: false, volume: 1 }
  const errorHandler = vi.fn()
  const screen = mount(FilmScreen, {
    props: { film, poster: null },
    global: { config: { errorHandler }, directives: { brandedVideo: {} } },
  })
  const video = await vi.waitFor(() => document.querySelector('video')!)
  await screen.setProps({ film: undefined })
  video.dispatchEvent(new Event('loadedmetadata'))
  expect(errorHandler).not.toHaveBeenCalled()
  screen.unmount()
})
