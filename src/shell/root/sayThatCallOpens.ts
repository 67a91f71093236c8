import { defineTexts } from '@/lib/texts'
import { sayMeanwhile } from '../toasts/sayMeanwhile'

const t = defineTexts('callOpening', { opening: ['📞 Вызов...', '📞 Calling…'] })

/** What a call needs comes to the device with the first one. */
export const sayThatCallOpens = <Opened>(opening: Promise<Opened>) => sayMeanwhile(t('opening'), opening)
