import { defineTexts } from '@/lib/texts'

export default defineTexts('adminEditorialRun', {
  title: ['Публикация сейчас', 'Publish now'],
  description: [
    'Редактор выберет проверенную тему проекта, подготовит текст и отправит материал в подключённые каналы. Лимиты и защита от повторов сохраняются.',
    'The editor will pick a checked topic, write the article and send it to the connected channels. The limits and the protection against repeats still apply.',
  ],
  start: ['Подготовить и опубликовать', 'Write and publish'],
  resume: ['Продолжить этот запуск', 'Continue this run'],
  busy: ['Редактор работает…', 'The editor is working…'],
  refresh: ['Проверить результат', 'Check the result'],
  new: ['Подготовить следующий запуск', 'Prepare the next run'],
  article: ['Материал №', 'Article no.'],
  failed: [
    'Результат не подтверждён. Проверьте состояние этого запуска: обрыв связи не означает, что отправка остановилась.',
    'The result isn’t confirmed. Check the status of this run: a lost connection doesn’t mean that sending has stopped.',
  ],
  notKept: [
    'Ничего не отправлено: браузер не смог запомнить запуск, а без этого материал мог бы выйти дважды. Освободите место на устройстве и попробуйте снова.',
    'Nothing was sent: the browser couldn’t save the run, and without that the article might be published twice. Free up some space on this device and try again.',
  ],
  limit: [
    'Достигнут лимит частоты публикаций. Новый материал сейчас не создан.',
    'The publishing limit has been reached. No new article has been created.',
  ],
  notReady: [
    'Подходящий материал пока не допущен. Проверьте настройки и готовность тем.',
    'No suitable article has been cleared for publishing yet. Check the settings and whether the topics are ready.',
  ],
  'state.not_found': [
    'Сохранённого материала для этого запуска пока нет.',
    'This run has no saved article yet.',
  ],
  'state.generating': [
    'Тема зарезервирована, редактор готовит материал.',
    'A topic has been reserved, and the editor is writing the article.',
  ],
  'state.reserved': [
    'Материал подготовлен. Результаты отправки указаны по каналам.',
    'The article is ready. Delivery results are shown for each channel.',
  ],
  'state.published': [
    'Публикация подтверждена хотя бы в одном канале. Остальные каналы проверяются отдельно.',
    'At least one channel has confirmed that the article was published. The others are checked separately.',
  ],
  'state.uncertain': [
    'Результат требует проверки. Повторная отправка заблокирована.',
    'The result needs to be checked. Nothing can be sent again until then.',
  ],
  'state.cancelled': ['Этот запуск отменён.', 'This run was cancelled.'],
  'channel.telegram': ['Telegram', 'Telegram'],
  'channel.vk': ['ВКонтакте', 'VK'],
  'channel.max': ['MAX', 'MAX'],
  'channel.instagram': ['Instagram', 'Instagram'],
  'delivery.pending': ['ожидает отправки', 'waiting to be sent'],
  'delivery.preparing': ['подготовка медиа', 'preparing media'],
  'delivery.dispatching': ['отправляется', 'being sent'],
  'delivery.sent': ['опубликовано', 'published'],
  'delivery.retryable': ['ожидает разрешённого повтора', 'waiting for another attempt'],
  'delivery.uncertain': ['результат не подтверждён', 'result not confirmed'],
  'delivery.cancelled': ['отменено', 'cancelled'],
  'delivery.failed': ['не отправлено', 'not sent'],
})
