import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

// A fresh clone, or one whose packages have changed, gets them first. This file runs without any.
const INSTALLED = 'node_modules/.package-lock.json'
const isCurrent =
  existsSync(INSTALLED) && statSync(INSTALLED).mtimeMs >= statSync('package-lock.json').mtimeMs

if (!isCurrent) {
  console.log('Installing packages ...')
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  process.exitCode = status ?? 1
}
