import { defineTexts } from '@/lib/texts'

export default defineTexts('quickMessages', {
  title: ['Быстрые', 'Quick messages'],
  helper: ['🚗 Помощник', '🚗 Helper'],
  driver: ['🆘 Водитель', '🆘 Driver'],
  close: ['Закрыть', 'Close'],
  addOwn: ['+ Добавить своё', '+ Add your own'],
  add: ['Добавить', 'Add'],
  placeholder: ['Введите сообщение...', 'Write a message…'],

  'helper.coming': ['Еду к вам!', 'I’m on my way!'],
  'helper.near': ['Уже рядом, буду через 5 минут', 'Nearly there, 5 more minutes'],
  'helper.looking': ['На месте, ищу вас', 'I’m here, looking for you'],
  'helper.where': ['Уточните адрес/ориентир', 'Please tell me the address or a landmark'],
  'helper.done': ['Готово! Удачи на дороге!', 'All done! Drive safely!'],
  'driver.roadside': ['Жду у дороги', 'I’m waiting by the road'],
  'driver.lights': ['Включил аварийку', 'My hazard lights are on'],
  'driver.bridge': ['Стою под мостом/развязкой', 'I’m under the bridge or flyover'],
  'driver.car': ['Машина серебристая', 'My car is silver'],
  'driver.thanks': ['Спасибо за помощь!', 'Thank you for your help!'],
})
