import { defineTexts } from '@/lib/texts'

/** What the assistant is, in each of its places. */
export const profileCardTexts = defineTexts('profile.assistant', {
  title: ['Kivrel AI — помощник в дороге', 'Kivrel AI — help on the road'],
  subtitle: [
    'Помощник по дороге и автомобилю. Доступ и согласие проверяет сервер.',
    'Helps with the road and the car. The server checks your access and consent.',
  ],
})
export const requestCardTexts = defineTexts('createRequest.ai', {
  subtitle: [
    'Помощник уточнит признаки и подготовит текст. Проверьте вопрос перед отправкой и уберите личные данные. Фото, цена и место из формы не передаются, а заявку отправляете только вы.',
    'The assistant asks for signs and prepares the text. Look through the question first and take out personal data. The picture, price and place in the form aren’t passed on, and only you send the request.',
  ],
})
export const caseCardTexts = defineTexts('cases.ai', {
  subtitle: [
    'Сохранённый черновик разберёт тот же помощник: с теми же тарифом, согласием и лимитами. Итог — рекомендация, а не вызов помощи и не юридический документ.',
    'The same assistant looks at your saved draft, under the same plan, consent and limits. What it says is advice: neither a call for help nor a legal document.',
  ],
})
