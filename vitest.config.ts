import { defineConfig, mergeConfig } from 'vitest/config'
import vite from './vite.config.ts'

const results = process.env.TEST_RESULTS

// `.ci/run` adds up the results that it finds in a file.
export default mergeConfig(
  vite,
  defineConfig({
    test: {
      reporters: ['default', ...(results ? (['json'] as const) : [])],
      outputFile: results ? { json: results } : undefined,
      testTimeout: 20_000,
      hookTimeout: 60_000,
      expect: { poll: { timeout: 15_000 } }, // browsers that share a busy machine are slow
    },
  }),
)
