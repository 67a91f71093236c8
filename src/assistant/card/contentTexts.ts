import { defineTexts } from '@/lib/texts'

/** Whether the assistant can be asked, and the ways to it. */
export default defineTexts('profile.assistant', {
  availableTitle: ['Помощник доступен', 'The assistant is available'],
  availableBody: [
    'Вы сами управляете доступом, голосом и сохранением истории.',
    'You control access, voice and whether history is kept.',
  ],
  preparingTitle: ['Помощник сейчас недоступен', 'The assistant isn’t available right now'],
  preparingBody: [
    'Вопросы, голос и действия сейчас не работают. Настройки открыты, а данное согласие менять не нужно.',
    'Questions, voice and actions aren’t working at the moment. You can still open the settings, and there’s no need to change the consent you have given.',
  ],
  lockedTitle: [
    'Не удалось проверить доступ к помощнику',
    'Your access to the assistant could not be checked',
  ],

  dialogRestoring: ['Восстанавливаем…', 'Restoring…'],
  dialogOpening: ['Проверяем право показа…', 'Checking access…'],
  dialogStart: ['Спросить AI-помощника', 'Ask the AI assistant'],
  dialogOpen: ['Открыть сохранённый ответ', 'Open the saved answer'],
  dialogUnavailable: ['Диалог пока недоступен', 'Conversation not available yet'],
  dialogSavedAnswers: ['Сохранённые ответы ({count})', 'Saved answers ({count})'],
  dialogRestored: [
    'Ответ восстановлен из защищённого от дублей локального контура доставки.',
    'An answer saved on this device has been restored.',
  ],
  dialogReadyBody: [
    'Помощник отвечает о Kivrel, машине и ремонте, дороге и поездке, правилах и штрафах.',
    'The assistant answers questions about Kivrel, cars and repairs, roads and trips, traffic rules and fines.',
  ],
  dialogUnavailableBody: [
    'Без реально доставленного ответа экран не открывается и ничего не отправляет модели.',
    'There is nothing to open until an answer has arrived, and nothing is sent to the model.',
  ],
  dialogRestoreRetry: ['Повторить восстановление', 'Try again'],
})

export const requestFormTexts = defineTexts('createRequest.ai', {
  start: ['Подготовить описание с AI', 'Write the description with AI'],
  settings: ['Согласие и настройки AI', 'Consent and AI settings'],
  unavailableDraft: [
    'Сначала дождитесь загрузки доступных категорий и сократите описание до 4000 символов. Обычная форма не требует AI.',
    'First wait for the types of problem to load, and shorten the description to 4000 characters. You can also fill in the form without AI.',
  ],
})
