import { defineTexts } from '@/lib/texts'

export default defineTexts('sos', {
  title: ['Что случилось?', 'What happened?'],
  subtitle: [
    'Нажмите — и водители рядом увидят вашу заявку с этим вознаграждением.',
    'One press, and drivers nearby will see your request with this reward.',
  ],
  anotherDriver: [
    'Новая заявка с этим вознаграждением позовёт ещё одного водителя.',
    'A new request with this reward will call one more driver.',
  ],
  configLoading: ['Загружаем условия…', 'Loading the terms…'],
  configError: ['Не удалось загрузить условия заявок.', 'The terms for requests could not be loaded.'],
  paused: ['Новые заявки временно не принимаются.', 'New requests are not accepted at the moment.'],
  placeNote: ['Место узнаем у вашего устройства.', 'We’ll get your location from your device.'],
  unavailable: ['Недоступно', 'Unavailable'],
  problemDisabled: [
    'Такие заявки сейчас не принимаются. Выберите другую проблему.',
    'Requests like this are not accepted at the moment. Choose another problem.',
  ],
  amountOutOfRange: [
    'Допустимая сумма изменилась. Создайте подробную заявку.',
    'The allowed amount has changed. Create a detailed request.',
  ],
  locationError: [
    'Не удалось точно определить, где вы. Укажите место в подробной заявке или разрешите точную геопозицию.',
    'We could not find your exact location. Enter it in a detailed request, or allow access to your precise location.',
  ],
  activeRequest: ['У вас уже есть активная заявка.', 'You already have an open request.'],
  phoneNotVerified: [
    'Сначала подтвердите номер телефона. Это можно сделать в подробной заявке.',
    'Confirm your phone number first. You can do that in the detailed request.',
  ],
  dailyLimit: [
    'На сегодня заявок больше нельзя: достигнут дневной лимит.',
    'No more requests today: you have reached the daily limit.',
  ],
  createError: [
    'Сервис не подтвердил заявку. Проверьте «Мои заявки», прежде чем повторить.',
    'The service has not confirmed the request. Check “My requests” before you try again.',
  ],
  createdVia: ['Срочная заявка, отправлена кнопкой SOS.', 'Urgent request, sent with the SOS button.'],
  created: [
    'Заявка опубликована. Водители рядом уже видят её.',
    'Your request is out. Drivers nearby can see it.',
  ],
  locationProgress: [
    'Определяем место и публикуем заявку…',
    'Finding your location and publishing the request…',
  ],
  detailedRequest: ['Подробная заявка', 'Detailed request'],
})
