import { defineTexts } from '@/lib/texts'

export default defineTexts('cases', {
  eyebrow: ['Личные черновики', 'Private drafts'],
  scope: [
    'Здесь вы записываете, что случилось, — для себя. Помощь это не вызывает, и партнёрам ничего не уходит. Текст разбирает только включённый AI-помощник; фото он пока не смотрит, документы добавить нельзя.',
    'Here you note what happened, for yourself. It calls no help, and nothing goes to partners. Only the AI assistant reads the text, once you have turned it on; it doesn’t look at photos yet, and documents can’t be added.',
  ],
  list: ['Ваши обращения по происшествиям', 'Your notes about incidents'],
  back: ['К списку', 'To the list'],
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
    'Describe an accident, a breakdown, the need for a tow truck or a dispute with your insurer.',
  ],
  support: ['Проблема с приложением? Написать в поддержку', 'Trouble with the application? Write to support'],

  facts: ['Сведения о происшествии', 'What is known of the incident'],
  dangerLabel: ['Есть пострадавшие или угроза людям?', 'Is anybody hurt or in danger?'],
  'danger.unknown': ['Пока не знаю', 'I don’t know yet'],
  'danger.no': ['Нет', 'No'],
  'danger.yes': ['Да', 'Yes'],
  safety: [
    'Если есть пострадавшие или угроза людям — обратитесь в экстренные службы по 112. Не ждите AI и не рискуйте ради фото. Kivrel сам никого не вызывает.',
    'If anybody is hurt or in danger, call the emergency services on 112. Don’t wait for the AI, and don’t take risks for a photo. Kivrel itself calls nobody.',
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
    'What happened, what do you notice, and what have you done so far?',
  ],
  descriptionHelp: ['От 10 до 4000 символов', '10 to 4000 characters'],
  city: ['Город (необязательно)', 'City (optional)'],
  vehicle: ['Автомобиль (необязательно)', 'Car (optional)'],
  vehicleHint: ['Марка и модель', 'Make and model'],
  privateHint: [
    'Не добавляйте паспортные данные, VIN, госномер и контакты других людей. Для черновика достаточно описания ситуации.',
    'Leave out passport data, the VIN, the number plate and other people’s contacts. A description of the situation is enough.',
  ],

  save: ['Сохранить черновик', 'Save the draft'],
  saving: ['Сохраняем…', 'Saving…'],
  retrySave: ['Повторить сохранение', 'Save once more'],
  saved: ['Черновик сохранён. Никому не отправлен.', 'The draft is saved, and sent to nobody.'],
  unchanged: ['Изменений для сохранения нет.', 'There is nothing new to save.'],
  frozen: [
    'При повторе отправятся те же сведения: поля временно защищены от изменений.',
    'The very same will be sent again, so nothing can be changed until then.',
  ],
  reload: ['Загрузить свежую версию', 'Load the latest version'],

  edit: ['Редактировать', 'Edit'],
  more: ['Ещё', 'More'],
  ask: ['Спросить AI', 'Ask the AI'],
  checklist: ['Что стоит уточнить', 'Worth finding out'],
  checklistNote: [
    'Это обычный список вопросов, не ответ AI, диагноз или юридическое заключение.',
    'This is a plain list of questions, and no answer of the AI, diagnosis or legal opinion.',
  ],
  'question.accident': [
    'Что произошло и какие документы уже оформлены?',
    'What happened, and which papers have been drawn up?',
  ],
  'question.breakdown': [
    'Какие симптомы и предупреждения на панели? Автомобиль находится в безопасном месте?',
    'What do you notice, and what does the dashboard warn of? Does the car stand in a safe place?',
  ],
  'question.tow': [
    'Откуда и куда нужна перевозка? Можно ли катить автомобиль, доступны ли колёса?',
    'From where to where is it to be towed? Can the car be rolled, and can its wheels be reached?',
  ],
  'question.insurance_dispute': [
    'В чём разногласие со страховщиком? Есть ли письменный ответ и дата его получения?',
    'What does the insurer see differently? Is there a written answer, and when did it come?',
  ],

  delete: ['Удалить черновик', 'Delete the draft'],
  deleteTitle: ['Удалить этот черновик?', 'Delete this draft?'],
  deleteDescription: [
    'Сохранённое описание будет удалено без возможности восстановления. Другие обращения останутся.',
    'What you have written will be gone for good. Your other notes stay.',
  ],
  deleted: ['Черновик удалён.', 'The draft is deleted.'],
  working: ['Выполняем…', 'One moment…'],

  leaveTitle: ['Покинуть редактирование?', 'Leave the draft?'],
  leaveDescription: [
    'Несохранённый текст будет потерян. Можно отменить переход и сохранить черновик.',
    'What you haven’t saved will be lost. You can stay and save the draft.',
  ],
  leaveUncertain: [
    'Возможно, сервер уже сохранил черновик. Прежде чем создавать новый, проверьте список: после перехода повторить именно это сохранение нельзя.',
    'The service may have saved the draft already. Look at the list before you write another: once you leave, this one can’t be sent again.',
  ],
  leaveConfirm: ['Продолжить переход', 'Leave'],

  'error.load': ['Не удалось загрузить черновики', 'Your drafts could not be loaded'],
  'error.loadHint': ['Проверьте соединение и повторите.', 'Check the connection and try again.'],
  'error.input': [
    'Проверьте описание (10–4000 символов), город (2–120) и автомобиль (2–160). Необязательные поля можно оставить пустыми.',
    'Check the description (10–4000 characters), the city (2–120) and the car (2–160). What is optional can stay empty.',
  ],
  'error.conflict': [
    'На сервере уже другая версия. Ваш текст сохранён на экране. Скопируйте нужные изменения перед загрузкой свежей версии.',
    'The service already holds another version. Your text is still on this screen. Copy what you need before you load the latest version.',
  ],
  'error.missing': [
    'Черновик не найден или больше недоступен. Вернитесь к списку.',
    'The draft can’t be found or is gone. Go back to the list.',
  ],
  'error.limit': [
    'Достигнут предел — 20 черновиков. Удалите ненужные перед созданием нового.',
    'You have 20 drafts, which is the limit. Delete what you don’t need before you begin another.',
  ],
  'error.session': ['Сессия устарела. Войдите снова.', 'You are no longer signed in. Sign in again.'],
  'error.rate': [
    'Слишком много действий. Подождите немного и повторите.',
    'That was too much at once. Wait a little and try again.',
  ],
  'error.request': [
    'Не удалось выполнить действие. Ваш текст остаётся на этом экране.',
    'That didn’t work. Your text is still on this screen.',
  ],
  'error.uncertain': [
    'Сохранение не подтверждено. Повторите его с теми же данными или проверьте список перед созданием нового черновика.',
    'It isn’t certain that the draft was saved. Save the same once more, or look at the list before you write another.',
  ],
})
