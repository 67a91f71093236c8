import { defineTexts } from '@/lib/texts'

export default defineTexts('cases.photos', {
  title: ['Фотографии', 'Photos'],
  add: ['Добавить фото', 'Add a photo'],
  privacy: [
    'Фото доступны только вам и пока не передаются AI. Сохраняются уменьшенные копии без служебных метаданных. Оригиналы сохраните отдельно.',
    'Only you can see the photos, and for now they aren’t passed on to the AI. Only smaller copies without hidden data are saved, so keep the originals elsewhere.',
  ],
  limits: [
    'До 6 фото: JPEG, PNG или WebP. Не выходите на опасную дорогу ради снимка.',
    'Up to 6 photos: JPEG, PNG or WebP. Don’t step onto a dangerous road to take a photo.',
  ],
  removing: ['Удаление фото…', 'Deleting the photo…'],
  uploading: ['Сохранение фото…', 'Saving…'],
  loading: ['Загрузка фотографий…', 'Loading the photos…'],
  waiting: ['Ещё не отправлено', 'Not sent yet'],
  unconfirmed: ['Не подтверждено', 'Not confirmed'],
  saved: ['Фото сохранено.', 'Photo saved.'],
  deleted: ['Фото удалено.', 'Photo deleted.'],
  empty: [
    'Фотографий пока нет. Их можно добавить позже — текстовый черновик уже сохранён.',
    'No photos yet. You can add them later: the text of your draft is already saved.',
  ],
  open: ['Открыть фото {number}', 'Open photo {number}'],
  alt: ['Фото обращения {number}', 'Photo {number} in the draft'],
  back: ['Вернуться к обращению', 'Back to the draft'],
  zoomHint: ['Двойное нажатие или жест двумя пальцами — масштаб', 'Double-tap or pinch to zoom'],
  previewFailed: [
    'Не удалось показать фото. Обновите фотографии ниже.',
    'This photo can’t be shown. Refresh the photos below.',
  ],
  retry: ['Повторить тот же запрос', 'Try again'],
  refresh: ['Обновить фотографии', 'Refresh the photos'],

  remove: ['Удалить', 'Delete'],
  removeNumber: ['Удалить фото {number}', 'Delete photo {number}'],
  deleteTitle: ['Удалить фотографию?', 'Delete this photo?'],
  deleteDescription: [
    'Копия будет удалена из обращения. Текст и остальные фото останутся. Оригинал на вашем устройстве не изменится.',
    'The copy will be removed from the draft. The text and the other photos will stay. The original on your device won’t change.',
  ],
  discardDescription: [
    'Это фото ещё не отправлено. Если вы только что его сняли, другой копии может не быть.',
    'This photo hasn’t been sent yet. If you have just taken it, there may be no other copy.',
  ],
  leaveUncertain: [
    'Изменение фотографий ещё не подтверждено. Неотправленное фото останется на этом устройстве и отправится, когда вы снова откроете обращение. Если вы удаляли фото, проверьте тогда, исчезло ли оно.',
    'Your changes to the photos haven’t been confirmed yet. A photo that hasn’t been sent stays on this device and will be sent when you open the draft again. If you were deleting a photo, check then that it is gone.',
  ],

  'error.input': [
    'Выберите обычное фото JPEG, PNG или WebP до 8 МБ и 24 Мп. Анимации и другие форматы не поддерживаются.',
    'Choose an ordinary JPEG, PNG or WebP photo of up to 8 MB and 24 megapixels. Animations and other formats aren’t supported.',
  ],
  'error.limit': [
    'Уже добавлено 6 фотографий. Удалите ненужную, чтобы добавить новую.',
    'You have already added 6 photos. To add another, delete one you don’t need.',
  ],
  'error.busy': [
    'Фото сейчас обрабатываются. Повторите попытку немного позже.',
    'Photos are being processed at the moment. Try again a little later.',
  ],
  'error.missing': [
    'Фотография больше не найдена. Обновите список.',
    'This photo can no longer be found. Refresh the list.',
  ],
  'error.load': [
    'Не удалось загрузить список фотографий. Проверьте соединение и повторите попытку.',
    'The list of photos could not be loaded. Check the connection and try again.',
  ],
  'error.refresh': [
    'Нужно обновить обращение и фотографии с сервера. Новые изменения и AI-разбор временно недоступны; подтверждённую загрузку повторять не нужно.',
    'The draft and its photos need to be loaded again from the service. Until then you can’t make changes or ask the AI. There’s no need to repeat a confirmed upload.',
  ],
  'error.uncertain': [
    'Ответ сервера не получен. Изменение могло сохраниться. Повторите тот же запрос — повторная загрузка не создаст дубликат.',
    'The service hasn’t answered. Your change may have been saved. Try again: this won’t create a duplicate.',
  ],
  'error.deleteUncertain': [
    'Ответ об удалении не получен. Фото уже могло быть удалено. Повторите тот же запрос, чтобы проверить результат.',
    'The service hasn’t confirmed the deletion. The photo may already be gone. Try again to find out.',
  ],
  'error.request': [
    'Не удалось изменить фотографию. Проверьте соединение и повторите попытку.',
    'The photo could not be changed. Check the connection and try again.',
  ],
  'error.offline': [
    'Нет связи. Фото лежит на этом устройстве и отправится само, пока обращение открыто.',
    'No connection. The photo is saved on this device and will be sent automatically while the draft is open.',
  ],
})
