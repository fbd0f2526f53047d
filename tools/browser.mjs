import { spawnSync } from 'node:child_process'

const PACKAGES = ['chromium', 'fonts-noto-cjk', 'fonts-liberation']
const run = (command, ...args) => spawnSync(command, args, { stdio: 'inherit' }).status === 0
const exists = (command) => spawnSync('which', [command]).status === 0

// The browser tests need Chromium. Where this may install it, it does; elsewhere it says how.
if (!process.env.CHROMIUM && !exists('chromium')) {
  const install = ['apt-get', 'install', '-y', '--no-install-recommends', ...PACKAGES]
  const mayInstall = process.getuid?.() === 0 && exists('apt-get')
  if (!(mayInstall && run('apt-get', 'update') && run(...install))) {
    console.error(
      `The browser tests need Chromium. Install it with\n\n    sudo ${install.join(' ')}\n\n` +
        'or name one you have in the variable CHROMIUM.',
    )
    process.exitCode = 1
  }
}
