interface Answer {
  text: string
  proposals?: object[]
}

/** What somebody reads by the first words in their question that are known here. */
export function answerTo(question: string): Answer {
  const text = question.toLowerCase().replaceAll('ё', 'е')
  return answers.find(({ words }) => words.test(text))?.answer ?? anythingElse
}

const draft = (problemType: string, offeredPrice: number, description: string) => ({
  id: 'help_request.create_draft',
  input: { problemType, offeredPrice, description },
  risk: 'R3',
  confirmation: 'full-review',
  ownership: 'client-owned',
  executable: false,
})

const answers: { words: RegExp; answer: Answer }[] = [
  {
    words: /лампоч|индикатор|чек|check/,
    answer: {
      text: '**Красная** — остановитесь и заглушите мотор.\n**Жёлтая** — можно осторожно доехать до сервиса.',
    },
  },
  {
    words: /аккумулят|заводи|прикур|стартер|battery|start/,
    answer: {
      text: 'Машину можно **прикурить** от другой:\n1. Плюс к плюсу.\n2. Минус — на металл вдали от батареи.\n3. Заведите сначала машину помощника.',
      proposals: [draft('battery', 700, 'Сел аккумулятор, машина не заводится. Нужно прикурить.')],
    },
  },
]
const anythingElse: Answer = {
  text: 'Расскажите подробнее:\n- Что с машиной?\n- Где вы стоите?\n- Что вы уже пробовали?',
}
