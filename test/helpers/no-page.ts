import { createRenderer } from 'vue'

/** Mounts components without a page: they live, and draw nothing. */
export const { createApp } = createRenderer(
  new Proxy({}, { get: () => () => ({}) }) as Parameters<typeof createRenderer>[0],
)
