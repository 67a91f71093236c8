import { defineTexts } from '@/lib/texts'

export default defineTexts('adminUsers', {
  'editor.eyebrow': ['Точная правка профиля', 'Profile'],
  'editor.title': ['Редактирование пользователя', 'Edit user'],
  'editor.text': ['Сохраняется только то, что вы измените.', 'Only what you change is saved.'],
  'editor.save': ['Сохранить изменения', 'Save changes'],
  'editor.saving': ['Сохраняем…', 'Saving…'],
  'editor.invalid': [
    'Проверьте обязательные поля, телефон, рейтинг и срок премиум-статуса.',
    'Check the required fields, phone number, rating and Premium end date.',
  ],
  'editor.stale': [
    'Данные списка изменились. Откройте редактор повторно.',
    'The data has since changed. Open the editor again.',
  ],

  'field.name': ['Полное имя', 'Full name'],
  'field.email': ['Электронная почта', 'Email'],
  'field.phone': ['Телефон', 'Phone'],
  'field.phoneHint': ['+79000000000 — пример', '+79000000000, for example'],
  'field.rating': ['Рейтинг от 0 до 5', 'Rating from 0 to 5'],
  'field.helps': ['Количество оказанных помощей', 'Drivers helped'],
  'field.premium': ['Премиум-статус', 'Premium status'],
  'field.premiumExpiry': ['Действует до', 'Valid until'],
  'field.carBrand': ['Марка автомобиля', 'Car make'],
  'field.carModel': ['Модель автомобиля', 'Car model'],
  'field.carNumber': ['Государственный номер', 'Number plate'],
  'field.active': ['Аккаунт активен', 'The account is active'],
  'field.verified': ['Пользователь верифицирован', 'The user is verified'],

  'rule.name': ['Введите имя', 'Enter a name'],
  'rule.email': ['Введите адрес вида name@example.com', 'Enter an address like name@example.com'],
  'rule.phone': [
    'От 10 до 12 цифр без пробелов, можно с «+»',
    '10 to 12 digits with no spaces; a leading + is fine',
  ],
  'rule.rating': ['От 0 до 5, например 4,75', 'From 0 to 5, for example 4.75'],
  'rule.helps': ['Целое число от 0', 'A whole number from 0'],
  'rule.date': ['Такого дня нет', 'This date doesn’t exist'],

  'refusal.EMAIL_EXISTS': ['Этот адрес уже у другого аккаунта', 'Another account already has this address'],
  'refusal.PHONE_EXISTS': ['Этот номер уже у другого аккаунта', 'Another account already has this number'],

  'operation.updated': ['Профиль пользователя обновлён', 'The profile has been saved'],
  'operation.updateFailed': ['Не удалось обновить профиль пользователя', 'The profile could not be saved'],
  'operation.verified': ['Верификация пользователя подтверждена', 'The user is verified'],
  'operation.unverified': ['Верификация пользователя снята', 'The user is no longer verified'],
  'operation.verificationFailed': [
    'Не удалось изменить верификацию пользователя',
    'The verification could not be changed',
  ],
  'operation.unconfirmed': [
    'Не удалось подтвердить изменение. Обновите список перед повтором.',
    'The change could not be confirmed. Refresh the list before you try again.',
  ],
})
