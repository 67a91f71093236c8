import { computed, ref, shallowRef } from 'vue'
import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { chooseFiles } from '@/phone/chooseFiles'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import { compressImage } from '@/server/compressImage'
import type { MessageKey } from '../messages'
import type { AssistantDialogState } from '../presentation/useAssistantDialog'

/** The service looks at no more of it. */
const MAX_SIDE = 2048

const Staged = defineContract(
  'ASSISTANT_IMAGE_CONTRACT_INVALID',
  object({ assistant: object({ image: object({ imageId: v.string() }) }) }),
)

function imageStagingErrorKey(failure: unknown): MessageKey {
  const status = statusOf(failure)
  if (!status) return 'profile.assistant.turnImageOffline'
  if (status === 413) return 'profile.assistant.turnImageTooLarge'
  return [429, 503].includes(status) ? 'profile.assistant.turnImageBusy' : 'profile.assistant.turnImageFailed'
}

/** The photo that goes with the next question. It is sent ahead as soon as it is chosen. */
export function useQuestionPhoto({ whileAway, turnError }: AssistantDialogState) {
  const isStaging = ref(false)
  const staged = shallowRef<{ imageId: string; name: string } | null>(null)

  async function choose() {
    const [file] = await whileAway(() => chooseFiles({ accept: 'image/jpeg,image/png,image/webp' }))
    if (!file) return
    isStaging.value = true
    // A question that is sent meanwhile must not take along the one that this replaces.
    staged.value = null
    turnError.value = null
    try {
      const photo = await compressImage(file, { maxDim: MAX_SIDE })
      const { imageId } = Staged.read(accepted(await apiService.stageAssistantImage(photo))).assistant.image
      staged.value = { imageId, name: file.name.slice(0, 64) }
    } catch (failure) {
      turnError.value = imageStagingErrorKey(failure)
    } finally {
      isStaging.value = false
    }
  }

  return {
    staged,
    isStaging,
    /** There is one for the next question, or will be in a moment. */
    isChosen: computed(() => Boolean(staged.value) || isStaging.value),
    choose,
    remove: () => void (staged.value = null),
    /** For the question that is sent now. */
    take() {
      const taken = staged.value
      staged.value = null
      return taken?.imageId
    },
  }
}
