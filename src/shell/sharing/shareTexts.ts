import { defineTexts } from '@/lib/texts'

/** What another application or screen hands over to be sent. */
export default defineTexts('share', {
  title: ['Поделиться в Kivrel', 'Share on Kivrel'],
  previewLabel: ['Что отправляем', 'What will be sent'],
  hint: [
    'Текст встанет в поле ввода выбранного чата — проверьте и нажмите «Отправить».',
    'The text will appear in the message field of the chat you choose: check it and press “Send”.',
  ],
  signIn: ['Войдите, чтобы отправить присланное в чат Kivrel.', 'Sign in to send this to a Kivrel chat.'],
  partialLoad: [
    'Часть чатов не загрузилась. Можно выбрать доступный или повторить.',
    'Some chats could not be loaded. Choose one from the list, or try again.',
  ],
  loadError: [
    'Не удалось загрузить чаты. Проверьте соединение и повторите.',
    'Your chats could not be loaded. Check the connection and try again.',
  ],
  openError: ['Не удалось открыть выбранный чат', 'The chosen chat could not be opened'],
})
