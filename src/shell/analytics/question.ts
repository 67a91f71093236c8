import { ref } from 'vue'

/** Whether the question about analytics stands open; undefined where nothing is counted. */
export const isQuestionOpen = ref<boolean>()
