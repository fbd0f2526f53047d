import { spawnSync } from 'node:child_process'
import { chromiumPath, which } from './chromium.ts'

const PACKAGES = ['chromium-headless-shell', 'fonts-noto-cjk', 'fonts-liberation']
const run = (command: string, ...args: string[]) =>
  spawnSync(command, args, { stdio: 'inherit' }).status === 0

// The browser tests need Chromium. Where this may install it, it does; elsewhere it says how.
if (!chromiumPath()) {
  const install = ['install', '-y', '--no-install-recommends', ...PACKAGES]
  const mayInstall = process.getuid?.() === 0 && which('apt-get')
  if (!(mayInstall && run('apt-get', 'update') && run('apt-get', ...install))) {
    console.error(
      `The browser tests need Chromium. Install it with\n\n    sudo apt-get ${install.join(' ')}\n\n` +
        'or name one you have in the variable CHROMIUM.',
    )
    process.exitCode = 1
  }
}
