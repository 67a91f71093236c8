import { defineTexts } from '@/lib/texts'

export default defineTexts('cases', {
  eyebrow: ['Личные черновики', 'Private drafts'],
  scope: [
    'Здесь вы записываете, что случилось, — для себя. Помощь это не вызывает, и партнёрам ничего не уходит. Текст разбирает только включённый AI-помощник; фото он пока не смотрит, документы добавить нельзя.',
    'Write down what happened, for your own use. This doesn’t call for help, and nothing is sent to partners. Only the AI assistant reads the text, and only if you have switched it on. It doesn’t look at photos yet, and you can’t add documents.',
  ],
  list: ['Ваши обращения по происшествиям', 'Your drafts about incidents'],
  back: ['К списку', 'Back to the list'],
  new: ['Новый черновик', 'New draft'],
  draft: ['Черновик', 'Draft'],
  version: ['Версия {version}', 'Version {version}'],
  cityMissing: ['Город не указан', 'No city given'],
  cityName: ['Город', 'City'],
  vehicleName: ['Автомобиль', 'Car'],
  notProvided: ['Не указано', 'Not given'],
  empty: ['Черновиков пока нет', 'No drafts yet'],
  emptyHint: [
    'Опишите ДТП, поломку, потребность в эвакуаторе или страховой спор.',
    'Describe an accident, a breakdown, a car that needs towing or a dispute with your insurer.',
  ],
  support: ['Проблема с приложением? Написать в поддержку', 'Problem with the app? Contact support'],

  facts: ['Сведения о происшествии', 'Details of the incident'],
  dangerLabel: ['Есть пострадавшие или угроза людям?', 'Is anybody hurt or in danger?'],
  'danger.unknown': ['Пока не знаю', 'Not sure yet'],
  'danger.no': ['Нет', 'No'],
  'danger.yes': ['Да', 'Yes'],
  safety: [
    'Если есть пострадавшие или угроза людям — обратитесь в экстренные службы по 112. Не ждите AI и не рискуйте ради фото. Kivrel сам никого не вызывает.',
    'If anybody is hurt or in danger, call the emergency services on 112. Don’t wait for the AI, and don’t take risks for a photo. Kivrel doesn’t call anybody for you.',
  ],
  call112: ['Позвонить 112', 'Call 112'],
  kindLabel: ['Что произошло?', 'What happened?'],
  'kind.accident': ['ДТП', 'Accident'],
  'kind.breakdown': ['Поломка', 'Breakdown'],
  'kind.tow': ['Нужен эвакуатор', 'Tow truck needed'],
  'kind.insurance_dispute': ['Страховой спор', 'Insurance dispute'],
  description: ['Опишите ситуацию', 'Describe the situation'],
  descriptionHint: [
    'Что произошло, какие симптомы и что уже сделано?',
    'What happened, what have you noticed, and what have you done so far?',
  ],
  descriptionHelp: ['От 10 до 4000 символов', '10 to 4000 characters'],
  city: ['Город (необязательно)', 'City (optional)'],
  vehicle: ['Автомобиль (необязательно)', 'Car (optional)'],
  vehicleHint: ['Марка и модель', 'Make and model'],
  privateHint: [
    'Не добавляйте паспортные данные, VIN, госномер и контакты других людей. Для черновика достаточно описания ситуации.',
    'Leave out passport details, the VIN, the number plate and other people’s contact details. A description of the situation is enough.',
  ],

  save: ['Сохранить черновик', 'Save the draft'],
  saving: ['Сохраняем…', 'Saving…'],
  retrySave: ['Повторить сохранение', 'Try again'],
  saved: ['Черновик сохранён. Никому не отправлен.', 'Draft saved. It hasn’t been sent to anybody.'],
  unchanged: ['Изменений для сохранения нет.', 'There are no changes to save.'],
  frozen: [
    'При повторе отправятся те же сведения: поля временно защищены от изменений.',
    'Trying again sends exactly the same details, so the fields are locked for now.',
  ],
  reload: ['Загрузить свежую версию', 'Load the latest version'],

  edit: ['Редактировать', 'Edit'],
  more: ['Ещё', 'More'],
  ask: ['Спросить AI', 'Ask the AI'],
  checklist: ['Что стоит уточнить', 'Worth finding out'],
  checklistNote: [
    'Это обычный список вопросов, не ответ AI, диагноз или юридическое заключение.',
    'This is a standard list of questions, not an AI answer, a diagnosis or a legal opinion.',
  ],
  'question.accident': [
    'Что произошло и какие документы уже оформлены?',
    'What happened, and what paperwork has been done so far?',
  ],
  'question.breakdown': [
    'Какие симптомы и предупреждения на панели? Автомобиль находится в безопасном месте?',
    'What symptoms have you noticed, and are there any warnings on the dashboard? Is the car in a safe place?',
  ],
  'question.tow': [
    'Откуда и куда нужна перевозка? Можно ли катить автомобиль, доступны ли колёса?',
    'Where is the car, and where should it be towed? Can it be rolled, and are the wheels accessible?',
  ],
  'question.insurance_dispute': [
    'В чём разногласие со страховщиком? Есть ли письменный ответ и дата его получения?',
    'What do you and the insurer disagree about? Do you have a written reply, and when did you receive it?',
  ],

  delete: ['Удалить черновик', 'Delete the draft'],
  deleteTitle: ['Удалить этот черновик?', 'Delete this draft?'],
  deleteDescription: [
    'Сохранённое описание будет удалено без возможности восстановления. Другие обращения останутся.',
    'The saved description will be permanently deleted. Your other drafts will stay.',
  ],
  deleted: ['Черновик удалён.', 'Draft deleted.'],
  working: ['Выполняем…', 'One moment…'],

  leaveTitle: ['Покинуть редактирование?', 'Leave the draft?'],
  leaveDescription: [
    'Несохранённый текст будет потерян. Можно отменить переход и сохранить черновик.',
    'Any unsaved text will be lost. You can stay and save the draft.',
  ],
  leaveUncertain: [
    'Возможно, сервер уже сохранил черновик. Прежде чем создавать новый, проверьте список: после перехода повторить именно это сохранение нельзя.',
    'The service may already have saved the draft. Check the list before you create a new one: once you leave, you can’t try saving this one again.',
  ],
  leaveConfirm: ['Продолжить переход', 'Leave'],

  'error.load': ['Не удалось загрузить черновики', 'Your drafts could not be loaded'],
  'error.loadHint': ['Проверьте соединение и повторите.', 'Check the connection and try again.'],
  'error.input': [
    'Проверьте описание (10–4000 символов), город (2–120) и автомобиль (2–160). Необязательные поля можно оставить пустыми.',
    'Check the description (10–4000 characters), the city (2–120) and the car (2–160). Optional fields can be left empty.',
  ],
  'error.conflict': [
    'На сервере уже другая версия. Ваш текст сохранён на экране. Скопируйте нужные изменения перед загрузкой свежей версии.',
    'The service already has a different version. Your text is still on this screen. Copy any changes you need before you load the latest version.',
  ],
  'error.missing': [
    'Черновик не найден или больше недоступен. Вернитесь к списку.',
    'The draft can’t be found or is no longer available. Go back to the list.',
  ],
  'error.limit': [
    'Достигнут предел — 20 черновиков. Удалите ненужные перед созданием нового.',
    'You have reached the limit of 20 drafts. Delete any you don’t need before you create a new one.',
  ],
  'error.session': ['Сессия устарела. Войдите снова.', 'You are no longer signed in. Sign in again.'],
  'error.rate': [
    'Слишком много действий. Подождите немного и повторите.',
    'Too many actions at once. Wait a little and try again.',
  ],
  'error.request': [
    'Не удалось выполнить действие. Ваш текст остаётся на этом экране.',
    'That didn’t work. Your text is still on this screen.',
  ],
  'error.uncertain': [
    'Сохранение не подтверждено. Повторите его с теми же данными или проверьте список перед созданием нового черновика.',
    'The draft may not have been saved. Try again without changing anything, or check the list before you create a new one.',
  ],
})
