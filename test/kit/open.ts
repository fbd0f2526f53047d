import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { build, preview } from 'vite'
import { openBrowser } from '../browser'

/** A page with one field of each kind, built for itself: `query` may name a language and a theme. */
export async function openFields(query = '') {
  const outDir = await mkdtemp(path.join(tmpdir(), 'fields-'))
  const config = {
    root: 'test/kit',
    configFile: 'vite.config.ts',
    logLevel: 'warn' as const,
    build: { outDir, emptyOutDir: true },
    preview: { port: 0 },
  }
  await build(config)
  const server = await preview(config)
  const { page, close } = await openBrowser(server.resolvedUrls!.local[0] + query)

  return {
    page,
    async close() {
      await close()
      await server.close()
      await rm(outDir, { recursive: true })
    },
  }
}
