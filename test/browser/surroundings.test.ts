/*
 * Runs the same piece of work, from power-up to STOP, with the page inside a host and inside a
 * desktop shell, and checks how the host's link recovers from a cut. The tests share one box and
 * one backend, opened once for the file. Each makes a page of its own and closes it, and leaves
 * the arm powered off for the next.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { newTablet, openStart, untilConnected } from '@test/helpers/browser'
import { callsOf, openHost } from '@test/helpers/host'
import { powerUp } from '@test/helpers/power'

let open: Awaited<ReturnType<typeof openStart>>
beforeAll(async () => {
  open = await openStart({ pace: 2, clientLimit: 2 })
})
afterAll(() => open.close())

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const bar = (page: Page, text: string) => page.getByRole('banner').getByText(text).waitFor()

/** From a program's start to the stop of the arm, by way of a question. */
async function work(page: Page) {
  const { box } = open
  await powerUp(box)
  await bar(page, 'Running')
  box.openProgram.load('/ask-first.pro')
  await button(page, 'Play').tap()
  await page.getByText('Play from beginning').tap()
  await button(page, 'Continue').tap()
  await page.getByText('How many parts?').waitFor()
  // The program is still waiting at its question, so it is ended here instead of being answered.
  box.program.abort()
  await button(page, 'STOP').tap()
  await bar(page, 'PowerOff')
}

test('with a host that holds the links the arm works, and is accessed anew when its controller is back', async () => {
  const page = await openHost(open, { sdkType: 'nativeSdk' })
  // Collects the sockets that the page opens by itself. The list must still be empty at the end,
  // because here the host holds the links.
  const sockets: string[] = []
  page.on('websocket', (socket) => sockets.push(socket.url()))
  await untilConnected(page)
  await work(page)
  expect(await callsOf(page)).toContain('closeSplashView')

  // The group in the pattern does not capture, so a match is an array of one string: a URL with
  // robot/connect adds 'robot/connect', and other requests add nothing. The exact comparison below
  // thus checks the order too, and that neither call is repeated.
  const asked: string[] = []
  page.on('request', (request) =>
    asked.push(...(/robot\/(?:connect|select)/.exec(request.url()) ?? [])),
  )
  open.box.cut('sdk')
  await bar(page, 'NoController')
  await open.box.open('sdk')
  await expect.poll(() => asked).toEqual(['robot/connect', 'robot/select'])

  await bar(page, 'PowerOff')
  expect(await button(page, 'STOP').getAttribute('aria-pressed')).toBe('true') // only the operator releases it
  // The button toggles. Left pressed, it would be released by the STOP tap at the end of work,
  // where the arm is meant to stop.
  await button(page, 'STOP').tap()
  await work(page)
  expect(sockets).toEqual([])
  await page.close()
})

test('through a host, a STOP at a cut arrives while the backend is slow', async () => {
  const { box } = open
  const page = await openHost(open, { sdkType: 'nativeSdk' })
  await untilConnected(page)
  await powerUp(box)
  await bar(page, 'Running')
  // Connecting anew is held up for 30 s, so the stop has to reach the arm without waiting for that
  // answer.
  box.faults.calls['/api/robot/connect'] = { delay: 30_000 }
  box.cut('sdk')
  await button(page, 'STOP').tap()
  await page.getByText('The stop has not reached the robot').waitFor()
  await box.open('sdk')
  await expect.poll(() => box.arm.power.mode).toBe('PowerOff')
  await page.getByText('The stop has not reached the robot').waitFor({ state: 'hidden' })
  // The box is shared, so the next test would meet this delay as well.
  delete box.faults.calls['/api/robot/connect']
  await page.close()
})

test('in a desktop shell the arm works, and the backend serves its picture', async () => {
  const page = await newTablet(open.page.context().browser()!)
  // Runs before the page's own scripts, so these find the shell's process object and the stored
  // address at their first look. The function is sent to the browser as text and cannot see
  // variables from here, hence the address as an argument.
  await page.addInitScript((address) => {
    Object.assign(globalThis, { process: { type: 'renderer' } })
    Object.assign(localStorage, { lang: 'en', prveInputControlBoxIp: address })
  }, open.box.options.address)
  await page.goto(open.url)
  // Set up before Connect is tapped, since the picture may be fetched as soon as the connection
  // stands.
  const mesh = page.waitForResponse(/:8090\/.*\.3ds$/)
  await page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  expect((await mesh).status()).toBe(200)
  await work(page)
  await page.close()
})
