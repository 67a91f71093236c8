import { computed, ref, shallowRef, watch } from 'vue'
import { useAdminChanges } from '../../frame/useAdminChanges'
import { useUserActions } from './actions/useUserActions'
import type { AdminUser } from './adminUser'
import { useLetter } from './letter/useLetter'
import { useUserEditor } from './useUserEditor'
import type { UsersState } from './useUsers'

/** All that can be done about people: one change at a time on the whole screen. */
export function useUserManagement({ list, chosen, close }: UsersState) {
  const change = useAdminChanges(list)
  const actions = useUserActions(list, change)
  const letter = useLetter(list, change)
  const editor = useUserEditor(list, change)

  /** Whose menu is open, and the button that it belongs to. */
  const menu = shallowRef<{ user: AdminUser; opener: HTMLElement }>()
  const isMenuOpen = ref(false)
  function openMenu(user: AdminUser, { currentTarget }: MouseEvent) {
    menu.value = { user, opener: currentTarget as HTMLElement }
    isMenuOpen.value = true
  }

  /** What was opened last covers the rest: what is being written waits below it until it is sent or closed. */
  const last = ref<'detail' | 'editor' | 'letter'>('detail')
  watch(
    () => chosen.value?.id,
    id => id && (last.value = 'detail'),
  )
  /** The detail of somebody else gives way for good: a press on their row opens it again. */
  function cover(part: 'editor' | 'letter', user?: AdminUser) {
    if (chosen.value && chosen.value.id !== user?.id) close()
    last.value = part
  }
  function edit(user: AdminUser) {
    editor.edit(user)
    cover('editor', user)
  }
  function write(user?: AdminUser) {
    letter.write(user)
    cover('letter', user)
  }
  const inSight = computed(() => {
    const open = { detail: chosen.value, editor: editor.draft.value, letter: letter.isOpen.value }
    return ([last.value, 'detail', 'editor', 'letter'] as const).find(part => open[part])
  })

  return { change, actions, editor, edit, letter, write, menu, isMenuOpen, openMenu, inSight }
}
export type UserManagementState = ReturnType<typeof useUserManagement>
