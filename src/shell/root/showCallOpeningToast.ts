import { defineTexts } from '@/lib/texts'
import { showToastWhile } from '../toasts/showToastWhile'

const t = defineTexts('callOpening', { opening: ['📞 Вызов...', '📞 Calling…'] })

/** What a call needs comes to the device with the first one. */
export const showCallOpeningToast = <Opened>(opening: Promise<Opened>) =>
  showToastWhile(t('opening'), opening)
