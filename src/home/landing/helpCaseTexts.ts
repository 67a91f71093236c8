import { defineTexts } from '@/lib/texts'

/** What each kind of help means; the page itself shows only its title. */
export default defineTexts('helpCase', {
  'battery.subtitle': ['Быстрый запуск двигателя', 'Gets the engine running'],
  'battery.description': [
    'Создайте заявку на запуск двигателя. В чате заранее уточните, есть ли у откликнувшегося провода или пусковое устройство.',
    'Create a request for a jump start. Ask in the chat beforehand whether the helper has cables or a booster.',
  ],
  'battery.jumpFromCar': ['Прикуривание от другого автомобиля', 'A jump start from another car'],
  'battery.booster': ['Запуск с помощью пускового устройства', 'A start with a booster'],
  'battery.batteryCheck': ['Проверка состояния аккумулятора', 'A check of the battery'],
  'battery.replacementAdvice': ['Рекомендации по замене аккумулятора', 'Advice on a new battery'],

  'fuel.subtitle': ['Доставка бензина или дизеля', 'Petrol or diesel brought to you'],
  'fuel.description': [
    'Создайте заявку на доставку топлива и укажите его тип и объём. Детали и стоимость согласуются с помощником до выезда.',
    'Create a request for fuel and say which kind and how much. You agree on details and price before the helper sets off.',
  ],
  'fuel.petrolGrades': ['Доставка бензина АИ-92, АИ-95 или АИ-98', 'Petrol: 92, 95 or 98 octane'],
  'fuel.diesel': ['Доставка дизельного топлива', 'Diesel'],
  'fuel.canister': ['Канистра объёмом от 5 до 20 литров', 'A canister of 5 to 20 litres'],
  'fuel.refuel': ['Помощь с заправкой', 'Help with filling up'],

  'tire.subtitle': ['Замена или ремонт шины', 'A tyre changed or mended'],
  'tire.description': [
    'Опишите состояние колеса и наличие запаски. В чате можно уточнить, есть ли у помощника нужный домкрат, насос или ремкомплект.',
    'Describe the wheel and say whether you have a spare. Ask in the chat whether the helper has the right jack, pump or repair kit.',
  ],
  'tire.spare': ['Замена колеса на запасное', 'The spare wheel put on'],
  'tire.puncture': ['Ремонт небольшого прокола', 'A small puncture mended'],
  'tire.inflate': ['Подкачка колеса', 'The tyre pumped up'],
  'tire.jack': ['Помощь с домкратом', 'Help with the jack'],

  'towing.subtitle': ['Транспортировка автомобиля', 'Your car taken where it must go'],
  'towing.description': [
    'Укажите тип автомобиля, его состояние и куда нужна буксировка. Способ, маршрут и безопасность перевозки нужно согласовать до начала.',
    'Say what car it is, what state it is in and where it must go. Agree on the way of towing, the route and safety before you start.',
  ],
  'towing.flexible': ['Буксировка на гибкой сцепке', 'Towing with a rope'],
  'towing.rigid': ['Буксировка на жёсткой сцепке', 'Towing with a bar'],
  'towing.upTo50': ['Маршрут до 50 км по договорённости', 'Up to 50 km, as agreed'],
  'towing.repairShop': ['Помощь с выбором автосервиса', 'Help with choosing a garage'],

  'sober_driver.subtitle': ['Довезём вас и ваш авто', 'You and your car get home'],
  'sober_driver.description': [
    'Не садитесь за руль после алкоголя. В заявке укажите маршрут, а перед передачей автомобиля проверьте документы и договоритесь об условиях.',
    'Don’t drive after drinking. Give the route in your request, and check the driver’s papers and agree on the terms before you hand over the car.',
  ],
  'sober_driver.verifyDriver': [
    'Проверка прав и личности водителя',
    'A check of the driver’s licence and identity',
  ],
  'sober_driver.driveHome': ['Поездка домой вместе с вашим автомобилем', 'A ride home in your own car'],
  'sober_driver.chatTerms': ['Фиксация условий в чате', 'The terms written down in the chat'],
  'sober_driver.availability': ['Доступность зависит от откликов', 'Depends on who answers'],

  'other.subtitle': ['Любая помощь на дороге', 'Any help on the road'],
  'other.description': [
    'Если ситуация не подходит под готовую категорию, опишите её своими словами. Помощники сами оценят, могут ли они безопасно помочь.',
    'If nothing else fits, describe the situation in your own words. Helpers judge for themselves whether they can help safely.',
  ],
  'other.minorRepair': ['Мелкий ремонт на месте', 'Small repairs on the spot'],
  'other.lockKey': ['Помощь с замком или ключом', 'Help with a lock or a key'],
  'other.bulbsFuses': ['Замена ламп и предохранителей', 'New bulbs and fuses'],
  'other.advice': ['Консультация по автомобилю', 'Advice on your car'],

  included: ['Что включено', 'What it includes'],
  averagePrice: ['Средняя цена', 'Usual price'],
  priceAgreed: ['По договорённости', 'As you agree'],
  waitTime: ['Время ожидания', 'Waiting time'],
  timeResponses: ['Зависит от откликов', 'Depends on who answers'],
  createRequest: ['🚀 Создать заявку', '🚀 Create a request'],
  openOnMap: ['🗺️ Посмотреть на карте', '🗺️ Look at the map'],
})
