import { defineTexts } from '@/lib/texts'

export const audioOutputLabel = defineTexts('call.output', {
  speaker: ['Громкая связь', 'Speaker'],
  earpiece: ['Телефон', 'Phone'],
  bluetooth: ['Bluetooth', 'Bluetooth'],
  headphones: ['Наушники', 'Headphones'],
})
