import { defineTexts } from '@/lib/texts'

export default defineTexts('nav.signal', {
  lost: ['Нет сигнала', 'No signal'],
  predicted: ['Предсказание', 'Prediction'],
  network: ['Сеть', 'Network'],
  satellites: ['GPS', 'GPS'],
  wifi: ['WiFi', 'WiFi'],
  rough: ['Низкая точность', 'Low accuracy'],
})
