import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { SCENE_PHOTO_CREDITS } from './sceneCredits'
import ScenePhotoCredits from './ScenePhotoCredits.vue'

vi.mock('./sceneCredits', () => ({ SCENE_PHOTO_CREDITS: [] }))

it('names whose photographs the scenes were adapted from, and says nothing when there are none', () => {
  expect(mount(ScenePhotoCredits).find('details').exists()).toBe(false)

  const photo = {
    titleRu: 'Мост',
    titleEn: 'Bridge',
    author: 'A. Author',
    sourcePage: 'https://media.example/1',
  }
  Object.assign(SCENE_PHOTO_CREDITS, [
    { ...photo, key: 'monday-day', license: 'CC0', licenseUrl: 'https://license.example/cc0' },
    { ...photo, key: 'tuesday-day', license: 'Public domain', licenseUrl: null },
  ])
  const credits = mount(ScenePhotoCredits)
  expect(credits.findAll('li').map(item => item.text().replace(/\s+/g, ' '))).toEqual([
    expect.stringMatching(/^Мост — A. Author. Исходная фотография · CC0. Адаптировано/),
    expect.stringMatching(/^Мост — A. Author. Исходная фотография · Public domain. Адаптировано/),
  ])
  expect(credits.findAll('li a').map(link => link.text())).toEqual([
    'Исходная фотография',
    'CC0',
    'Исходная фотография',
  ])
})
