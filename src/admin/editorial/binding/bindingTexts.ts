import { defineTexts } from '@/lib/texts'

export default defineTexts('adminEditorialBinding', {
  title: ['Тема «О проекте»', '“About the project” topic'],
  description: [
    'Текст этой статьи сохранится. Проверенное фото или видео выбранной темы заменит прежний материал того же типа. Затем потребуется новое превью и одобрение Instagram.',
    'The text of this article will stay the same. The checked photo or video from the topic you choose will replace the current one of the same type. You will then need a new Instagram preview and approval.',
  ],
  refresh: ['Проверить состояние черновика', 'Check draft status'],
  refreshing: ['Проверяем черновик…', 'Checking the draft…'],
  confirm: ['Проверить и связать', 'Check and link'],
  working: ['Проверяем факты и сохраняем привязку…', 'Checking the facts and linking the topic…'],

  currentText: ['Текущий текст статьи', 'Current article text'],
  noPreview: ['Короткого текста нет.', 'There is no summary.'],
  fullText: ['Прочитать полный текст', 'Read the full text'],
  settings: ['Открыть настройки новостей', 'Open the news settings'],
  topic: ['Тема материала', 'Topic'],
  choose: ['Выберите тему', 'Choose a topic'],
  currentImage: ['Нынешнее фото', 'Current photo'],
  currentVideo: ['Нынешнее видео', 'Current video'],
  newImage: ['Фото выбранной темы', 'Photo from the topic'],
  newVideo: ['Видео выбранной темы', 'Video from the topic'],
  review: [
    'Я просмотрел новый материал и проверил, что текст статьи соответствует выбранной теме.',
    'I have looked at the new photo or video and checked that the article text matches the topic.',
  ],

  otherKind: [
    'Видео не заменит фото, а фото видео. Выберите тему с таким же материалом, как в черновике.',
    'A video can’t replace a photo, and a photo can’t replace a video. Choose a topic with the same type of media as the draft.',
  ],
  stillLoading: ['Новый материал ещё загружается', 'The new photo or video is still loading'],
  look: ['Отметьте, что всё просмотрели', 'Confirm that you have looked at everything'],

  disabled: [
    'Материалы «О проекте» отключены в настройках новостей.',
    'Articles about the project are switched off in the news settings.',
  ],
  already_bound: [
    'У этой статьи уже есть источник. Повторная привязка не нужна.',
    'This article already has a source. There is no need to link it again.',
  ],
  not_project_draft: [
    'Привязать можно только неопубликованный черновик «О проекте».',
    'Only an unpublished draft about the project can be linked.',
  ],
  media_unsupported: [
    'Для привязки нужен черновик с фото или одним видео. Фото и видео нельзя смешивать.',
    'To be linked, the draft needs photos or a single video. Photos and videos can’t be mixed.',
  ],
  delivery_active: [
    'Для этой статьи отправка уже начиналась. Замена материала недоступна.',
    'Sending has already started for this article, so its photo or video can’t be replaced.',
  ],

  dailyLimit: [
    'За последние 24 часа уже запланирован или опубликован материал о проекте. Новый пока недоступен. Проверьте существующую очередь публикаций.',
    'An article about the project has already been scheduled or published in the last 24 hours. A new one isn’t possible yet. Check the publishing queue.',
  ],
  weeklyLimit: [
    'Достигнут общий лимит материалов о проекте за 7 дней. В него входят и материалы в очереди. Новый пока недоступен.',
    'The 7-day limit for articles about the project has been reached, including those still in the queue. A new one isn’t possible yet.',
  ],
  weeklyFeatureLimit: [
    'Достигнут лимит обзоров возможностей проекта за 7 дней. В него входят и материалы в очереди. Новый обзор пока недоступен.',
    'The 7-day limit for articles about the project’s features has been reached, including those still in the queue. A new one isn’t possible yet.',
  ],
  changed: [
    'Черновик или условия проверки изменились. Проверьте его состояние заново.',
    'The draft or the conditions it is checked against have changed. Check its status again.',
  ],
  failed: ['Не удалось проверить или связать черновик.', 'The draft could not be checked or linked.'],
  uncertain: [
    'Ответ на привязку не получен. Проверьте состояние этого черновика перед дальнейшими действиями.',
    'There was no reply when linking the topic. Check the status of this draft before you do anything else.',
  ],
  mediaFailed: [
    'Новое фото не загрузилось. Проверка и привязка недоступны.',
    'The new photo didn’t load, so it can’t be checked or linked.',
  ],
})
