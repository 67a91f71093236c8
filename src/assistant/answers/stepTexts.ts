import { defineTexts } from '@/lib/texts'
import type { ASSISTANT_ALLOWED_SCREENS, EmergencyService } from '../delivery/actionProposals'

type Texts<Name extends string> = Record<Name, readonly [ru: string, en: string]>

export const screenNameTexts = defineTexts('profile.assistant.screen', {
  map: ['Карта', 'Map'],
  dashboard: ['Главная', 'Home'],
  'my-requests': ['Мои заявки', 'My requests'],
  'my-helps': ['Мои помощи', 'Help given'],
  leaderboard: ['Рейтинг помощников', 'Leaderboard'],
  'my-responses': ['Мои отклики', 'My responses'],
  'my-chats': ['Мои чаты', 'My chats'],
  profile: ['Профиль', 'Profile'],
  friends: ['Друзья', 'Friends'],
  'city-chats': ['Чаты городов', 'City chats'],
  messages: ['Сообщения', 'Messages'],
  favorites: ['Избранное', 'Favourites'],
  notifications: ['Уведомления', 'Notifications'],
  legal: ['Документы и политика', 'Documents and policies'],
} satisfies Texts<(typeof ASSISTANT_ALLOWED_SCREENS)[number]>)

export const emergencyTexts = defineTexts('profile.assistant.emergency', {
  emergency: ['единая служба спасения', 'emergency services'],
  fire: ['пожарная охрана', 'fire brigade'],
  police: ['полиция', 'police'],
  ambulance: ['скорая помощь', 'ambulance'],
  gas: ['газовая служба', 'gas emergency service'],
} satisfies Texts<EmergencyService>)

export default defineTexts('profile.assistant', {
  dialogProposals: ['Предложения действий AI-помощника', 'Actions suggested by the AI assistant'],
  openScreenAction: ['Открыть: {screen}', 'Open: {screen}'],
  routeTitle: ['Маршрут: {destination}', 'Route: {destination}'],
  routeAction: ['Открыть навигатор', 'Open navigation'],
  callTitle: ['Звонок: {name}', 'Call: {name}'],
  videoCallTitle: ['Видеозвонок: {name}', 'Video call: {name}'],
  callAction: ['Позвонить: {name}', 'Call {name}'],
  messageTitle: ['Сообщение для: {name}', 'Message to {name}'],
  messageSendAction: ['Отправить', 'Send'],
  emergencyAction: ['Набрать {number} — {service}', 'Dial {number} — {service}'],
  requestDraftTitle: ['Черновик заявки', 'Draft request'],
  requestDraftType: ['Тип: {type}', 'Type: {type}'],
  requestDraftPrice: ['Вознаграждение: {amount}', 'Reward: {amount}'],
  requestDraftApply: ['Заполнить заявку', 'Fill in the request'],
  dialogActionUnavailable: [
    'Это только предварительный просмотр. Действие не подключено и не может быть выполнено.',
    'This is only a preview. The action isn’t set up and can’t be carried out.',
  ],
  dialogConfirm: ['Подтверждение недоступно', 'Can’t be confirmed'],
})
