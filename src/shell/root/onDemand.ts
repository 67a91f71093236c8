import { defineAsyncComponent, type Component } from 'vue'
import { listen } from '@/lib/listen'

/** A part of every screen that is loaded when it is first shown. What failed offline comes with the network. */
export const onDemand = <Part extends Component>(loader: () => Promise<Part | { default: Part }>) =>
  defineAsyncComponent({
    loader: loader as () => Promise<Part>,
    suspensible: false,
    onError(_, retry, fail) {
      if (navigator.onLine) fail()
      else listen(window, 'online', retry, { once: true })
    },
  })
