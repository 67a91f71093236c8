import { defineTexts } from '@/lib/texts'

/** Whether the assistant can be asked, and the ways to it. */
export default defineTexts('profile.assistant', {
  availableTitle: ['Помощник доступен', 'The assistant is available'],
  availableBody: [
    'Вы сами управляете доступом, голосом и сохранением истории.',
    'You decide on access, voice and what is kept.',
  ],
  preparingTitle: ['Помощник сейчас недоступен', 'The assistant isn’t available now'],
  preparingBody: [
    'Вопросы, голос и действия сейчас не работают. Настройки открыты, а данное согласие менять не нужно.',
    'Questions, voice and actions don’t work at the moment. The settings do, and a consent once given needs no change.',
  ],
  lockedTitle: [
    'Не удалось проверить доступ к помощнику',
    'Your access to the assistant could not be checked',
  ],

  dialogRestoring: ['Восстанавливаем…', 'Restoring…'],
  dialogOpening: ['Проверяем право показа…', 'Checking whether it may be shown…'],
  dialogStart: ['Спросить AI-помощника', 'Ask the AI assistant'],
  dialogOpen: ['Открыть сохранённый ответ', 'Open the saved answer'],
  dialogUnavailable: ['Диалог пока недоступен', 'Not available yet'],
  dialogSavedAnswers: ['Сохранённые ответы ({count})', 'Saved answers ({count})'],
  dialogRestored: [
    'Ответ восстановлен из защищённого от дублей локального контура доставки.',
    'An answer was kept safely on this device and has been restored.',
  ],
  dialogReadyBody: [
    'Помощник отвечает о Kivrel, машине и ремонте, дороге и поездке, правилах и штрафах.',
    'The assistant answers about Kivrel, cars and repairs, the road and trips, rules and fines.',
  ],
  dialogUnavailableBody: [
    'Без реально доставленного ответа экран не открывается и ничего не отправляет модели.',
    'Without an answer that has arrived nothing opens, and nothing is sent to the model.',
  ],
  dialogRestoreRetry: ['Повторить восстановление', 'Restore again'],
})

export const requestFormTexts = defineTexts('createRequest.ai', {
  start: ['Подготовить описание с AI', 'Prepare the description with AI'],
  settings: ['Согласие и настройки AI', 'Consent and AI settings'],
  unavailableDraft: [
    'Сначала дождитесь загрузки доступных категорий и сократите описание до 4000 символов. Обычная форма не требует AI.',
    'Wait until the categories have loaded, and shorten the description to 4000 characters. The form itself needs no AI.',
  ],
})
