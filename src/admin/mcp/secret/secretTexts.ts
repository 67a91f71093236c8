import { defineTexts } from '@/lib/texts'

/** The secret of a new token, and what agents connect with. */
export default defineTexts('adminMcp', {
  'secret.eyebrow': ['Показывается один раз', 'Shown only once'],
  'secret.title': ['Сохраните новый секрет сейчас', 'Save the new secret now'],
  'secret.body': [
    'После скрытия или ухода со страницы секрет невозможно получить повторно.',
    'Once you hide the secret or leave this page, there is no way to get it back.',
  ],
  'secret.token': ['Секретный MCP-токен', 'Secret MCP token'],
  'secret.clientId': ['Идентификатор OAuth client_id:', 'OAuth client_id:'],
  'action.hideSecret': ['Скрыть секрет', 'Hide secret'],
  'action.copyToken': ['Копировать токен', 'Copy token'],
  'action.copyOauth': ['Копировать настройки OAuth', 'Copy OAuth settings'],
  'notice.tokenCreated': [
    'Токен создан. Сохраните секрет: повторно он не показывается.',
    'The token has been created. Save its secret: it won’t be shown again.',
  ],
  'notice.tokenCopied': ['Токен скопирован.', 'The token has been copied.'],
  'notice.oauthCopied': ['Настройки OAuth скопированы.', 'The OAuth settings have been copied.'],
  'file.windows': ['Скачать файл подключения (Windows)', 'Download for Windows'],
  'file.config': ['Скачать конфигурацию MCP (.json)', 'Download .json file'],
  'file.failed': ['Не удалось подготовить файл подключения.', 'The connection file could not be created.'],
  'file.warning': [
    'Файл подключения скачивается сразу после создания. Запустите «Kivrel MCP — <название>.cmd» двойным щелчком и перезапустите Claude Code. В .json — готовая конфигурация для других ИИ-клиентов. Оба файла содержат секрет: не пересылайте их и удалите после подключения.',
    'The connection file downloads as soon as the token is created. Double-click “Kivrel MCP — <name>.cmd” and restart Claude Code. The .json file contains a ready-made configuration for other AI clients. Both files contain the secret: don’t send them to anybody, and delete them once you are connected.',
  ],
})
