import { computed, ref, shallowRef, watch, type WritableComputedRef } from 'vue'
import * as v from 'valibot'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'
import { isSame } from '@/lib/isSame'
import { keptText } from '@/lib/keptText'
import { useToast } from '@/shell/toasts/useToast'
import { formatFigure } from '@/ui/formatFigure'
import { adminProfile } from '../../../access/adminSession'
import { adminRequest } from '../../../frame/adminRequest'
import { createAttempts, type Attempt } from '../../../frame/createAttempts'
import type { AdminChanges } from '../../../frame/useAdminChange'
import type { AdminUser } from '../../adminUser'
import actions from '../actions/actionsTexts'
import { nameOf } from '../userNames'
import type { UserList } from '../useUsers'
import { AUDIENCES, Letter } from './letter'
import t from './letterTexts'

/** Thousands of letters take their time. */
const SECONDS = 600

const Sent = defineContract(
  'ADMIN_LETTER_UNCONFIRMED',
  object({
    results: v.pipe(
      object({ success: wholeNumber, failed: wholeNumber, errors: v.array(v.unknown()) }),
      v.check(({ failed, errors }) => errors.length === failed),
    ),
  }),
)

/** Nobody gets the same twice. */
const attempts = createAttempts('adminLetters', Letter)

/** A letter to one person, to the page of the list that is shown, or to everybody. */
export function useLetter(list: UserList, change: AdminChanges) {
  const toast = useToast()
  const adminId = adminProfile.value!.id
  const isOpen = ref(false)
  /** To whom it was begun, whatever page of the list is shown by now. */
  const addressee = shallowRef<AdminUser>()
  const mistake = ref('')

  /** What is written waits for whoever comes back to the same addressee, also after a press that wasn't meant. */
  const kept = (field: keyof Letter) =>
    keptText(`adminLetter:${adminId}:${addressee.value?.id ?? 'all'}:${field}`)
  const field = (name: keyof Letter): WritableComputedRef<string> =>
    computed({ get: () => kept(name).value, set: text => (kept(name).value = text) })
  const subject = field('subject')
  const message = field('message')
  const chosen = field('recipients')
  const recipients = computed({
    get: () => AUDIENCES.find(known => known === chosen.value) ?? (addressee.value ? 'single' : 'all'),
    set: audience => (chosen.value = audience),
  })

  /** Who can be written to on the page that is shown. */
  const onPage = computed(() => (list.shown.value?.rows ?? []).filter(({ email }) => email))
  const idsOnPage = computed(() => onPage.value.map(({ id }) => id))
  const meant = computed(() => {
    const userIds = {
      all: [],
      selected: idsOnPage.value,
      single: addressee.value ? [addressee.value.id] : [],
    }
    return { recipients: recipients.value, userIds: userIds[recipients.value] }
  })

  attempts.read()
  /** Those that may have gone out. */
  const unconfirmed = computed(() =>
    attempts.all.value.filter(attempt => attempt.adminId === adminId && attempt.isOpen),
  )
  /** What would be sent now, if it can be. */
  const written = computed(() => {
    const letter = { ...meant.value, subject: subject.value, message: message.value }
    const { success, output } = v.safeParse(Letter, letter)
    if (!success) return undefined
    return unconfirmed.value.find(({ matter }) => isSameLetter(matter, output))?.matter ?? output
  })
  watch([subject, message, recipients], () => (mistake.value = ''), { flush: 'sync' })

  function audienceOf({ recipients, userIds }: Pick<Letter, 'recipients' | 'userIds'>): string {
    if (recipients === 'all') return t('email.audience.all')
    const known = [addressee.value, ...onPage.value].find(user => user?.id === userIds[0])
    if (recipients === 'single' && known) return t('email.audience.single', { name: nameOf(known) })
    const isOfPage = isSame(userIds, idsOnPage.value)
    return t(isOfPage ? 'email.audience.selected' : 'email.audience.again', { count: userIds.length })
  }

  function write(user?: AdminUser) {
    if (change.busy.value) return
    addressee.value = user
    mistake.value = ''
    if (!subject.value && !message.value) chosen.value = ''
    attempts.read()
    isOpen.value = true
  }

  function review() {
    if (written.value) ask(written.value)
    else mistake.value = t('email.invalid')
  }

  function ask(letter: Letter) {
    change.ask({
      name: letter.subject,
      eyebrow: t('dialog.email.eyebrow'),
      title: t('dialog.email.title'),
      text: t('dialog.email.description', { audience: audienceOf(letter), subject: letter.subject }),
      action: t('dialog.email.confirm'),
      busyText: actions('dialog.pending'),
      failed: t('operation.emailFailed'),
      unclear: t('email.unclear'),
      returnFocusId: addressee.value ? `admin-user-more-${addressee.value.id}` : 'admin-users-email-open',
      send: () => send(letter),
    })
  }

  async function send(letter: Letter) {
    // One that is sent again from its notice leaves what is being written.
    const isWritten = isSame(written.value, letter)
    const { success, failed } = await attempts.send(letter, adminId, deliver)
    const counts = { sent: formatFigure(success), failed: formatFigure(failed) }
    toast.answer('success', t('operation.emailSent', counts))
    if (!isWritten) return
    subject.value = message.value = chosen.value = ''
    isOpen.value = false
  }

  return {
    isOpen,
    addressee,
    recipients,
    subject,
    message,
    mistake,
    onPage,
    audience: computed(() => audienceOf(written.value ?? meant.value)),
    unconfirmed,
    busy: change.busy,
    /** Begins a letter to somebody, or to everybody. */
    write,
    close: () => (isOpen.value = false),
    review,
    ask,
  }
}
export type LetterState = ReturnType<typeof useLetter>

async function deliver({ matter, key }: Attempt<Letter>) {
  const options = { method: 'POST', body: matter, key, seconds: SECONDS } as const
  return Sent.read(await adminRequest('/admin/users/email/send', options)).results
}

/**
 * The page of the list may have moved on by a row since the first attempt. It still goes to the same people, or some of
 * them would get it twice.
 */
const isSameLetter = (sent: Letter, written: Letter) =>
  isSame(sent, { ...written, userIds: sent.userIds }) && sent.userIds.some(id => written.userIds.includes(id))
