import { defineConfig, mergeConfig } from 'vitest/config'
import vite from './vite.config.ts'

const results = process.env.TEST_RESULTS // `.ci/run` adds up what it finds in this file

const BROWSER = 'test/browser/**/*.test.ts'
const TIMING = 'test/timing/**/*.test.ts'
const withPages = { setupFiles: 'test/helpers/page-errors.ts', testTimeout: 60_000 }

export default mergeConfig(
  vite,
  defineConfig({
    test: {
      reporters: ['default', ...(results ? (['json'] as const) : [])],
      outputFile: results ? { json: results } : undefined,
      maxWorkers: '75%', // each has a browser and a box beside it
      testTimeout: 20_000,
      hookTimeout: 120_000,
      expect: { poll: { timeout: 15_000 } }, // browsers that share a busy machine are slow
      projects: [
        { extends: true, test: { name: 'browser', include: [BROWSER], ...withPages } },
        {
          extends: true,
          test: { name: 'unit', include: ['{src,box,tools,test/flows}/**/*.test.ts'] },
        },
        {
          extends: true,
          test: {
            name: 'timing',
            include: [TIMING],
            ...withPages,
            // They have the machine to themselves, after all others.
            fileParallelism: false,
            sequence: { groupOrder: 1 },
          },
        },
      ],
    },
  }),
)
