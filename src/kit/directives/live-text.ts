import type { Directive, DirectiveHook } from 'vue'

type Hook = DirectiveHook<HTMLElement, unknown, string | undefined>

const show: Hook = (element, { value = '' }) => {
  const text = element.firstChild ?? element.appendChild(new Text())
  if (text.nodeValue !== value) text.nodeValue = value
}

/** The whole text of an element, for a value that keeps changing. `{{ }}` replaces the text's node, which costs a pass over the styles. */
export const vLiveText: Directive<HTMLElement, string | undefined> = {
  beforeMount: show,
  beforeUpdate: show,
}
