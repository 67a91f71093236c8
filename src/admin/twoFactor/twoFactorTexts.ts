import { defineTexts } from '@/lib/texts'

export default defineTexts('adminTwoFactor', {
  title: ['Двухфакторная защита суперадмина', 'Super admin two-factor authentication'],
  'state.loading': ['Проверяем состояние…', 'Checking status…'],
  'state.on': [
    'Включена. Для входа нужен код из приложения или резервный код. Критические MCP-права и опасные операции требуют код из приложения.',
    'On. To sign in, you need a code from the app or a recovery code. Critical MCP rights and dangerous operations require a code from the app.',
  ],
  'state.off': [
    'Выключена. Без неё нельзя выдать MCP-права на запись и выполнять критические операции.',
    'Off. Without it, you can’t grant MCP write rights or carry out critical operations.',
  ],

  'action.start': ['Подключить', 'Set up'],
  'action.showQr': ['Показать QR-код', 'Show QR code'],
  'action.enable': ['Включить', 'Turn on'],
  'action.disable': ['Выключить', 'Turn off'],
  'action.confirmDisable': ['Выключить защиту', 'Turn off protection'],
  'action.cancel': ['Отмена', 'Cancel'],
  'field.password': ['Текущий пароль', 'Current password'],
  'field.code': ['Код из приложения', 'Code from the app'],

  qrAlt: ['QR-код для приложения-аутентификатора', 'QR code for the authenticator app'],
  'step.install': [
    'Установите на телефон Яндекс Ключ или Google Authenticator.',
    'Install Yandex Key or Google Authenticator on your phone.',
  ],
  'step.scan': [
    'В приложении нажмите «Добавить» и отсканируйте QR-код.',
    'In the app, press “Add” and scan the QR code.',
  ],
  'step.code': [
    'Введите шесть цифр, которые показывает приложение.',
    'Enter the six digits shown in the app.',
  ],
  manualKey: [
    'Если сканер недоступен, введите ключ вручную:',
    'If you can’t scan it, enter this key in the app:',
  ],
  warning: [
    'QR действует 10 минут. После подтверждения сохраните резервные коды: они помогут войти при потере аутентификатора.',
    'The QR code is valid for 10 minutes. After confirming, save the recovery codes: you can use them to sign in if you lose the authenticator.',
  ],
  disableHint: [
    'Для выключения нужны текущий пароль и действующий код из приложения.',
    'To turn it off, you need your current password and a valid code from the app.',
  ],
  'success.enabled': ['Двухфакторная защита включена.', 'Two-factor authentication is on.'],
  'success.disabled': ['Двухфакторная защита выключена.', 'Two-factor authentication is off.'],

  'recovery.remaining': ['Осталось резервных кодов: {count}.', 'Recovery codes left: {count}.'],
  'recovery.window': [
    'После входа с резервным кодом у вас есть 5 минут, чтобы подключить новый аутентификатор. Потребуется текущий пароль. До подтверждения нового кода прежний аутентификатор продолжает работать.',
    'After signing in with a recovery code, you have 5 minutes to set up a new authenticator. You will need your current password. The old authenticator keeps working until a new code is confirmed.',
  ],
  'recovery.replaceAuthenticator': ['Подключить новый аутентификатор', 'Set up a new authenticator'],
  'recovery.generate': ['Создать новый набор кодов', 'Create a new set of codes'],
  'recovery.title': ['Сохраните резервные коды', 'Save the recovery codes'],
  'recovery.saveHint': [
    'Эти 10 кодов показаны только сейчас. Храните их в надёжном месте отдельно от аутентификатора. Каждый код можно использовать один раз вместе с паролем. Новый набор отменяет прежний.',
    'These 10 codes are shown only now. Keep them in a safe place, away from the authenticator. Each code can be used once, together with your password. A new set cancels the old one.',
  ],
  'recovery.download': ['Скачать коды', 'Download codes'],
  'recovery.saved': ['Коды сохранены — скрыть', 'Codes saved — hide them'],
  'recovery.regenerateHint': [
    'Новый набор отменит все прежние резервные коды. Введите текущий пароль и код из аутентификатора.',
    'A new set will cancel all earlier recovery codes. Enter your current password and a code from the authenticator.',
  ],
  'recovery.failed': [
    'Не удалось создать резервные коды. Повторите попытку.',
    'The recovery codes could not be created. Check the password and the code, and try again.',
  ],
  'recovery.unclear': [
    'Ответ сервера не пришёл, и прежние резервные коды могли перестать действовать. Создайте набор ещё раз.',
    'The service didn’t reply, and your earlier recovery codes may have stopped working. Create the set again.',
  ],
  'recovery.unseen': [
    'Новые резервные коды созданы, но вы их не увидели: страница уже закрыта. Вернитесь к двухфакторной защите и создайте новый набор.',
    'New recovery codes have been created, but you left the page before they were shown. Go back to two-factor authentication and create a new set.',
  ],
  'recovery.lost': [
    'Защита включена, но её резервные коды не дошли до вас. Создайте новый набор кодов.',
    'Two-factor authentication is on, but you didn’t receive the recovery codes. Create a new set of codes.',
  ],

  'error.load': [
    'Не удалось проверить двухфакторную защиту.',
    'Two-factor authentication could not be checked.',
  ],
  'error.setup': ['Не удалось показать QR-код.', 'The QR code could not be shown. Check the password.'],
  'error.enable': [
    'Не удалось включить двухфакторную защиту.',
    'Two-factor authentication could not be turned on. Check the code.',
  ],
  'error.disable': [
    'Не удалось выключить двухфакторную защиту.',
    'Two-factor authentication could not be turned off. Check the password and the code.',
  ],
  'error.unclear': [
    'Ответ сервера не пришёл. Прежде чем повторять, посмотрите, включена ли двухфакторная защита.',
    'The service didn’t reply. Before you try again, check whether two-factor authentication is on.',
  ],
  'error.noQr': [
    'Не удалось показать QR-код. Проверьте связь и повторите попытку.',
    'The QR code could not be shown. Check your connection and try again.',
  ],
})
