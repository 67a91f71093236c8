import { defineTexts } from '@/lib/texts'

/** The secret of a new token, and what agents connect with. */
export default defineTexts('adminMcp', {
  'secret.eyebrow': ['Показывается один раз', 'Shown only once'],
  'secret.title': ['Сохраните новый секрет сейчас', 'Save the new secret now'],
  'secret.body': [
    'После скрытия или ухода со страницы секрет невозможно получить повторно.',
    'Once it is hidden or you leave this page, nobody can get it back.',
  ],
  'secret.token': ['Секретный MCP-токен', 'Secret MCP token'],
  'secret.clientId': ['Идентификатор OAuth client_id:', 'OAuth client_id:'],
  'action.hideSecret': ['Скрыть секрет', 'Hide the secret'],
  'action.copyToken': ['Копировать токен', 'Copy the token'],
  'action.copyOauth': ['Копировать настройки OAuth', 'Copy the OAuth settings'],
  'notice.tokenCreated': [
    'Токен создан. Сохраните секрет: повторно он не показывается.',
    'The token has been created. Save its secret: it is not shown again.',
  ],
  'notice.tokenCopied': ['Токен скопирован.', 'The token has been copied.'],
  'notice.oauthCopied': ['Настройки OAuth скопированы.', 'The OAuth settings have been copied.'],
  'file.windows': ['Скачать файл подключения (Windows)', 'Download the connection file (Windows)'],
  'file.config': ['Скачать конфигурацию MCP (.json)', 'Download the MCP configuration (.json)'],
  'file.failed': ['Не удалось подготовить файл подключения.', 'The connection file could not be made.'],
  'file.warning': [
    'Файл подключения скачивается сразу после создания. Запустите «Kivrel MCP — <название>.cmd» двойным щелчком и перезапустите Claude Code. В .json — готовая конфигурация для других ИИ-клиентов. Оба файла содержат секрет: не пересылайте их и удалите после подключения.',
    'The connection file is downloaded as soon as the token exists. Double-click “Kivrel MCP — <name>.cmd” and restart Claude Code. The .json file holds a ready configuration for other AI clients. Both files contain the secret: send them to nobody, and delete them once you are connected.',
  ],
})
