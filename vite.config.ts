/*
 * Sets up the Vue build, and the tests too, since the Vitest config merges this one. Plugins work
 * on templates and modules first; the output groups then decide which file each module lands in.
 */
import path from 'node:path'
import vue from '@vitejs/plugin-vue'
import controls from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import { alias } from './tools/alias.ts'
import { answerForms } from './tools/answer-forms.ts'
import { firstScreenFile } from './tools/first-screen.ts'
import { inlinePaths } from './tools/inline-paths.ts'
import { noPlainText } from './tools/plain-text.ts'
import { pxToRem } from './tools/px-to-rem.ts'
import { texts } from './tools/texts.ts'

/**
 * With emptyOutDir set, whatever OUT_DIR points to is cleared before writing, even outside the
 * project.
 */
export default defineConfig({
  base: './',
  resolve: { alias },
  plugins: [
    vue({
      features: { optionsAPI: false },
      template: { compilerOptions: { nodeTransforms: [noPlainText] } },
    }),
    controls({
      dirs: [path.join(import.meta.dirname, 'src/kit')],
      dts: false, // see src/kit/components.d.ts
    }),
    texts(),
    answerForms(),
    inlinePaths(),
  ],
  define: { __BUILD_TIMESTAMP__: Date.now() },
  build: {
    outDir: process.env.OUT_DIR ?? 'dist',
    emptyOutDir: true,
    rolldownOptions: {
      checks: { pluginTimings: false },
      // What the start needs is one file: it packs better than many small ones. The entry stays
      // apart, since it awaits files that import this one.
      output: {
        codeSplitting: {
          groups: [
            {
              name: 'start',
              tags: ['$initial'],
              // An id like "/src/start/main.ts" or "/src/parts/x/page.ts" fails the test and stays
              // out of this group. \w+ spans one folder name without hyphens, so a page under
              // "parts/a-b" would be packed in.
              test: (id) => !/(\.html|\/(start\/main|parts\/\w+\/page)\.ts)$/.test(id),
            },
            { name: firstScreenFile },
          ],
        },
      },
    },
  },
  css: { postcss: { plugins: [pxToRem] } },
})
