import type { ObjectDirective } from 'vue'
import { prefersLessMotion } from '@/lib/prefersLessMotion'
import './revealOnScroll.css'

const endings = new WeakMap<HTMLElement, () => void>()

/** Lets a part of the page appear when it is scrolled into view, after a delay in ms. */
export const vRevealOnScroll: ObjectDirective<HTMLElement, number | undefined> = {
  mounted(element, { value = 0 }) {
    if (value > 0) element.style.setProperty('--reveal-delay', `${Math.min(value, 1200)}ms`)
    element.classList.add('reveal')
    const reveal = () => {
      element.classList.add('is-revealed')
      end()
    }
    if (prefersLessMotion() || !('IntersectionObserver' in window))
      return element.classList.add('is-revealed')

    const observer = new IntersectionObserver(
      entries => entries.some(entry => entry.isIntersecting) && reveal(),
      { rootMargin: '0px 0px -8% 0px', threshold: 0.12 },
    )
    // What is in the window is never left unseen, whatever the observer makes of it.
    const fallback = setTimeout(
      () => element.getBoundingClientRect().top < window.innerHeight && reveal(),
      2500,
    )
    const end = () => {
      clearTimeout(fallback)
      observer.disconnect()
    }
    endings.set(element, end)
    observer.observe(element)
  },
  beforeUnmount: element => endings.get(element)?.(),
}
