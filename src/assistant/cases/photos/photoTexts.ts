import { defineTexts } from '@/lib/texts'

export default defineTexts('cases.photos', {
  title: ['Фотографии', 'Photos'],
  add: ['Добавить фото', 'Add a photo'],
  privacy: [
    'Фото доступны только вам и пока не передаются AI. Сохраняются уменьшенные копии без служебных метаданных. Оригиналы сохраните отдельно.',
    'Only you can see the photos, and they aren’t passed on to the AI for now. What is kept are smaller copies without hidden data. Keep the originals elsewhere.',
  ],
  limits: [
    'До 6 фото: JPEG, PNG или WebP. Не выходите на опасную дорогу ради снимка.',
    'Up to 6 photos: JPEG, PNG or WebP. Don’t step onto a dangerous road for a picture.',
  ],
  removing: ['Удаление фото…', 'Deleting the photo…'],
  uploading: ['Сохранение фото…', 'Saving the photo…'],
  loading: ['Загрузка фотографий…', 'Loading the photos…'],
  waiting: ['Ещё не отправлено', 'Not sent yet'],
  unconfirmed: ['Не подтверждено', 'Not confirmed'],
  saved: ['Фото сохранено.', 'The photo is saved.'],
  deleted: ['Фото удалено.', 'The photo is deleted.'],
  empty: [
    'Фотографий пока нет. Их можно добавить позже — текстовый черновик уже сохранён.',
    'There are no photos yet. You can add them later: the text of the draft is saved already.',
  ],
  open: ['Открыть фото {number}', 'Open photo {number}'],
  alt: ['Фото обращения {number}', 'Photo {number} of the case'],
  back: ['Вернуться к обращению', 'Back to the case'],
  zoomHint: [
    'Двойное нажатие или жест двумя пальцами — масштаб',
    'Press twice or spread two fingers to enlarge',
  ],
  previewFailed: [
    'Не удалось показать фото. Обновите фотографии ниже.',
    'This photo can’t be shown. Refresh the photos below.',
  ],
  retry: ['Повторить тот же запрос', 'Send the same once more'],
  refresh: ['Обновить фотографии', 'Refresh the photos'],

  remove: ['Удалить', 'Delete'],
  removeNumber: ['Удалить фото {number}', 'Delete photo {number}'],
  deleteTitle: ['Удалить фотографию?', 'Delete the photo?'],
  deleteDescription: [
    'Копия будет удалена из обращения. Текст и остальные фото останутся. Оригинал на вашем устройстве не изменится.',
    'The copy goes from the case. The text and the other photos stay. The original on your device doesn’t change.',
  ],
  discardDescription: [
    'Это фото ещё не отправлено. Если вы только что его сняли, другой копии может не быть.',
    'This photo hasn’t been sent yet. If you have just taken it, there may be no other copy.',
  ],
  leaveUncertain: [
    'Изменение фотографий ещё не подтверждено. Неотправленное фото останется на этом устройстве и отправится, когда вы снова откроете обращение. Если вы удаляли фото, проверьте тогда, исчезло ли оно.',
    'The change to the photos isn’t confirmed yet. A photo that hasn’t been sent stays on this device and goes out when you open the case again. If you were deleting one, see then whether it is gone.',
  ],

  'error.input': [
    'Выберите обычное фото JPEG, PNG или WebP до 8 МБ и 24 Мп. Анимации и другие форматы не поддерживаются.',
    'Choose an ordinary photo, JPEG, PNG or WebP, of up to 8 MB and 24 megapixels. Animations and other formats can’t be used.',
  ],
  'error.limit': [
    'Уже добавлено 6 фотографий. Удалите ненужную, чтобы добавить новую.',
    'There are 6 photos already. Delete one that you don’t need to add another.',
  ],
  'error.busy': [
    'Фото сейчас обрабатываются. Повторите попытку немного позже.',
    'Photos are being processed at the moment. Try again a little later.',
  ],
  'error.missing': [
    'Фотография больше не найдена. Обновите список.',
    'This photo can’t be found any more. Refresh the list.',
  ],
  'error.load': [
    'Не удалось загрузить список фотографий. Проверьте соединение и повторите попытку.',
    'The list of photos could not be loaded. Check the connection and try again.',
  ],
  'error.refresh': [
    'Нужно обновить обращение и фотографии с сервера. Новые изменения и AI-разбор временно недоступны; подтверждённую загрузку повторять не нужно.',
    'The case and its photos have to be read anew from the service. Until then nothing can be changed or asked; a confirmed upload needn’t be repeated.',
  ],
  'error.uncertain': [
    'Ответ сервера не получен. Изменение могло сохраниться. Повторите тот же запрос — повторная загрузка не создаст дубликат.',
    'The service hasn’t answered. The photo may have been saved. Send the same once more: that makes no second copy.',
  ],
  'error.deleteUncertain': [
    'Ответ об удалении не получен. Фото уже могло быть удалено. Повторите тот же запрос, чтобы проверить результат.',
    'There was no answer about the deletion. The photo may be gone already. Send the same once more to find out.',
  ],
  'error.request': [
    'Не удалось изменить фотографию. Проверьте соединение и повторите попытку.',
    'The photo could not be changed. Check the connection and try again.',
  ],
  'error.offline': [
    'Нет связи. Фото лежит на этом устройстве и отправится само, пока обращение открыто.',
    'There is no connection. The photo is kept on this device and goes out by itself while the case is open.',
  ],
})
