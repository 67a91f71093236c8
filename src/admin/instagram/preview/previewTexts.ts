import { defineTexts } from '@/lib/texts'
import { settings } from '@/settings'

export default defineTexts('adminInstagram', {
  'preview.title': ['Публикация в Instagram', 'Publish on Instagram'],
  'preview.description': [
    `Выберите сохранённые материалы статьи и проверьте подготовленную публикацию для ${settings.instagramAccount}.`,
    `Choose from the saved media of the article and check what has been prepared for ${settings.instagramAccount}.`,
  ],
  'preview.offline': [
    'Автоматическая отправка ещё отключена. Одобрение сохраняет выбранную версию для последующей публикации.',
    'Automatic sending is still switched off. An approval keeps the chosen version, to be published later.',
  ],
  'preview.saved': [
    'Одобрение этой версии сохранено. Это не подтверждение отправки в Instagram.',
    'The approval of this version has been saved. That doesn’t mean that it has been sent to Instagram.',
  ],
  'preview.automatic': [
    'Материал подготовлен проектным ИИ и допущен к отправке по настройкам автопубликаций.',
    'The project’s AI has prepared this, and the settings for automatic posts allow it to be sent.',
  ],
  'preview.refresh': ['Проверить сохранённое одобрение', 'Check the saved approval'],

  'preview.correctionDescription': [
    'Можно проверить исправленную версию этой картинки с прежним текстом. При одобрении старая подготовка будет закрыта с сохранением истории. Для новой версии разрешена одна попытка публикации.',
    'You can check a corrected version of this picture with the same text. Approving it closes the old one and keeps its history. The new version may be published in one attempt only.',
  ],
  'preview.prepareCorrection': ['Подготовить исправленную картинку', 'Prepare the corrected picture'],

  'preview.kind': ['Формат публикации', 'Format'],
  'preview.image': ['Фото', 'Photo'],
  'preview.carousel': ['Карусель фото', 'Photo carousel'],
  'preview.reel': ['Видео Reels', 'Reels video'],
  'preview.story': ['История', 'Story'],
  'preview.storyType': ['Материал истории', 'What the story shows'],
  'preview.storyVideo': ['Видео', 'Video'],
  'preview.storyCaption': [
    'История без подписи. Для перехода в Kivrel используйте ссылку в профиле; кликабельные стикеры здесь не добавляются.',
    'A story has no caption. The link in the profile leads to Kivrel; stickers that can be tapped are not added here.',
  ],
  'preview.media': ['Материалы статьи', 'Media of the article'],
  'preview.noMedia': [
    'Подходящих материалов нет. Добавьте их в редакторе статьи и сохраните.',
    'There is nothing that fits. Add it in the article’s editor, and save.',
  ],
  'preview.photoNumber': ['Фото {number}', 'Photo {number}'],
  'preview.videoNumber': ['Видео {number}', 'Video {number}'],
  'preview.selection': [
    'Для фото или Reels выберите один файл; для карусели — от 2 до 10 фото. Порядок файлов соответствует списку статьи.',
    'Choose one file for a photo or Reels, and 2 to 10 photos for a carousel. They keep the order that they have in the article.',
  ],
  'preview.storySelection': [
    'Выберите один вертикальный файл для истории.',
    'Choose one upright file for the story.',
  ],
  'preview.caption': ['Подпись', 'Caption'],
  'preview.ai': ['Использовался ли ИИ при создании материалов?', 'Was AI used to make the photos or videos?'],
  'preview.aiChoose': ['Выберите ответ', 'Choose an answer'],
  'preview.aiYes': ['Материалы созданы с использованием ИИ', 'Made with AI'],
  'preview.aiNo': ['Материалы созданы без ИИ', 'Made without AI'],

  'preview.prepare': ['Подготовить предпросмотр', 'Prepare a preview'],
  'preview.approve': ['Сохранить одобрение', 'Save the approval'],
  'preview.close': ['Закрыть', 'Close'],
  'preview.working': ['Обработка…', 'Working…'],
  'preview.filmTakesTime': [
    'Видео может готовиться несколько минут. Если закрыть окно, его придётся готовить заново.',
    'A video may take a few minutes. If you close this, it has to be prepared anew.',
  ],
  'preview.reviewed': [
    'Я проверил текст, все фото или видео и отметку использования ИИ.',
    'I have checked the text, all photos or videos, and what is said about AI.',
  ],
  'preview.edit': ['Изменить выбор и подпись', 'Change the choice and the caption'],
  'preview.expired': [
    'Предпросмотр истёк. Подготовьте его заново.',
    'The preview has expired. Prepare it anew.',
  ],

  'preview.missing.check': ['Сначала проверьте сохранённое одобрение', 'Check the saved approval first'],
  'preview.missing.one': ['Выберите один файл', 'Choose one file'],
  'preview.missing.several': ['Выберите от 2 до 10 фото', 'Choose 2 to 10 photos'],
  'preview.missing.caption': ['Сократите подпись', 'Shorten the caption'],
  'preview.missing.ai': ['Ответьте, использовался ли ИИ', 'Say whether AI was used'],
  'preview.missing.reviewed': ['Отметьте, что всё проверили', 'Tick that you have checked everything'],

  'preview.mediaFailed': [
    'Не удалось показать подготовленные материалы. Одобрение недоступно, пока они не загрузятся.',
    'What has been prepared could not be shown. It can’t be approved until it loads.',
  ],
  'preview.uncertain': [
    'Ответ на одобрение не получен. Проверьте сохранённое одобрение перед повторной попыткой.',
    'There was no answer to the approval. Check the saved approval before you try again.',
  ],
  'preview.failed': [
    'Не удалось выполнить операцию. Проверьте статус и повторите вручную.',
    'That didn’t work. Check the state and try again yourself.',
  ],
})
