import { serveWelding } from './welding'

// What works from every screen and before the first. A `services.ts` lists those of its folder.
const lists = import.meta.glob<(() => unknown)[]>(
  ['@/{shell,screens,plugins}/**/services.ts', '!@/plugins/welding/**'],
  { eager: true, import: 'default' },
)

export function startServices() {
  for (const serve of [...Object.values(lists).flat(), serveWelding]) serve()
}
