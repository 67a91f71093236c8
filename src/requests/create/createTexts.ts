import { defineTexts } from '@/lib/texts'

export default defineTexts('createRequest', {
  'wizard.progress': ['Шаг {step} из {count}', 'Step {step} of {count}'],
  'wizard.type.title': ['Тип проблемы', 'Type of problem'],
  'wizard.type.subtitle': ['Выберите что случилось', 'What happened?'],
  'wizard.details.title': ['Описание', 'Description'],
  'wizard.details.subtitle': ['Расскажите подробнее', 'Tell us more'],
  'wizard.price.title': ['Сумма и место', 'Amount and location'],
  'wizard.price.subtitle': ['Укажите вознаграждение', 'Set the reward'],
  'wizard.confirm.title': ['Подтверждение', 'Confirmation'],
  'wizard.confirm.subtitle': ['Проверьте данные', 'Check the details'],
  next: ['Далее', 'Next'],
  openOwn: ['Открыть', 'Open'],

  configLoading: ['Загружаем настройки заявок…', 'Loading request settings…'],
  configError: ['Не удалось загрузить настройки заявок.', 'The request settings could not be loaded.'],
  configUnavailable: [
    'Создание новых заявок временно приостановлено. Действующие чаты и звонки продолжают работать.',
    'New requests are paused for now. Your chats and calls still work.',
  ],
  'proceed.selectType': ['Выберите, что случилось', 'Choose what happened'],
  'proceed.moreDescription': [
    'Опишите проблему подробнее: осталось символов — {count}',
    'Describe the problem in more detail. Characters still needed: {count}',
  ],
  'proceed.lessDescription': [
    'Сократите описание: лишних символов — {count}',
    'Make the description shorter. Characters over the limit: {count}',
  ],
  'proceed.minAmount': ['Минимальная сумма — {amount} ₽', 'The minimum amount is {amount} ₽'],
  'proceed.maxAmount': ['Максимальная сумма — {amount} ₽', 'The maximum amount is {amount} ₽'],

  'ai.emergency': [
    'При непосредственной опасности звоните 112. Kivrel и AI не заменяют экстренные службы.',
    'If you are in immediate danger, call 112. Kivrel and AI don’t replace the emergency services.',
  ],
  'ai.title': ['Помочь описать проблему', 'Help me describe the problem'],
  'ai.applied': [
    'Описание вставлено. Проверьте категорию и остальные поля перед отправкой заявки.',
    'The description has been added. Check the type of problem and the other fields before you send the request.',
  ],

  templates: ['Быстрые шаблоны', 'Quick templates'],
  describeProblem: ['Опишите проблему', 'Describe the problem'],
  'description.placeholder': ['Опишите подробно что случилось...', 'Describe what happened in detail…'],
  'description.minimum': ['Минимум 10 символов ({count}/10)', 'At least 10 characters ({count}/10)'],
  'description.russianOnPurpose': [
    'Быстрые шаблоны написаны по-русски. Вы можете изменить описание и использовать другой язык; текст отправится без автоматического перевода.',
    'The quick templates are in Russian, for the drivers nearby. You can edit the description or write in another language; it won’t be translated.',
  ],

  'photos.title': ['Фотографии (необязательно)', 'Photos (optional)'],
  'photos.add': ['Добавить фото', 'Add photos'],
  'photos.preparing': [
    'Подготавливаем фото… Дождитесь завершения или удалите его.',
    'Preparing the photo… Wait until it is done, or remove it.',
  ],
  'photos.remove': ['Удалить фотографию {index}', 'Remove photo {index}'],
  'photos.selected': ['Выбранная фотография {index}', 'Selected photo {index}'],

  amount: ['Сумма, ₽', 'Amount, ₽'],

  locationTitle: ['Местоположение', 'Location'],
  'location.auto': ['Авто', 'Automatic'],
  'location.manual': ['Вручную', 'Enter it myself'],
  'location.detect': ['Определить', 'Find me'],
  'location.detectPrompt': [
    'Нажмите, чтобы определить местоположение',
    'Press the button to find your location',
  ],
  'location.detecting': ['Определяю местоположение…', 'Finding your location…'],
  'location.detected': ['{source} ({confidence}%)', '{source} ({confidence}%)'],
  'location.allow': [
    'Если появится вопрос о геопозиции, разрешите её. Или укажите адрес.',
    'If you are asked for your location, allow it. Or enter the address.',
  ],
  'location.guess': [
    'Это лишь примерное место. Укажите адрес',
    'This location is only a guess. Enter the address',
  ],
  'location.near': ['Примерное место: {address}', 'Approximate location: {address}'],
  'location.far': [
    'Помощь поедет за {distance} от вас. Указать, где вы сейчас',
    'Help would go to a place {distance} away from you. Use your current location',
  ],
  'location.addressElsewhere': [
    'Адрес «{address}» за {distance} от точки. Вызвать туда?',
    '“{address}” is {distance} away from the point on the map. Send help to this address?',
  ],
  'location.giveAddress': ['Указать адрес', 'Enter the address'],
  'location.accuracyMeters': ['Точность: {meters} м', 'Accuracy: {meters} m'],
  'location.source.gps': ['GPS-сигнал', 'GPS signal'],
  'location.source.wifi': ['Сеть Wi-Fi', 'Wi-Fi network'],
  'location.source.cell': ['Сотовая сеть', 'Mobile network'],
  'location.source.ip': ['IP-адрес', 'IP address'],
  'location.source.cached': ['Сохранённая точка', 'Saved location'],
  'location.source.default': ['Приблизительная точка', 'Approximate location'],
  'location.source.other': ['Геолокация', 'Location service'],
  'location.address': ['Адрес', 'Address'],
  'address.placeholder': ['Город, улица, дом или описание места', 'Town, street, house or a description'],
  'location.latitude': ['Широта', 'Latitude'],
  'location.longitude': ['Долгота', 'Longitude'],
  'location.findAddress': ['Найти адрес', 'Find the address'],
  'location.searching': ['Ищу...', 'Searching…'],
  'location.applyCoords': ['Применить координаты', 'Use the coordinates'],
  'location.pickOnMap': ['Выбрать точку на карте', 'Choose a place on the map'],
  'location.hideMap': ['Скрыть карту', 'Hide the map'],
  'location.help': [
    'Если GPS недоступен, укажите адрес и нажмите «Найти адрес». Если поиск адреса не сработает, можно вставить координаты вручную.',
    'Without GPS, enter the address and press “Find the address”. If that doesn’t work, you can enter the coordinates.',
  ],
  'location.required': ['Укажите, где вы находитесь', 'Tell us where you are'],
  'location.summaryMissing': ['Не определено', 'Unknown'],
  'location.summaryManualAddress': ['Вручную: {address}', 'Entered by you: {address}'],
  'location.summaryAuto': ['Определено автоматически', 'Found automatically'],

  'step.photos': ['Фотографии', 'Photos'],

  'verify.title': ['Подтвердите номер телефона', 'Confirm your phone number'],
  'verify.body': [
    'Без этого заявку не опубликовать. Это быстро, через Telegram.',
    'You need this to publish a request. It only takes a moment, using Telegram.',
  ],
  'verify.action': ['Подтвердить телефон', 'Confirm the phone number'],

  'success.title': ['Заявка создана', 'Request created'],
  'success.body': [
    'Заявка опубликована, помощники уведомлены',
    'Your request is published, and helpers have been notified',
  ],
  'upload.sending': ['Заявка опубликована. Отправляем фото…', 'Your request is published. Sending photos…'],
  'upload.partialTitle': ['Заявка создана без фотографий', 'Request created without photos'],
  'upload.partialBody': [
    'Заявка опубликована, но изображения загрузить не удалось',
    'Your request is published, but the photos could not be uploaded',
  ],

  'error.maxImages': ['Можно добавить не больше 5 изображений', 'You can add up to 5 pictures'],
  'error.notImage': ['Можно прикрепить только изображение', 'Only pictures can be attached'],
  'error.imageFormat': [
    'Этот формат не поддерживается. Выберите JPEG, PNG, WebP или GIF.',
    'This format isn’t supported. Choose JPEG, PNG, WebP or GIF.',
  ],
  'error.imageTooLarge': [
    'Изображение слишком большое: максимум 10 МБ',
    'The picture is too large: 10 MB at most',
  ],
  'error.imageRead': ['Не удалось прочитать выбранное изображение', 'The selected picture could not be read'],
  'error.locationUnavailable': [
    'Не удалось надёжно определить местоположение',
    'We could not reliably find your location',
  ],
  'error.placeChanged': [
    'Ваше устройство показывает уже другое место. Проверьте адрес и нажмите ещё раз.',
    'Your device now shows a different location. Check the address and press again.',
  ],
  'error.latitude': [
    'Некорректная широта. Укажите число от −90 до 90.',
    'Invalid latitude. Enter a number from −90 to 90.',
  ],
  'error.longitude': [
    'Некорректная долгота. Укажите число от −180 до 180.',
    'Invalid longitude. Enter a number from −180 to 180.',
  ],
  'error.addressTooShort': [
    'Введите адрес или описание места не короче 5 символов.',
    'Enter an address or describe the place, using at least 5 characters.',
  ],
  'error.addressNotFound': [
    'Адрес не найден. Уточните его или выберите точку на карте.',
    'The address was not found. Check it, or choose a place on the map.',
  ],
  'error.geocodeUnavailable': [
    'Сервис адресов недоступен. Выберите точку на карте или введите координаты ниже.',
    'The address service is unavailable. Choose a place on the map, or enter the coordinates below.',
  ],
  'error.paused': ['Создание новых заявок временно приостановлено', 'New requests are paused for now'],
  'error.descriptionShort': [
    'Описание должно содержать не менее 10 символов',
    'The description must have at least 10 characters',
  ],
  'error.invalidResponse': [
    'Сервер не подтвердил создание заявки. Проверьте «Мои заявки» перед повтором.',
    'The service has not confirmed the request. Check “My requests” before you try again.',
  ],
  'error.problemDisabled': [
    'Выбранная категория помощи сейчас недоступна',
    'This kind of help is not available at the moment',
  ],
  'error.amountOutOfRange': [
    'Сумма вышла за текущие допустимые пределы. Проверьте её ещё раз',
    'The amount is no longer within the limits. Please check it',
  ],
  'error.dailyLimit': [
    'Достигнут лимит заявок за последние 24 часа',
    'You have reached the limit on requests in 24 hours',
  ],
  'error.invalidRequest': [
    'Проверьте описание, сумму и местоположение',
    'Check the description, the amount and the location',
  ],
  'error.signInRequired': ['Войдите в аккаунт, чтобы создать заявку', 'Sign in to create a request'],
  'error.activeRequest': [
    'У вас уже есть активная заявка. Откройте карту или «Мои заявки».',
    'You already have an open request. Go to the map or “My requests”.',
  ],
  'error.server': [
    'Сервис заявок временно недоступен. Попробуйте позже.',
    'Requests are unavailable for now. Try again later.',
  ],
  'error.network': [
    'Связь прервалась. Проверьте «Мои заявки» перед повторным созданием.',
    'The connection was lost. Check “My requests” before you create the request again.',
  ],
  'error.generic': [
    'Не удалось создать заявку. Попробуйте ещё раз.',
    'The request could not be created. Try again.',
  ],
})
