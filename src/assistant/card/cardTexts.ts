import { defineTexts } from '@/lib/texts'

/** What the assistant is, in each of its places. */
export const profileCardTexts = defineTexts('profile.assistant', {
  title: ['Kivrel AI — помощник в дороге', 'Kivrel AI — help on the road'],
  subtitle: [
    'Помощник по дороге и автомобилю. Доступ и согласие проверяет сервер.',
    'Helps with driving and your car. The service checks your access and consent.',
  ],
})
export const requestCardTexts = defineTexts('createRequest.ai', {
  subtitle: [
    'Помощник уточнит признаки и подготовит текст. Проверьте вопрос перед отправкой и уберите личные данные. Фото, цена и место из формы не передаются, а заявку отправляете только вы.',
    'The assistant asks about the symptoms and writes the text. Check your question before you send it, and remove any personal data. The photo, price and location in the form aren’t passed on, and only you can send the request.',
  ],
})
export const caseCardTexts = defineTexts('cases.ai', {
  subtitle: [
    'Сохранённый черновик разберёт тот же помощник: с теми же тарифом, согласием и лимитами. Итог — рекомендация, а не вызов помощи и не юридический документ.',
    'The same assistant looks at your saved draft, with the same plan, consent and limits. What you get is advice, not a call for help or a legal document.',
  ],
})
