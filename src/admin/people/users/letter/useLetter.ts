import { computed, ref, watch } from 'vue'
import * as v from 'valibot'
import { defineContract, object, wholeNumber } from '@/lib/defineContract'
import { useToast } from '@/shell/toasts/useToast'
import { formatFigure } from '@/ui/formatFigure'
import { adminProfile } from '../../../access/adminSession'
import { adminRequest } from '../../../frame/adminRequest'
import { createRetryableAttempts, type Attempt } from '../../../frame/createRetryableAttempts'
import { isSame } from '../../../frame/isSame'
import type { AdminChanges } from '../../../frame/useAdminChanges'
import actionsTexts from '../actions/actionsTexts'
import type { AdminUser } from '../adminUser'
import type { UserList } from '../useUsers'
import { hasSameWords, Letter } from './letter'
import t from './letterTexts'
import { useLetterDraft } from './useLetterDraft'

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
const attempts = createRetryableAttempts('adminLetters', Letter)

/** A letter to one person, to the page of the list that is shown, or to everybody. */
export function useLetter(list: UserList, change: AdminChanges) {
  const toast = useToast()
  const adminId = adminProfile.value!.id
  const { written, begin, clear, ...draft } = useLetterDraft(list)
  const isOpen = ref(false)
  const mistake = ref('')
  watch([draft.subject, draft.message, draft.recipients], () => (mistake.value = ''), { flush: 'sync' })

  /** Those that may have gone out. */
  const unconfirmed = computed(() =>
    attempts.all.value.filter(attempt => attempt.adminId === adminId && attempt.isOpen),
  )
  /** What has become of it has to be known first, or some people could get the same words twice. */
  const earlier = computed(() => unconfirmed.value.find(({ matter }) => isRepeated(matter, written.value)))

  function write(user?: AdminUser) {
    if (change.busy.value) return
    begin(user)
    attempts.read()
    mistake.value = ''
    isOpen.value = true
  }

  function review() {
    if (!written.value) mistake.value = t('email.invalid')
    else if (!earlier.value) ask(written.value, draft.audience.value)
  }

  function askAgain(letter: Letter) {
    const count = letter.userIds.length
    ask(letter, count ? t('email.audience.again', { count }) : t('email.audience.all'))
  }

  function ask(letter: Letter, audience: string) {
    mistake.value = ''
    // One that is sent again from its notice leaves what is being written.
    const isWritten = isSame(letter, written.value)
    const id = draft.addressee.value?.id
    const opener = id ? `admin-user-more-${id}` : 'admin-users-email-open'
    change.ask({
      name: letter.subject,
      eyebrow: t('dialog.email.eyebrow'),
      title: t('dialog.email.title'),
      text: t('dialog.email.description', { audience, subject: letter.subject }),
      action: t('dialog.email.confirm'),
      busyText: actionsTexts('dialog.pending'),
      tick: t('dialog.email.acknowledge'),
      failed: t('operation.emailFailed'),
      unclear: t('email.unclear'),
      returnFocusId: isWritten ? opener : 'admin-letter-subject',
      // Another page of people may have been on its way. What may have gone out already stays with those it was for.
      holds: () =>
        [written.value, ...unconfirmed.value.map(({ matter }) => matter)].some(known =>
          isSame(known, letter),
        ),
      outdated: t('email.stale'),
      async send() {
        const { success, failed } = await attempts.send(letter, adminId, deliver)
        const counts = { sent: formatFigure(success), failed: formatFigure(failed) }
        toast.answer(success ? 'success' : 'warning', t('operation.emailSent', counts))
        // One that has reached nobody can be mended. Whoever left the screen meanwhile may have begun another.
        const words = { subject: draft.subject.value, message: draft.message.value }
        if (!isWritten || !success || !hasSameWords(letter, words)) return
        clear()
        isOpen.value = false
      },
    })
  }

  return {
    ...draft,
    mistake,
    unconfirmed,
    earlier,
    busy: change.busy,
    isOpen,
    /** Begins a letter to somebody, or to everybody. */
    write,
    close: () => (isOpen.value = false),
    review,
    askAgain,
  }
}
export type LetterComposer = ReturnType<typeof useLetter>

async function deliver({ matter, key }: Attempt<Letter>) {
  const options = { method: 'POST', body: matter, key, seconds: SECONDS } as const
  return Sent.read(await adminRequest('/admin/users/email/send', options)).results
}

/** The same words for somebody who may have them already. The very same letter needs no care: it has its key. */
function isRepeated(sent: Letter, written?: Letter) {
  if (!written || isSame(sent, written) || !hasSameWords(sent, written)) return false
  const isForEverybody = [sent, written].some(({ recipients }) => recipients === 'all')
  return isForEverybody || sent.userIds.some(id => written.userIds.includes(id))
}
