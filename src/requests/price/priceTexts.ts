import { defineTexts } from '@/lib/texts'

export default defineTexts('priceCalculator', {
  title: ['Рекомендованная цена', 'Recommended price'],
  loading: ['Рассчитываем…', 'Calculating…'],
  error: ['Не удалось рассчитать цену.', 'The price could not be calculated.'],
  recommendedAria: ['Рекомендованная сумма', 'Recommended amount'],
  rangeFrom: ['от', 'from'],
  rangeTo: ['до', 'to'],
  basePrice: ['Базовая цена', 'Base price'],
  distancePrice: ['За расстояние', 'Distance'],
  nightMultiplier: ['Ночной тариф', 'Night rate'],
  weekendMultiplier: ['Выходной тариф', 'Weekend rate'],
  adjustedMinimum: [
    'Сумма увеличена до минимально допустимой.',
    'The amount has been raised to the minimum allowed.',
  ],
  adjustedMaximum: [
    'Сумма уменьшена до максимально допустимой.',
    'The amount has been lowered to the maximum allowed.',
  ],
  tip: [
    'Это рекомендация. Окончательную цену согласуйте с помощником.',
    'This is a recommendation. Agree on the final price with your helper.',
  ],
  selectAmount: ['Выбрать сумму', 'Use this amount'],
})
