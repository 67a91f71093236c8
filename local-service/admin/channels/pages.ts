/**
 * Builds the two HTML pages for connecting an Instagram or VK account. On the asking page both
 * buttons submit the same form to the account’s callback path; the one pressed adds either the
 * code or an error to the state. The return page reads these from its query, turns any error into
 * a code such as VK_OAUTH_ACCESS_DENIED, leaves the answer as JSON in sessionStorage and goes to
 * the settings, using replace so that its own address doesn’t stay in the history. The account
 * value is part of paths, codes and storage keys.
 */
type Account = 'instagram' | 'vk'

/**
 * For display only; paths and keys are built from the account value itself.
 */
const names = { instagram: 'Instagram', vk: 'ВКонтакте' }

/** Where a channel asks whether Kivrel may use an account. */
export const askingPage = (account: Account, state: string, code: string) => `<!doctype html>
<html lang="ru">
  <head>
    <meta charset="UTF-8" />
    <link rel="icon" type="image/png" sizes="32x32" href="/favicon-32.png" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>Вход — ${names[account]}</title>
    <style>
      :root { color-scheme: light dark; font: 1rem/1.45 system-ui, sans-serif; }
      form { display: grid; gap: 16px; max-width: 26rem; margin: 12vh auto; padding: 0 20px; }
      h1, p { margin: 0; }
      h1 { font-size: 1.5rem; line-height: 1.2; }
      button { min-height: 48px; font: inherit; font-weight: 600; cursor: pointer; }
    </style>
  </head>
  <body>
    <form action="/${account}-auth-callback">
      <h1>${names[account]}: разрешить доступ для Kivrel?</h1>
      <p>Kivrel сможет публиковать от имени этого аккаунта. Страницу показывает локальный сервис, настоящий аккаунт не нужен.</p>
      <input type="hidden" name="state" value="${state}" />
      ${account === 'vk' ? '<input type="hidden" name="device_id" value="local" />' : ''}
      <button name="code" value="${code}">Разрешить</button>
      <button name="error" value="access_denied">Отказать</button>
    </form>
  </body>
</html>
`

/** Where a channel sends people back to: leaves its answer in the tab, for the settings to finish the connection. */
export const returnPage = (account: Account) => `<!doctype html>
<html lang="ru">
  <head>
    <meta charset="UTF-8" />
    <link rel="icon" type="image/png" sizes="32x32" href="/favicon-32.png" />
    <meta name="referrer" content="no-referrer" />
    <title>Kivrel</title>
    <script>
      const answer = Object.fromEntries(new URLSearchParams(location.search))
      if (answer.error) answer.error = '${account.toUpperCase()}_OAUTH_ACCESS_DENIED'
      sessionStorage.setItem('kivrel:${account}:callback', JSON.stringify(answer))
      location.replace('/admin/settings')
    </script>
  </head>
</html>
`
