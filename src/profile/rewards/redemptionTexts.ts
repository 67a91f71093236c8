import { defineTexts } from '@/lib/texts'

/** What has become of an exchange of points. */
export default defineTexts('invite.redemption', {
  activated: ['{tier} активирован на {days} дней', '{tier} is active for {days} days'],
  activatedTitle: ['Premium активирован', 'Premium activated'],
  safeReplayUnavailable: [
    'Не удалось надёжно сохранить операцию на этом устройстве, поэтому запрос не отправлен. Освободите место или разрешите локальное хранилище и повторите.',
    'This exchange could not be saved reliably on your device, so nothing was sent. Free up some space or allow local storage, then try again.',
  ],
  safeReplayUnavailableTitle: ['Безопасная активация недоступна', 'Safe activation is not available'],
  outcomeUnknown: [
    'Активация не подтверждена. Повторите активацию этой же награды: баллы не спишутся повторно, и ещё 30 дней Premium не добавятся второй раз.',
    'The activation isn’t confirmed. Activate the same reward again: you won’t be charged points twice, and the 30 days of Premium won’t be added twice.',
  ],
  outcomeUnknownTitle: ['Результат не подтверждён', 'The result is not confirmed'],
  refusalTitle: ['Награда не активирована', 'Reward not activated'],
  IDEMPOTENCY_KEY_CONFLICT: [
    'Безопасный ключ уже связан с другой наградой. Обновите экран и повторите.',
    'The safety key is already linked to another reward. Refresh the screen and try again.',
  ],
  INSUFFICIENT_POINTS: [
    'Для этой награды недостаточно баллов. Обновите баланс и повторите.',
    'You don’t have enough points for this reward. Refresh your balance and try again.',
  ],
  INVALID_IDEMPOTENCY_KEY: [
    'Не удалось подтвердить параметры безопасной активации.',
    'The details of the safe activation could not be confirmed.',
  ],
  PREMIUM_NOT_AN_UPGRADE: [
    'Эта награда не повышает ваш текущий уровень Premium.',
    'This reward doesn’t raise your Premium level.',
  ],
  REWARD_NOT_FOUND: [
    'Эта награда больше недоступна. Обновите список.',
    'This reward is no longer available. Refresh the list.',
  ],
  USER_NOT_FOUND: [
    'Аккаунт для этой операции недоступен. Войдите снова.',
    'The account for this exchange isn’t available. Sign in again.',
  ],
  generic: [
    'Награду сейчас нельзя активировать. Обновите данные и повторите.',
    'The reward can’t be activated right now. Refresh the data and try again.',
  ],
})
