import { addFactoryFiles } from '../gather'
import { subject } from '../subject'

declare module '../subject' {
  interface Subject {
    /** The settings that a factory reset leaves as they are. */
    keptAtReset?: (keyof Settings)[]
  }
  interface Hooks {
    /** Settings, files and log are those of a fresh box again. A restart follows. */
    factoryReset(): void
  }
}

/** Only the box's own files and settings go: whatever else lies in its folder stays. */
export default subject({
  routes: (box) => ({
    'POST /api/settings/preferences/restore-factory-settings'() {
      const { subjects, settings, factory } = box
      const kept = subjects.flatMap((one) => one.keptAtReset ?? [])
      const keptValues = Object.fromEntries(kept.map((key) => [key, settings.now[key]]))
      box.files.empty()
      addFactoryFiles(box)
      settings.set({ ...factory.settings, ...keptValues })
      box.log.entries = []
      box.emit('factoryReset')
      return true
    },
  }),
})
