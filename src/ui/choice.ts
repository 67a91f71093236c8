import type { Component } from 'vue'

/** One of a few things to choose from. */
export interface Choice<Value = string> {
  value: Value
  label: string
  /** What it means, where there is room for it. */
  note?: string
  icon?: Component
  /** Its icon once it is chosen: the filled form. */
  chosenIcon?: Component
}

/** The Tab key reaches one of the choices: the chosen one, else the first. Arrow keys go on from there. */
export function tabbableChoice<Value>(choices: readonly Choice<Value>[], chosen: unknown): Value | undefined {
  return (choices.find(choice => choice.value === chosen) ?? choices[0])?.value
}

/** In a group of radio buttons or tabs an arrow key goes to the next one and chooses it; Home and End too. */
export function chooseByKey(event: KeyboardEvent) {
  const group = event.currentTarget as HTMLElement
  const choices = [...group.querySelectorAll<HTMLElement>(':is([role=radio], [role=tab]):enabled')]
  const here = choices.indexOf(event.target as HTMLElement)
  const steps: Record<string, number> = {
    ArrowRight: here + 1,
    ArrowDown: here + 1,
    ArrowLeft: here - 1,
    ArrowUp: here - 1,
    Home: 0,
    End: -1,
  }
  const step = steps[event.key]
  if (here < 0 || step === undefined) return
  event.preventDefault()
  const next = choices.at(step % choices.length)
  next?.focus()
  next?.click()
}
