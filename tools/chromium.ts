import { spawnSync } from 'node:child_process'

export const which = (command: string) =>
  spawnSync('which', [command], { encoding: 'utf8' }).stdout?.trim() || undefined

/** The one without a window takes half the time. */
export const chromiumPath = () =>
  process.env.CHROMIUM ?? which('chromium-headless-shell') ?? which('chromium')
