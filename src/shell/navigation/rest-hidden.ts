import type { App, ComponentPublicInstance, EffectScope } from 'vue'

/** Screens kept alive but hidden rest: they would render and watch at every live message. */
export function restHiddenScreens(app: App) {
  app.mixin({
    activated() {
      scopeOf(this).resume()
    },
    deactivated() {
      scopeOf(this).pause()
    },
  })
}

// Vue keeps it out of its types.
const scopeOf = (component: ComponentPublicInstance) =>
  (component.$ as unknown as { scope: EffectScope }).scope
