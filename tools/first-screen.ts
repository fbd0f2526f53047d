interface Modules {
  getModuleInfo(id: string): { importers: readonly string[] } | null
}

const HOME = '/src/screens/home/Home.vue'

/**
 * The name of the file for what the home screen takes from other rooms. Left alone, each piece that one more screen
 * shares becomes a small file of its own, and the first load grows with screens that it doesn't hold.
 */
export function firstScreenFile(id: string, modules: Modules) {
  if (id.includes('/src/screens/')) return null
  const users = new Set([id])
  for (const user of users) {
    if (user.endsWith(HOME)) return 'first-screen'
    for (const next of modules.getModuleInfo(user)?.importers ?? []) users.add(next)
  }
  return null
}
