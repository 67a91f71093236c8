import { defineTexts } from '@/lib/texts'

export default defineTexts('map.fuel', {
  station: ['АЗС', 'Petrol station'],
  'kind.92': ['АИ-92', 'AI-92'],
  'kind.95': ['АИ-95', 'AI-95'],
  'kind.98': ['АИ-98', 'AI-98'],
  'kind.100': ['АИ-100', 'AI-100'],
  'kind.dt': ['ДТ', 'Diesel'],
  'kind.lpg': ['Пропан', 'LPG'],
  'kind.cng': ['Метан', 'CNG'],
  typesUnknown: ['Виды топлива не указаны', 'Fuel types unknown'],
  hours: ['Часы работы', 'Opening hours'],
  alwaysOpen: ['Круглосуточно', '24 hours a day'],
  hoursUnknown: ['Часы работы не указаны', 'Opening hours unknown'],
  availabilityUnknown: [
    'Наличие топлива и цены уточняйте на АЗС.',
    'Check with the station for fuel availability and prices.',
  ],
  'stock.available': ['По отметкам водителей топливо есть.', 'Drivers say there is fuel.'],
  'stock.limited': ['По отметкам водителей топливо есть с ограничениями.', 'Drivers say fuel is limited.'],
  'stock.unavailable': ['По отметкам водителей топлива нет.', 'Drivers say there is no fuel.'],
  'stock.kind.available': ['есть', 'yes'],
  'stock.kind.limited': ['ограничено', 'limited'],
  'stock.kind.unavailable': ['нет', 'no'],
  'stock.queue': ['Водители сообщают об очереди.', 'Drivers report a queue.'],
  pricesUnknown: ['Цены на карточке не указаны.', 'No prices are listed here.'],
})
