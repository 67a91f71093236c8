import { defineTexts } from '@/lib/texts'

export default defineTexts('adminEditorialBinding', {
  title: ['Тема «О проекте»', '“About the project” topic'],
  description: [
    'Текст этой статьи сохранится. Проверенное фото или видео выбранной темы заменит прежний материал того же типа. Затем потребуется новое превью и одобрение Instagram.',
    'The text of this article stays. The checked photo or video of the topic you choose takes the place of the one it has. After that, Instagram needs a new preview and approval.',
  ],
  refresh: ['Проверить состояние черновика', 'Check the state of the draft'],
  refreshing: ['Проверяем черновик…', 'Checking the draft…'],
  confirm: ['Проверить и связать', 'Check and bind'],
  working: ['Проверяем факты и сохраняем привязку…', 'Checking the facts and saving the binding…'],

  currentText: ['Текущий текст статьи', 'The text of the article now'],
  noPreview: ['Короткого текста нет.', 'There is no short text.'],
  fullText: ['Прочитать полный текст', 'Read the full text'],
  settings: ['Открыть настройки новостей', 'Open the news settings'],
  topic: ['Тема материала', 'Topic'],
  choose: ['Выберите тему', 'Choose a topic'],
  currentImage: ['Нынешнее фото', 'The photo now'],
  currentVideo: ['Нынешнее видео', 'The video now'],
  newImage: ['Фото выбранной темы', 'The photo of the topic'],
  newVideo: ['Видео выбранной темы', 'The video of the topic'],
  review: [
    'Я просмотрел новый материал и проверил, что текст статьи соответствует выбранной теме.',
    'I have looked at the new photo or video and checked that the text of the article fits the topic.',
  ],

  otherKind: [
    'Видео не заменит фото, а фото видео. Выберите тему с таким же материалом, как в черновике.',
    'A video can’t take the place of a photo, nor a photo that of a video. Choose a topic with what the draft has.',
  ],
  stillLoading: ['Новый материал ещё загружается', 'The new photo or video is still loading'],
  look: ['Отметьте, что всё просмотрели', 'Tick that you have looked at everything'],

  disabled: [
    'Материалы «О проекте» отключены в настройках новостей.',
    'Material about the project is switched off in the news settings.',
  ],
  already_bound: [
    'У этой статьи уже есть источник. Повторная привязка не нужна.',
    'This article has a source already. There is no need to bind it again.',
  ],
  not_project_draft: [
    'Привязать можно только неопубликованный черновик «О проекте».',
    'Only an unpublished draft about the project can be bound.',
  ],
  media_unsupported: [
    'Для привязки нужен черновик с фото или одним видео. Фото и видео нельзя смешивать.',
    'The draft needs photos or one video. They can’t be mixed.',
  ],
  delivery_active: [
    'Для этой статьи отправка уже начиналась. Замена материала недоступна.',
    'This article has begun to go out already. Its photo or video can’t be replaced any more.',
  ],

  dailyLimit: [
    'За последние 24 часа уже запланирован или опубликован материал о проекте. Новый пока недоступен. Проверьте существующую очередь публикаций.',
    'Something about the project has been planned or published within the last 24 hours. There can’t be another one yet. Look at what is waiting to be published.',
  ],
  weeklyLimit: [
    'Достигнут общий лимит материалов о проекте за 7 дней. В него входят и материалы в очереди. Новый пока недоступен.',
    'There is as much about the project as 7 days allow, with what is still waiting. There can’t be more yet.',
  ],
  weeklyFeatureLimit: [
    'Достигнут лимит обзоров возможностей проекта за 7 дней. В него входят и материалы в очереди. Новый обзор пока недоступен.',
    'There are as many reviews of features as 7 days allow, with those still waiting. There can’t be another one yet.',
  ],
  changed: [
    'Черновик или условия проверки изменились. Проверьте его состояние заново.',
    'The draft or what it is checked by has changed. Check its state again.',
  ],
  failed: ['Не удалось проверить или связать черновик.', 'The draft could not be checked or bound.'],
  uncertain: [
    'Ответ на привязку не получен. Проверьте состояние этого черновика перед дальнейшими действиями.',
    'No answer has come to the binding. Check the state of this draft before you do anything else.',
  ],
  mediaFailed: [
    'Новое фото не загрузилось. Проверка и привязка недоступны.',
    'The new photo has not loaded. It can’t be checked and bound.',
  ],
})
