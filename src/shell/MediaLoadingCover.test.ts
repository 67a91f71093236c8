import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import MediaLoadingCover from './MediaLoadingCover.vue'

it('shows the picture of the person, else their initials, else the brand mark', async () => {
  const cover = mount(MediaLoadingCover, { props: { avatar: '/anna.jpg', initials: 'АС' } })
  expect(cover.get('img').attributes('alt')).toBe('Аватар участника')
  await cover.get('img').trigger('error')
  expect(cover.find('img').exists()).toBe(false)
  expect(cover.text()).toContain('АС')

  await cover.setProps({ avatar: '/anna-2.jpg', participantName: 'Анна' })
  expect(cover.get('img').attributes()).toMatchObject({ src: '/anna-2.jpg', alt: 'Аватар: Анна' })
  await cover.setProps({ avatar: undefined, initials: undefined })
  expect(cover.find('.kivrel-mark').exists()).toBe(true)
})

it('tells readers the whole reason, also where only the first line fits', async () => {
  const props = { label: 'Ваша камера выключена', detail: 'Включите её кнопкой', compact: true }
  const cover = mount(MediaLoadingCover, { props })
  expect(cover.get('[role=status]').attributes('aria-label')).toBe(
    'Ваша камера выключена. Включите её кнопкой',
  )
  expect(cover.text()).toBe('Ваша камера выключена')
})
