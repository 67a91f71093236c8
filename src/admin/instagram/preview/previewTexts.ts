import { defineTexts } from '@/lib/texts'
import { settings } from '@/settings'

export default defineTexts('adminInstagram', {
  'preview.title': ['Публикация в Instagram', 'Publish on Instagram'],
  'preview.description': [
    `Выберите сохранённые материалы статьи и проверьте подготовленную публикацию для ${settings.instagramAccount}.`,
    `Choose from the article’s saved media and check the post prepared for ${settings.instagramAccount}.`,
  ],
  'preview.offline': [
    'Автоматическая отправка ещё отключена. Одобрение сохраняет выбранную версию для последующей публикации.',
    'Automatic publishing is still switched off. Your approval saves the chosen version so that it can be published later.',
  ],
  'preview.saved': [
    'Одобрение этой версии сохранено. Это не подтверждение отправки в Instagram.',
    'Your approval of this version has been saved. This doesn’t mean that it has been sent to Instagram.',
  ],
  'preview.automatic': [
    'Материал подготовлен проектным ИИ и допущен к отправке по настройкам автопубликаций.',
    'This was prepared by the project’s AI, and the automatic publishing settings allow it to be sent.',
  ],
  'preview.refresh': ['Проверить сохранённое одобрение', 'Check saved approval'],

  'preview.correctionDescription': [
    'Можно проверить исправленную версию этой картинки с прежним текстом. При одобрении старая подготовка будет закрыта с сохранением истории. Для новой версии разрешена одна попытка публикации.',
    'You can check a corrected version of this picture with the same text. Approving it closes the old one but keeps its history. Only one attempt to publish the new version is allowed.',
  ],
  'preview.prepareCorrection': ['Подготовить исправленную картинку', 'Prepare corrected picture'],

  'preview.kind': ['Формат публикации', 'Format'],
  'preview.image': ['Фото', 'Photo'],
  'preview.carousel': ['Карусель фото', 'Photo carousel'],
  'preview.reel': ['Видео Reels', 'Reels video'],
  'preview.story': ['История', 'Story'],
  'preview.storyType': ['Материал истории', 'Story media'],
  'preview.storyVideo': ['Видео', 'Video'],
  'preview.storyCaption': [
    'История без подписи. Для перехода в Kivrel используйте ссылку в профиле; кликабельные стикеры здесь не добавляются.',
    'Stories have no caption. To bring people to Kivrel, use the link in the profile; tappable stickers aren’t added here.',
  ],
  'preview.media': ['Материалы статьи', 'Article media'],
  'preview.noMedia': [
    'Подходящих материалов нет. Добавьте их в редакторе статьи и сохраните.',
    'There is no suitable media. Add some in the article editor and save.',
  ],
  'preview.photoNumber': ['Фото {number}', 'Photo {number}'],
  'preview.videoNumber': ['Видео {number}', 'Video {number}'],
  'preview.selection': [
    'Для фото или Reels выберите один файл; для карусели — от 2 до 10 фото. Порядок файлов соответствует списку статьи.',
    'Choose one file for a photo or Reels, or 2 to 10 photos for a carousel. They keep the same order as in the article.',
  ],
  'preview.storySelection': [
    'Выберите один вертикальный файл для истории.',
    'Choose one vertical file for the story.',
  ],
  'preview.caption': ['Подпись', 'Caption'],
  'preview.ai': ['Использовался ли ИИ при создании материалов?', 'Was AI used to make the photos or videos?'],
  'preview.aiChoose': ['Выберите ответ', 'Choose an answer'],
  'preview.aiYes': ['Материалы созданы с использованием ИИ', 'Made with AI'],
  'preview.aiNo': ['Материалы созданы без ИИ', 'Made without AI'],

  'preview.prepare': ['Подготовить предпросмотр', 'Prepare preview'],
  'preview.approve': ['Сохранить одобрение', 'Save approval'],
  'preview.close': ['Закрыть', 'Close'],
  'preview.working': ['Обработка…', 'Working…'],
  'preview.filmTakesTime': [
    'Видео может готовиться несколько минут. Если закрыть окно, его придётся готовить заново.',
    'A video may take a few minutes to prepare. If you close this window, it will have to be prepared again.',
  ],
  'preview.reviewed': [
    'Я проверил текст, все фото или видео и отметку использования ИИ.',
    'I have checked the text, all photos or videos, and the AI label.',
  ],
  'preview.edit': ['Изменить выбор и подпись', 'Change selection and caption'],
  'preview.expired': [
    'Предпросмотр истёк. Подготовьте его заново.',
    'The preview has expired. Prepare it again.',
  ],

  'preview.missing.check': ['Сначала проверьте сохранённое одобрение', 'Check the saved approval first'],
  'preview.missing.one': ['Выберите один файл', 'Choose one file'],
  'preview.missing.several': ['Выберите от 2 до 10 фото', 'Choose 2 to 10 photos'],
  'preview.missing.caption': ['Сократите подпись', 'Shorten the caption'],
  'preview.missing.ai': ['Ответьте, использовался ли ИИ', 'Say whether AI was used'],
  'preview.missing.reviewed': ['Отметьте, что всё проверили', 'Confirm that you have checked everything'],

  'preview.mediaFailed': [
    'Не удалось показать подготовленные материалы. Одобрение недоступно, пока они не загрузятся.',
    'The prepared photos or videos could not be shown. You can’t approve them until they load.',
  ],
  'preview.uncertain': [
    'Ответ на одобрение не получен. Проверьте сохранённое одобрение перед повторной попыткой.',
    'There was no reply when saving the approval. Check the saved approval before you try again.',
  ],
  'preview.failed': [
    'Не удалось выполнить операцию. Проверьте статус и повторите вручную.',
    'That didn’t work. Check the status and try again manually.',
  ],
})
