/*
 * Pins down two pure decisions in tables: how the page comes to its control box, and which
 * environment it runs in.
 */
import { expect, test } from 'vitest'
import { judgeEnvironment } from '@/host/environment'
import { startStep } from './start-step'

// The first row would also fit 'reconnect' by its last flag, and its SDK would be refused in a
// browser; the web view is decided first.
test.each([
  ['askHost', { isWebView: true, isBrowser: true, sdkType: 'nativeSdk', wasConnected: true }],
  ['choose', { isWebView: false, isBrowser: true, sdkType: 'jsSdk', wasConnected: false }],
  ['reconnect', { isWebView: false, isBrowser: true, sdkType: 'jsSdk', wasConnected: true }],
  ['refuse', { isWebView: false, isBrowser: true, sdkType: 'nativeSdk', wasConnected: false }],
  ['wait', { isWebView: false, isBrowser: false, wasConnected: false }],
])('the page starts with "%s"', (step, situation) => {
  expect(startStep(situation)).toBe(step)
})

// 'hybrid' has two rows because, with a bridge, either the 'steering' source or the desktop shell
// leads to it.
test.each([
  ['Android', true, 'nativeSdk', 'webview', false],
  ['hybrid', true, 'nativeSdk', 'steering', false],
  ['hybrid', true, 'jsSdk', 'webview', true],
  ['electron', false, 'nativeSdk', 'webview', true],
  ['prodBrowser', false, 'jsSdk', 'webview', false],
])('runs in "%s"', (environment, hasBridge, sdkType, htmlSource, isDesktopShell) => {
  expect(judgeEnvironment({ hasBridge, sdkType, htmlSource, isDesktopShell })).toBe(environment)
})
