import { defineTexts } from '@/lib/texts'

export default defineTexts('legal', {
  sections: ['Документы', 'Documents'],
  offer: ['Оферта', 'Terms'],
  privacy: ['Приватность', 'Privacy'],
  about: ['О проекте', 'About'],
  offerHeading: ['Публичная оферта', 'Terms of service'],
  privacyHeading: ['Политика конфиденциальности', 'Privacy policy'],
  draft: [
    'Черновик для оператора сервиса. Перед публикацией дополните его реквизитами и проверьте у юриста.',
    'A draft for the operator of the service. Add your details and have a lawyer check it before you publish it.',
  ],
})
