import IconFine from '~icons/ph/check-circle-fill'
import IconUnknown from '~icons/ph/hourglass'
import IconWrong from '~icons/ph/warning-circle-fill'

export const conditionLooks = {
  ok: { tone: 'success', icon: IconFine },
  warning: { tone: 'warning', icon: IconWrong },
  critical: { tone: 'danger', icon: IconWrong },
  unknown: { tone: 'none', icon: IconUnknown },
} as const
