import IconDebug from '~icons/ph/bug'
import IconInfo from '~icons/ph/info'
import IconWarning from '~icons/ph/warning'
import IconError from '~icons/ph/warning-circle-fill'

/** How bad an error or a line of the log is, at a glance. */
export const levelLooks = {
  error: { tone: 'danger', icon: IconError },
  warning: { tone: 'warning', icon: IconWarning },
  info: { tone: 'brand', icon: IconInfo },
  debug: { tone: 'none', icon: IconDebug },
} as const
