import { defineTexts } from '@/lib/texts'

export default defineTexts('call.output', {
  speaker: ['Громкая связь', 'Speaker'],
  earpiece: ['Телефон', 'Phone'],
  bluetooth: ['Bluetooth', 'Bluetooth'],
  headphones: ['Наушники', 'Headphones'],
})
