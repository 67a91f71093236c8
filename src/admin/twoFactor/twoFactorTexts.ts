import { defineTexts } from '@/lib/texts'

export default defineTexts('adminTwoFactor', {
  title: ['Двухфакторная защита суперадмина', 'Two-factor protection of the super administrator'],
  'state.loading': ['Проверяем состояние…', 'Checking the state…'],
  'state.on': [
    'Включена. Для входа нужен код из приложения или резервный код. Критические MCP-права и опасные операции требуют код из приложения.',
    'On. Signing in takes a code from the app or a recovery code. Critical MCP rights and dangerous operations take a code from the app.',
  ],
  'state.off': [
    'Выключена. Без неё нельзя выдать MCP-права на запись и выполнять критические операции.',
    'Off. Without it no MCP rights to write can be granted, and no critical operations carried out.',
  ],

  'action.start': ['Подключить', 'Set up'],
  'action.showQr': ['Показать QR-код', 'Show the QR code'],
  'action.enable': ['Включить', 'Turn on'],
  'action.disable': ['Выключить', 'Turn off'],
  'action.confirmDisable': ['Выключить защиту', 'Turn the protection off'],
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
    'Enter the six digits that the app shows.',
  ],
  manualKey: [
    'Если сканер недоступен, введите ключ вручную:',
    'If you can’t scan it, type this key into the app:',
  ],
  warning: [
    'QR действует 10 минут. После подтверждения сохраните резервные коды: они помогут войти при потере аутентификатора.',
    'The QR code is valid for 10 minutes. Once it is confirmed, save the recovery codes: they let you in if you lose the authenticator.',
  ],
  disableHint: [
    'Для выключения нужны текущий пароль и действующий код из приложения.',
    'Turning it off takes your current password and a valid code from the app.',
  ],
  'success.enabled': ['Двухфакторная защита включена.', 'Two-factor protection is on.'],
  'success.disabled': ['Двухфакторная защита выключена.', 'Two-factor protection is off.'],

  'recovery.remaining': ['Осталось резервных кодов: {count}.', 'Recovery codes left: {count}.'],
  'recovery.window': [
    'После входа с резервным кодом у вас есть 5 минут, чтобы подключить новый аутентификатор. Потребуется текущий пароль. До подтверждения нового кода прежний аутентификатор продолжает работать.',
    'After signing in with a recovery code you have 5 minutes to set up a new authenticator. It takes your current password. Until a new code is confirmed, the old authenticator goes on working.',
  ],
  'recovery.replaceAuthenticator': ['Подключить новый аутентификатор', 'Set up a new authenticator'],
  'recovery.generate': ['Создать новый набор кодов', 'Create a new set of codes'],
  'recovery.title': ['Сохраните резервные коды', 'Save the recovery codes'],
  'recovery.saveHint': [
    'Эти 10 кодов показаны только сейчас. Храните их в надёжном месте отдельно от аутентификатора. Каждый код можно использовать один раз вместе с паролем. Новый набор отменяет прежний.',
    'These 10 codes are shown only now. Keep them in a safe place, apart from the authenticator. Each code works once, together with the password. A new set cancels the old one.',
  ],
  'recovery.download': ['Скачать коды', 'Download the codes'],
  'recovery.saved': ['Коды сохранены — скрыть', 'Codes saved — hide them'],
  'recovery.regenerateHint': [
    'Новый набор отменит все прежние резервные коды. Введите текущий пароль и код из аутентификатора.',
    'A new set cancels all earlier recovery codes. Enter your current password and a code from the authenticator.',
  ],
  'recovery.failed': [
    'Не удалось создать резервные коды. Повторите попытку.',
    'The recovery codes could not be created. Check the password and the code, and try again.',
  ],
  'recovery.unclear': [
    'Ответ сервера не пришёл, и прежние резервные коды могли перестать действовать. Создайте набор ещё раз.',
    'No answer came, and the earlier recovery codes may have stopped working. Create the set once more.',
  ],
  'recovery.unseen': [
    'Новые резервные коды созданы, но вы их не увидели: страница уже закрыта. Вернитесь к двухфакторной защите и создайте новый набор.',
    'New recovery codes have been created, but you had left the page before they came. Go back to the two-factor protection and create a new set.',
  ],
  'recovery.lost': [
    'Защита включена, но её резервные коды не дошли до вас. Создайте новый набор кодов.',
    'The protection is on, but its recovery codes have not reached you. Create a new set of codes.',
  ],

  'error.load': [
    'Не удалось проверить двухфакторную защиту.',
    'The two-factor protection could not be checked.',
  ],
  'error.setup': ['Не удалось показать QR-код.', 'The QR code could not be shown. Check the password.'],
  'error.enable': [
    'Не удалось включить двухфакторную защиту.',
    'The two-factor protection could not be turned on. Check the code.',
  ],
  'error.disable': [
    'Не удалось выключить двухфакторную защиту.',
    'The two-factor protection could not be turned off. Check the password and the code.',
  ],
  'error.unclear': [
    'Ответ сервера не пришёл. Прежде чем повторять, посмотрите, включена ли двухфакторная защита.',
    'No answer came. Before you try again, look whether the two-factor protection is on.',
  ],
  'error.noQr': [
    'Не удалось показать QR-код. Проверьте связь и повторите попытку.',
    'The QR code could not be shown. Check your connection and try again.',
  ],
})
