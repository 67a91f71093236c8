import { defineTexts } from '@/lib/texts'

export default defineTexts('home.stories', {
  eyebrow: ['КАК ЭТО ВЫГЛЯДИТ', 'WHAT IT LOOKS LIKE'],
  title: ['Люди помогают людям', 'People help people'],
  lead: [
    'Kivrel — сообщество водителей по всей России. Кто-то попал в беду на дороге — тот, кто рядом, приходит на помощь.',
    'Kivrel is a community of drivers all over Russia. When somebody is in trouble on the road, whoever is nearby comes to help.',
  ],
  previous: ['Предыдущий слайд', 'Previous slide'],
  next: ['Следующий слайд', 'Next slide'],
  play: ['Продолжить показ', 'Resume the slideshow'],
  pause: ['Остановить показ', 'Pause the slideshow'],
  slideOf: ['Слайд {index} из {total}', 'Slide {index} of {total}'],
  disclosure: [
    'Иллюстрации созданы с помощью ИИ, интерфейс показан для примера.',
    'Illustrations made with AI; the interface is shown as an example.',
  ],

  'request.title': ['Попросите помощь', 'Ask for help'],
  'request.body': [
    'Сел аккумулятор, кончилось топливо, пробито колесо — опишите, что случилось. Заявку сразу увидят водители рядом.',
    'A flat battery, an empty tank, a puncture: say what has happened. Drivers nearby will see your request at once.',
  ],
  'request.alt': [
    'Девушка у машины создаёт заявку о помощи в приложении Kivrel',
    'A young woman beside her car asks for help in the Kivrel app',
  ],
  'helper.title': ['Помогите тем, кто рядом', 'Help people nearby'],
  'helper.body': [
    'Включите «Готов помогать» — и заявки поблизости появятся на карте.',
    'Switch on “Ready to help”, and requests nearby appear on the map.',
  ],
  'helper.alt': [
    'Водитель смотрит заявки рядом на карте Kivrel',
    'A driver looks at the requests nearby on the Kivrel map',
  ],
  'chat.title': ['Договоритесь в чате', 'Sort it out by chat'],
  'chat.body': [
    'Полноценный мессенджер: сообщения, фото, голосовые, звонки и видеосвязь — без обмена номерами.',
    'Messages, photos, voice messages, calls and video calls, without swapping phone numbers.',
  ],
  'chat.alt': [
    'Переписка о встрече на парковке в чате Kivrel',
    'Two drivers arrange to meet in a car park in the Kivrel chat',
  ],
  'cityChats.title': ['Водители вашего города', 'Drivers in your city'],
  'cityChats.body': [
    'Городские чаты по всей России: вопросы, советы и новости дорог от местных водителей.',
    'City chats all over Russia: questions, advice and road news from local drivers.',
  ],
  'cityChats.alt': [
    'Соседи-водители общаются во дворе у машины',
    'Neighbours chat beside a car in their courtyard',
  ],
  'experience.title': ['Опыт и рейтинг', 'Experience and rating'],
  'experience.body': [
    'Опыт, рейтинг и категория помощника растут с каждой завершённой помощью.',
    'A helper’s experience, rating and category grow with every driver they help.',
  ],
  'experience.alt': [
    'Водитель достаёт светоотражающий жилет у машины',
    'A driver takes a reflective vest out of his car',
  ],
  'review.title': ['Скажите спасибо', 'Say thank you'],
  'review.body': [
    'После помощи оставьте отзыв — так в сообществе растёт доверие.',
    'Leave a review after you’ve been helped: that’s how trust grows.',
  ],
  'review.alt': [
    'Двое водителей благодарят друг друга после помощи',
    'Two drivers thank each other afterwards',
  ],
})
