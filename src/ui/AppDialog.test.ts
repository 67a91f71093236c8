import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import ActionDialog from './ActionDialog.vue'

it('stays as it was while it leaves, though what it was about has gone', async () => {
  const person = ref<string>()
  const error = ref('Нет связи')
  const page = mount(
    {
      components: { ActionDialog },
      setup: () => ({ person, error }),
      template: `
        <ActionDialog :open="Boolean(person)" :title="'Удалить: ' + person" :text="person" action="Да" :error>
          <p>{{ person }}</p>
        </ActionDialog>`,
    },
    { attachTo: document.body, global: { stubs: { transition: false } } },
  )
  const said = () => document.querySelector('.overlay')?.textContent
  const open = async (name: string) => {
    person.value = name
    await vi.waitFor(() => expect(said()).toContain(name))
  }

  await open('Анна')
  const before = said()
  person.value = undefined
  error.value = ''
  await nextTick()
  expect(said()).toBe(before)

  await open('Игорь')
  expect(document.querySelectorAll('.overlay')).toHaveLength(1)
  expect(said()).not.toMatch(/Анна|Нет связи/)
  page.unmount()
})

it('keeps what has been typed when somebody presses beside it', async () => {
  const close = vi.fn()
  const page = mount(ActionDialog, {
    props: { open: true, title: 'Отзыв', action: 'Отправить', onClose: close },
    slots: { default: '<textarea></textarea>' },
    attachTo: document.body,
    global: { stubs: { transition: false } },
  })
  const field = await vi.waitUntil(() => document.querySelector('textarea'))
  const pressBeside = () => document.querySelector<HTMLElement>('.overlay > .scrim')!.click()
  field.dispatchEvent(new InputEvent('input', { bubbles: true }))
  field.focus()
  pressBeside()
  expect(close).not.toHaveBeenCalled()
  expect(document.activeElement, 'the keyboard goes').not.toBe(field)

  await page.setProps({ open: false })
  await page.setProps({ open: true })
  // As a switch or a choice tells of its change.
  field.dispatchEvent(new Event('input', { bubbles: true }))
  pressBeside()
  expect(close).toHaveBeenCalledOnce()
  page.unmount()
})
