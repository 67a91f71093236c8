import { defineTexts } from '@/lib/texts'

/** What each kind of help means; the page itself shows only its title. */
export default defineTexts('helpCase', {
  'battery.subtitle': ['Быстрый запуск двигателя', 'Gets the engine running'],
  'battery.description': [
    'Создайте заявку на запуск двигателя. В чате заранее уточните, есть ли у откликнувшегося провода или пусковое устройство.',
    'Create a request for a jump start. Ask in the chat beforehand whether the helper has jump leads or a booster pack.',
  ],
  'battery.jumpFromCar': ['Прикуривание от другого автомобиля', 'A jump start from another car'],
  'battery.booster': ['Запуск с помощью пускового устройства', 'A start with a booster pack'],
  'battery.batteryCheck': ['Проверка состояния аккумулятора', 'A battery check'],
  'battery.replacementAdvice': ['Рекомендации по замене аккумулятора', 'Advice on replacing the battery'],

  'fuel.subtitle': ['Доставка бензина или дизеля', 'Petrol or diesel delivered'],
  'fuel.description': [
    'Создайте заявку на доставку топлива и укажите его тип и объём. Детали и стоимость согласуются с помощником до выезда.',
    'Create a request for fuel and say what type and how much you need. Agree the details and price with the helper before they set off.',
  ],
  'fuel.petrolGrades': ['Доставка бензина АИ-92, АИ-95 или АИ-98', 'Petrol: 92, 95 or 98 octane'],
  'fuel.diesel': ['Доставка дизельного топлива', 'Diesel'],
  'fuel.canister': ['Канистра объёмом от 5 до 20 литров', 'A fuel can of 5 to 20 litres'],
  'fuel.refuel': ['Помощь с заправкой', 'Help with refuelling'],

  'tire.subtitle': ['Замена или ремонт шины', 'Tyre change or repair'],
  'tire.description': [
    'Опишите состояние колеса и наличие запаски. В чате можно уточнить, есть ли у помощника нужный домкрат, насос или ремкомплект.',
    'Describe the wheel and say whether you have a spare. Ask in the chat whether the helper has the right jack, pump or repair kit.',
  ],
  'tire.spare': ['Замена колеса на запасное', 'Fitting the spare wheel'],
  'tire.puncture': ['Ремонт небольшого прокола', 'Repairing a small puncture'],
  'tire.inflate': ['Подкачка колеса', 'Pumping up the tyre'],
  'tire.jack': ['Помощь с домкратом', 'Help with the jack'],

  'towing.subtitle': ['Транспортировка автомобиля', 'Transport for your car'],
  'towing.description': [
    'Укажите тип автомобиля, его состояние и куда нужна буксировка. Способ, маршрут и безопасность перевозки нужно согласовать до начала.',
    'Say what type of car it is, what condition it is in and where it needs to go. Agree how it will be towed, the route and safety before you start.',
  ],
  'towing.flexible': ['Буксировка на гибкой сцепке', 'Towing with a rope'],
  'towing.rigid': ['Буксировка на жёсткой сцепке', 'Towing with a rigid bar'],
  'towing.upTo50': ['Маршрут до 50 км по договорённости', 'Up to 50 km, as agreed'],
  'towing.repairShop': ['Помощь с выбором автосервиса', 'Help with choosing a garage'],

  'sober_driver.subtitle': ['Довезём вас и ваш авто', 'We’ll drive you home'],
  'sober_driver.description': [
    'Не садитесь за руль после алкоголя. В заявке укажите маршрут, а перед передачей автомобиля проверьте документы и договоритесь об условиях.',
    'Don’t drive after drinking. Give the route in your request. Before you hand over the car, check the driver’s documents and agree the terms.',
  ],
  'sober_driver.verifyDriver': [
    'Проверка прав и личности водителя',
    'Checking the driver’s licence and identity',
  ],
  'sober_driver.driveHome': ['Поездка домой вместе с вашим автомобилем', 'A ride home in your own car'],
  'sober_driver.chatTerms': ['Фиксация условий в чате', 'Terms put in writing in the chat'],
  'sober_driver.availability': ['Доступность зависит от откликов', 'Availability depends on offers'],

  'other.subtitle': ['Любая помощь на дороге', 'Any help on the road'],
  'other.description': [
    'Если ситуация не подходит под готовую категорию, опишите её своими словами. Помощники сами оценят, могут ли они безопасно помочь.',
    'If nothing else fits, describe the situation in your own words. Helpers judge for themselves whether they can help safely.',
  ],
  'other.minorRepair': ['Мелкий ремонт на месте', 'Minor repairs on the spot'],
  'other.lockKey': ['Помощь с замком или ключом', 'Help with a lock or a key'],
  'other.bulbsFuses': ['Замена ламп и предохранителей', 'New bulbs and fuses'],
  'other.advice': ['Консультация по автомобилю', 'Advice on your car'],

  included: ['Что включено', 'What it includes'],
  averagePrice: ['Средняя цена', 'Usual price'],
  priceAgreed: ['По договорённости', 'To be agreed'],
  waitTime: ['Время ожидания', 'Waiting time'],
  timeResponses: ['Зависит от откликов', 'Depends on offers'],
  createRequest: ['🚀 Создать заявку', '🚀 Create a request'],
  openOnMap: ['🗺️ Посмотреть на карте', '🗺️ View the map'],
})
