import type { CaseKind } from '../../src/assistant/cases/caseFacts'
import { distanceKm } from '../town/distance'
import type { AssistanceCase } from './cases/case'
import {
  callEmergency,
  createDraft,
  openScreen,
  sendMessage,
  startCall,
  startRoute,
  type EmergencyService,
  type Proposal,
} from './proposals'
import { destinationIn, mentions, messageIn, personIn, screenIn, type Question } from './question'

type InBoth = readonly [russian: string, english: string]

interface Answer {
  text: InBoth
  proposal?: Proposal
}

interface Row {
  /** What a word of the question begins with. */
  words: string
  /** Without an answer the next row has a try. */
  answer: (question: Question) => Answer | undefined
  /** It begins with the asker's own car, if they allow that. */
  isAboutCar?: boolean
  /** It can only be given to those who let the assistant see whom they know. */
  needsContacts?: boolean
}

const inLanguageOf = ({ locale }: Question, [russian, english]: InBoth) =>
  locale === 'en' ? english : russian

/** The answer to a question, by the first words in it that are known here. */
export function answerTo(question: Question) {
  for (const { words, answer, ...kind } of rows) {
    const found = mentions(question.text, words) && answer(question)
    if (!found) continue
    const { text, proposal } = found
    return { text: inLanguageOf(question, text), proposals: proposal ? [proposal] : [], ...kind }
  }
  return { text: inLanguageOf(question, anythingElse), proposals: [] }
}

/** A description for a new request: what its author has seen, else a sentence for the category. */
export function describe(question: Question) {
  const { text } = question
  const seen = /(?:наблюдения|noticed)[^:]*:\s*(\S.*)$/isu.exec(text)?.[1]
  const category = /(?:текущая категория|chosen now)[^:]*:([^.]*)/iu.exec(text)?.[1] ?? text
  const problem = Object.values(problems).find(({ words }) => mentions(category, words))
  const sentence = problem?.description ?? ['Нужна помощь с машиной.', 'I need help with my car.']
  return (seen ?? inLanguageOf(question, sentence)).trim().slice(0, 500)
}

const kinds: Record<CaseKind, InBoth> = {
  accident: [
    '**ДТП.** Что делать дальше:\n1. Проверьте, нет ли пострадавших, и поставьте **знак**.\n2. Снимите машины, следы и номера.\n3. Оформите происшествие и сохраните копии бумаг.',
    '**An accident.** What to do next:\n1. See whether anybody is hurt, and set up the **warning triangle**.\n2. Take photos of the cars, the traces and the number plates.\n3. Have the accident recorded and keep copies of the papers.',
  ],
  breakdown: [
    '**Поломка.** Что делать дальше:\n1. Уведите машину с дороги и включите **аварийные огни**.\n2. Запишите, какие лампы горят и что вы слышите.\n3. Создайте заявку или вызовите мастера.',
    '**A breakdown.** What to do next:\n1. Get the car off the road and switch on the **hazard lights**.\n2. Note which lamps are on and what you hear.\n3. Create a request or call a mechanic.',
  ],
  tow: [
    '**Буксировка.** Что делать дальше:\n1. Найдите **буксирную проушину** и трос.\n2. Узнайте, можно ли буксировать вашу коробку передач.\n3. Решите, куда везти машину, и создайте заявку.',
    '**A tow.** What to do next:\n1. Find the **towing eye** and the rope.\n2. Find out whether your gearbox may be towed.\n3. Decide where the car should go, and create a request.',
  ],
  insurance_dispute: [
    '**Спор со страховой.** Что делать дальше:\n1. Соберите полис, фото и **бумаги о происшествии**.\n2. Попросите письменный ответ с причиной отказа.\n3. Подайте претензию и сохраните её копию.',
    '**A dispute with the insurer.** What to do next:\n1. Gather the policy, photos and **papers of the accident**.\n2. Ask for a written answer with the reason.\n3. File a complaint and keep a copy.',
  ],
}

/** What somebody can do next about an incident. */
export const adviseOn = ({ kind }: AssistanceCase, question: Question) => inLanguageOf(question, kinds[kind])

interface Problem {
  words: string
  price: number
  description: InBoth
}

/** What drivers can help with, as a request would describe it. */
const problems = {
  battery: {
    words: 'аккумулят заводи прикур стартер battery start',
    price: 700,
    description: [
      'Сел аккумулятор, машина не заводится. Нужно прикурить.',
      "The battery is flat and the car won't start. I need a jump-start.",
    ],
  },
  fuel: {
    words: 'бензин топлив заправ fuel petrol',
    price: 1000,
    description: [
      'Закончилось топливо. Нужно немного, чтобы доехать до заправки.',
      'I have run out of fuel and need a little to reach a filling station.',
    ],
  },
  tire: {
    words: 'колес прокол шин tyre tire wheel',
    price: 800,
    description: ['Пробито колесо. Нужна помощь с заменой.', 'I have a flat tyre and need help changing it.'],
  },
  towing: {
    words: 'буксир эвакуатор кювет tow',
    price: 1500,
    description: [
      'Машина не едет. Нужна буксировка.',
      "The car doesn't drive any more. It needs to be towed.",
    ],
  },
} satisfies Record<string, Problem>

/** Advice on a problem, and a request to ask others for help with it. */
function helpWith(type: keyof typeof problems, advice: InBoth | ((question: Question) => InBoth)): Row {
  const { words, price, description } = problems[type]
  return {
    words,
    isAboutCar: true,
    answer: question => ({
      text: typeof advice === 'function' ? advice(question) : advice,
      proposal: createDraft(type, price, inLanguageOf(question, description)),
    }),
  }
}

const advice = (words: string, ...text: InBoth): Row => ({ words, answer: () => ({ text }) })

const emergency = (words: string, service: EmergencyService, ...text: InBoth): Row => ({
  words,
  answer: () => ({ text, proposal: callEmergency(service) }),
})

const getOut: InBoth = [
  '**Выйдите из машины** и отведите всех подальше. Не открывайте капот. Звоните спасателям.',
  '**Get out of the car** and take everybody well away from it. Keep the bonnet shut. Call the rescuers.',
]

const anythingElse: InBoth = [
  'Расскажите подробнее:\n- Что с машиной?\n- Где вы стоите?\n- Что вы уже пробовали?',
  'Please tell me more:\n- What is wrong with the car?\n- Where are you?\n- What have you tried already?',
]

function nearestStation({ state, user }: Question): InBoth {
  const { position } = user.hidden
  const stations = state.fuelStations.filter(({ availability }) => availability?.status !== 'unavailable')
  const [nearest] = stations
    .map(station => ({ ...station, km: position ? distanceKm(position, station) : NaN }))
    .sort((one, other) => one.km - other.km)
  if (!nearest || !position) {
    return ['Ближайшую заправку покажет **карта**.', 'The **map** shows the nearest filling station.']
  }
  const { name, brand, km } = nearest
  return [
    `Ближайшая заправка — **${name || brand}**, ${String(km).replace('.', ',')} км.`,
    `The nearest filling station is **${name || brand}**, ${km} km away.`,
  ]
}

/** The first one counts that has a known word and an answer. */
const rows: Row[] = [
  emergency('пожар пламя дым fire smoke', 'fire', ...getOut),
  {
    ...advice(
      'ламп значок значк индикатор чек lamp check',
      '**Красная** — остановитесь и заглушите мотор.\n**Жёлтая** — можно осторожно доехать до сервиса.',
      '**Red**: stop and switch the engine off.\n**Yellow**: you can drive gently to a garage.',
    ),
    isAboutCar: true,
  },
  emergency('горит загорел', 'fire', ...getOut),
  emergency('газом газа', 'gas', ...getOut),
  emergency(
    'пострада ранен кров скорую скорая injur ambulance',
    'ambulance',
    '1. Вызовите **скорую**.\n2. Прижмите кровоточащую рану чистой тканью.\n3. Не переносите человека, если рядом нет опасности, и оставайтесь с ним.',
    '1. Call an **ambulance**.\n2. Press a clean cloth on a bleeding wound.\n3. Unless there is danger nearby, leave the person where they are, and stay with them.',
  ),
  emergency(
    'украл угнал напал полици stolen police',
    'police',
    'Полиция спросит:\n- **Где и когда** это случилось\n- Марку, цвет и номер машины\n- Что вы видели',
    'The police will ask you:\n- **Where and when** it happened\n- Make, colour and number of the car\n- What you have seen',
  ),
  emergency(
    'авари дтп столкн accident crash',
    'emergency',
    '1. Включите аварийные огни и поставьте **знак**.\n2. Снимите машины и место на телефон.\n3. Обменяйтесь данными документов.\n\nЕсть пострадавшие? Звоните сразу.',
    '1. Switch on the hazard lights and set up the **warning triangle**.\n2. Take photos of the cars and the place.\n3. Exchange the details of your papers.\n\nIs anybody injured? Call at once.',
  ),
  {
    words: 'позвон набери call',
    needsContacts: true,
    answer(question) {
      const person = personIn(question)
      if (!person) return
      const { full_name: name } = person
      const proposal = startCall(person, mentions(question.text, 'видео video'))
      return { text: [`Могу позвонить: ${name}.`, `I can call ${name}.`], proposal }
    },
  },
  {
    words: 'напиши сообщи передай write',
    needsContacts: true,
    answer(question) {
      const person = personIn(question)
      if (!person) return
      const message = messageIn(question) ?? 'Здравствуйте! Нужна помощь с машиной.'
      return {
        text: ['Проверьте текст и отправьте.', 'Check the text and send it.'],
        proposal: sendMessage(question.state, question.user, person, message),
      }
    },
  },
  {
    words: 'маршрут доехать проехать route',
    answer(question) {
      const destination = destinationIn(question)
      if (!destination) return
      return { text: ['Открою навигатор.', 'I will open the navigator.'], proposal: startRoute(destination) }
    },
  },
  {
    words: 'открой покажи open show',
    answer(question) {
      const screen = screenIn(question)
      return screen && { text: ['Это здесь.', 'Here it is.'], proposal: openScreen(screen) }
    },
  },
  helpWith('battery', [
    'Машину можно **прикурить** от другой:\n1. Плюс к плюсу.\n2. Минус — на металл вдали от батареи.\n3. Заведите сначала машину помощника.',
    'Another car can give yours a **jump-start**:\n1. Plus to plus.\n2. Minus to bare metal away from the battery.\n3. Start the helping car first.',
  ]),
  { ...helpWith('fuel', nearestStation), isAboutCar: false },
  helpWith('tire', [
    '1. Поставьте машину на ровное место и затяните **ручник**.\n2. Ослабьте гайки, потом поднимите машину.\n3. Смените колесо и затяните гайки крест-накрест.',
    '1. Stand on level ground and pull the **handbrake**.\n2. Loosen the nuts, then lift the car.\n3. Change the wheel and tighten the nuts crosswise.',
  ]),
  helpWith('towing', [
    'Приготовьте:\n- **Трос** и буксирную проушину\n- Ключи и документы\n- Адрес, куда везти\n\nС автоматической коробкой лучше вызвать эвакуатор.',
    'Have ready:\n- The **tow rope** and the towing eye\n- Keys and papers\n- The address to go to\n\nWith an automatic gearbox a tow truck is better.',
  ]),
  {
    ...advice(
      'перегре кипит закип антифриз overheat',
      '1. Остановитесь и заглушите мотор.\n2. Включите **печку** на полную.\n3. **Не открывайте крышку**, пока мотор горячий.',
      '1. Stop and switch the engine off.\n2. Turn the **heater** up fully.\n3. **Keep the cap shut** while the engine is hot.',
    ),
    isAboutCar: true,
  },
  advice(
    'поездк дорогу зим отпуск trip winter',
    '## Проверьте\n- Давление в шинах\n- Масло и омыватель\n- Свет\n\n## Возьмите с собой\n- Провода и трос\n- **Тёплые вещи** и воду\n- Зарядку для телефона',
    '## Check\n- Tyre pressure\n- Oil and washer fluid\n- Lights\n\n## Take along\n- Jump leads and a tow rope\n- **Warm clothes** and water\n- A charger for your phone',
  ),
  advice(
    'штраф пдд правил скорост fine speed',
    'Проверить штраф можно на **Госуслугах** или сайте ГИБДД по номеру машины.\n\nНе согласны? Подайте жалобу: куда и до какого дня, написано в постановлении.',
    "You can look a fine up at **Gosuslugi** or on the traffic police's site by the number of your car.\n\nYou don't agree? Appeal: the decision says where and until when.",
  ),
  {
    words: 'kivrel приложени помощ заявк help',
    answer: () => ({
      text: [
        '1. Создайте **заявку**: что случилось и где вы.\n2. Водители рядом предложат помощь.\n3. Выберите помощника и следите за ним на карте.\n4. Подтвердите, что помощь получена.',
        '1. Create a **request**: what has happened and where you are.\n2. Drivers nearby offer their help.\n3. Choose a helper and follow them on the map.\n4. Confirm that you have been helped.',
      ],
      proposal: openScreen('my-requests'),
    }),
  },
  {
    ...advice(
      'авто машин двигател мотор тормоз масл car engine brake oil',
      'Опишите подробнее:\n- Что вы **слышите**, видите или чувствуете?\n- Когда это началось?\n- Горят ли лампы на панели?',
      'Please describe it:\n- What do you **hear**, see or smell?\n- When did it begin?\n- Are there lamps on at the dashboard?',
    ),
    isAboutCar: true,
  },
  advice(
    'привет здравств добр спасибо hello thank',
    'Здравствуйте! Чем помочь в дороге?',
    'Hello! How can I help you on the road?',
  ),
]
