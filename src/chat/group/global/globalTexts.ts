import { defineTexts } from '@/lib/texts'

export default defineTexts('globalChat', {
  connectError: ['Не удалось подключиться к общему чату', 'The general chat could not be opened'],
  connectErrorBody: [
    'Не удалось получить данные общего чата.',
    'The details of the general chat could not be loaded.',
  ],
  toCities: ['Городские чаты', 'City chats'],
})
