import { listen } from '@/lib/listen'
import { defineTexts } from '@/lib/texts'
import { trapTabKey } from '@/ui/dialogFocus'
import uiTexts from '@/ui/texts'
import { isCriticalSessionActive } from '../updates/criticalSession'
import { setPendingScreen } from './pendingScreen'
import { isTyping } from './typing'

const ID = 'kivrel-stale-module-recovery'
const TITLE_ID = `${ID}-title`
const TEXT_ID = `${ID}-text`

const t = defineTexts('staleModule', {
  title: ['Обновление не загрузилось', 'The update did not load'],
  text: [
    'Kivrel не смог автоматически обновить один из экранов. Ваши данные сохранены.',
    'Kivrel could not refresh one of its screens automatically. Your data is safe.',
  ],
  typed: [
    'Чтобы открыть этот экран, нужно загрузить страницу заново. То, что вы ввели и не отправили, пропадёт.',
    'To open this screen, the page has to be reloaded. Anything you have typed but not sent will be lost.',
  ],
  talking: [
    'Чтобы открыть этот экран, нужно загрузить страницу заново. Разговор при этом прервётся.',
    'To open this screen, the page has to be reloaded. This will end your call.',
  ],
  chats: ['Вернуться к чатам', 'Back to chats'],
})

const OVERLAY = `position: fixed; inset: 0; z-index: 2147483647; display: grid; place-items: center;
  padding: var(--space-5); overflow: auto; background: var(--scrim)`
const PANEL = `display: grid; gap: var(--space-4); max-width: 28rem; padding: var(--space-6) var(--space-5);
  border-radius: var(--radius-l); background: var(--raised); box-shadow: var(--shadow-notice)`
const TITLE = 'font: var(--heavy) var(--title-s) / 1.25 var(--font)'
const CONTROL = `display: grid; place-content: center; min-height: var(--touch);
  padding: var(--space-2) var(--space-5); border-radius: var(--radius-m); font: var(--strong) var(--text-l) / 1.2 var(--font)`
const BUTTON = `${CONTROL}; background: var(--brand); color: var(--on-brand)`
const LINK = `${CONTROL}; color: var(--brand-ink)`

/**
 * The last resort when screens can't be loaded: it comes with the first script, and of styles it needs only the
 * named values, which are part of the page.
 */
export function showStaleModuleFallback(onRetry: () => void) {
  if (document.getElementById(ID)) return

  const before = document.activeElement
  const cost = isCriticalSessionActive() ? 'talking' : isTyping() && 'typed'
  const retry = element('button', BUTTON, {}, uiTexts('retry'))
  const stay = element('button', LINK, {}, uiTexts('close'))
  const panel = element('div', PANEL)
  panel.append(
    element('h2', TITLE, { id: TITLE_ID }, t('title')),
    element('p', '', { id: TEXT_ID }, t(cost || 'text')),
    retry,
    cost ? stay : element('a', LINK, { href: '/my-chats' }, t('chats')),
  )
  const dialog = element('section', OVERLAY, {
    id: ID,
    role: 'alertdialog',
    'aria-modal': 'true',
    'aria-labelledby': TITLE_ID,
    'aria-describedby': TEXT_ID,
  })
  dialog.append(panel)

  listen(dialog, 'keydown', event => trapTabKey(event, dialog))
  listen(retry, 'click', () => {
    dialog.remove()
    onRetry()
  })
  listen(stay, 'click', () => {
    setPendingScreen(null)
    dialog.remove()
    if (before instanceof HTMLElement) before.focus()
  })
  document.body.append(dialog)
  retry.focus()
}

function element(tag: string, style: string, attributes: Record<string, string> = {}, text = '') {
  const created = document.createElement(tag)
  created.style.cssText = style
  for (const [name, value] of Object.entries(attributes)) created.setAttribute(name, value)
  created.textContent = text
  return created
}
