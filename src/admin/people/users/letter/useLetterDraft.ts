import { computed, shallowRef, type WritableComputedRef } from 'vue'
import * as v from 'valibot'
import { keptText } from '@/lib/keptText'
import { pluralCategory } from '@/lib/texts'
import { adminProfile } from '../../../access/adminSession'
import type { AdminUser } from '../adminUser'
import { nameOf } from '../userNames'
import type { UserList } from '../useUsers'
import { Letter, LETTER_AUDIENCES, type LetterWords } from './letter'
import t from './letterTexts'

/** What is being written. It waits for whoever comes back to the same addressee, also after a press that wasn't meant. */
export function useLetterDraft(list: UserList) {
  const adminId = adminProfile.value!.id
  /** To whom it was begun, whatever page of the list is shown by now. */
  const addressee = shallowRef<AdminUser>()

  function field(name: keyof Letter): WritableComputedRef<string> {
    const kept = () => keptText(`adminLetter:${adminId}:${addressee.value?.id ?? 'all'}:${name}`)
    return computed({ get: () => kept().value, set: text => (kept().value = text) })
  }
  const subject = field('subject')
  const message = field('message')
  const chosen = field('recipients')
  const recipients = computed({
    get: () => LETTER_AUDIENCES.find(known => known === chosen.value) ?? (addressee.value ? 'single' : 'all'),
    set: audience => (chosen.value = audience),
  })

  /** Who can be written to on the page that is shown. */
  const onPage = computed(() => (list.shown.value?.rows ?? []).filter(({ email }) => email))
  const people = computed(() => ({
    count: onPage.value.length,
    name: addressee.value ? nameOf(addressee.value) : '',
  }))

  /** What would be sent now, if it can be. */
  const written = computed(() => {
    const userIds = {
      all: [],
      selected: onPage.value.map(({ id }) => id),
      single: addressee.value ? [addressee.value.id] : [],
    }
    const { success, output } = v.safeParse(Letter, {
      recipients: recipients.value,
      userIds: userIds[recipients.value],
      subject: subject.value,
      message: message.value,
    })
    return success ? output : undefined
  })

  /** What a template has taken the place of. */
  const replaced = shallowRef<LetterWords>()

  function clear() {
    subject.value = message.value = chosen.value = ''
    replaced.value = undefined
  }
  function begin(user?: AdminUser) {
    if (user?.id !== addressee.value?.id) replaced.value = undefined
    addressee.value = user
    if (!subject.value && !message.value) clear()
  }

  return {
    addressee,
    recipients,
    subject,
    message,
    replaced,
    people,
    audience: computed(() => {
      const to = recipients.value
      const { count } = people.value
      const form = to === 'selected' ? (`${to}.${pluralCategory(count)}` as const) : to
      return t(`email.audience.${form}`, people.value)
    }),
    written,
    begin,
    clear,
  }
}
