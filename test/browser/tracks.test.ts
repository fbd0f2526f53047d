/*
 * Records, names, plays, stops, renames and deletes tracks on one page and one box that serve the
 * whole file. The tests run in order on what is there: the first saves own.rec, which the deletion
 * test still expects to find, and wave.rec is played until that test renames and deletes it. A
 * recurring matter is who ends a motion once the page has been left or reloaded, so several checks
 * go by the arm's motion and not only by what is shown.
 */
import { afterAll, afterEach, expect, test } from 'vitest'
import { openPage, untilConnected } from '@test/helpers/browser'
import { openInstallationPage } from '@test/helpers/installation'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { main, openProgram, wait } from '@test/helpers/programs'
import { typeInto } from '@test/helpers/settings'

const open = await openPage({ pace: 1 })
const { page, box } = open
await powerUp(box)
afterAll(open.close)
afterEach(() => box.faults.mendCalls())

const LINKS = ['http', 'socket', 'sdk'] as const
const API = '/api/installation/general/record'
const { motion } = box.arm
/**
 * Taken before anything moves, so it is the same start for each track.
 */
const home = motion.joints

const button = (name: string) =>
  page.getByRole('main').getByRole('button', { name, exact: true }).last()
const inDialog = (name: string) =>
  page.getByRole('dialog').last().getByRole('button', { name, exact: true })
const inRow = (file: string, name: string) =>
  page.getByRole('row').filter({ hasText: file }).getByRole('button', { name })
const see = (text: string | RegExp) => page.getByText(text).first().waitFor()
const isMoving = () => !motion.isSteady

/** The arm is put at its start, so that the Move screen can be finished at once. */
async function play(file: string, start = home) {
  await box.arm.stop()
  motion.joints = start
  await openInstallationPage(open, 'Record')
  await inRow(file, 'Open').tap()
  await button('Play').tap()
  await button('Finish').tap()
}

test('a recording outlasts its control box, a reload and a refused name, and is played to its end', async () => {
  await openInstallationPage(open, 'Record')
  await see('file corruption')
  await button('Create new track').tap()
  await button('Start').tap()
  await see(/00:00:0[1-9]/)
  // Tries to leave in the middle of a recording. Cancel at the question that follows stays on the
  // page, and the clock must go on from there.
  await page.evaluate(() => (location.hash = '#/Setting'))
  await inDialog('Cancel').tap()
  // Gives the recording something to replay: the first joint turns by 0.1 rad.
  await box.arm.moveJoint(home.with(0, home[0] + 0.1), 1, 0.3)
  await motion.ended
  await see(/00:00:0[2-9]/)
  const end = motion.joints
  await button('Stop').tap()

  await inDialog('Track name').getByText('Track_1').waitFor()
  await inDialog('Cancel').tap()
  await see('Exit and discard the created trajectory?')
  // Declines to discard, which leads back to the name dialog with the recording intact.
  await inDialog('Cancel').tap()
  await inDialog('Track name').getByText('Track_1').waitFor()
  for (const link of LINKS) box.cut(link)
  const lost = page.getByRole('dialog').filter({ hasText: 'reconnecting' })
  await lost.getByRole('button', { name: 'Cancel' }).tap()
  await inDialog('Connect').waitFor()
  for (const link of LINKS) await box.open(link)
  // Whatever the page held in memory is gone now, so the recording and its proposed name must be
  // found again after connecting.
  await page.reload()
  await inDialog('Connect').tap()
  await untilConnected(page)
  await openInstallationPage(open, 'Record')
  await inDialog('Track name').getByText('Track_1').waitFor()
  // The list already has a wave.rec, so this name is refused and the recording has to survive that
  // too.
  await typeInto(page, 'Track name', 'wave')
  await inDialog('Save').tap()
  await see('Name Already Used')
  await inDialog('Confirm').tap()
  await typeInto(page, 'Track name', 'own')
  await inDialog('Save').tap()
  await see('own.rec')

  await play('own.rec')
  await button('Stop').waitFor()
  await button('Play').waitFor()
  // Played from home, the arm must come to where the recorded move ended, to within 0.005 rad.
  expect(motion.joints[0]).toBeCloseTo(end[0], 2)
  // The \1 repeats the first time, so 00:00:03:2 / 00:00:03:2 fits and 00:00:02:9 / 00:00:03:2
  // does not.
  await page.getByText(/^(00:00:\d\d:\d) \/ \1$/).waitFor() // played time and length
  expect(await lookFaults(page)).toEqual([])
})

test("Play waits for the chosen track's own record", async () => {
  // The row can still be opened and shows its name, but the record behind it does not come, and so
  // Play has to stay disabled.
  box.faults.calls[`${API}/get`] = { refuse: 400 }
  await inRow('wave.rec', 'Open').tap()
  await see('Name: wave.rec')
  expect(await button('Play').isDisabled()).toBe(true)
})

test('a start that is refused is told, and shows no Stop', async () => {
  box.faults.calls.movePathBuffer = { refuse: -18 }
  await play('wave.rec')
  await see('The track could not be played.')
  expect(await button('Stop').count()).toBe(0)
})

test('a track outlasts its page, and the backend ends it when the controller refuses to', async () => {
  // The program stays open in the box, and the next test plays it from Home.
  openProgram(box, main(wait(30)))
  await play('wave.rec')
  await expect.poll(isMoving).toBe(true)
  motion.speedFraction = 0.05 // it must not end by itself
  await openInstallationPage(open, 'Record')
  await see('Name: wave.rec')
  // The controller turns down the stop, so the track can end only by another way, while the
  // operator is warned that the arm may still move.
  box.faults.calls.stopJoint = { refuse: -1 }
  await button('Stop').tap()
  await see('The robot may still be moving.')
  // False means that the motion was broken off before its end.
  expect(await motion.ended).toBe(false)
  await button('Play').waitFor() // the page has seen it
})

test.each(['Stop', 'a program'])('after a reload %s still ends a playing track', async (way) => {
  await play('wave.rec')
  await expect.poll(isMoving).toBe(true)
  motion.speedFraction = 0.01
  // Taken before the reload, so that it stands for this track's motion and not for one that begins
  // later.
  const { ended } = motion
  // The program is played from Home, so the page is brought there before it is reloaded.
  if (way !== 'Stop') await page.getByText('Home', { exact: true }).first().tap()
  await page.reload()
  await untilConnected(page)
  if (way === 'Stop') {
    await openInstallationPage(open, 'Record')
    await see('Name: wave.rec')
    await button('Stop').tap()
    await button('Play').and(page.locator(':enabled')).waitFor()
  } else {
    await page.getByRole('button', { name: 'Play', exact: true }).tap()
    await page.getByText('Play from beginning').tap()
  }
  expect(await ended).toBe(false)
  if (way !== 'Stop') await expect.poll(() => box.program.state).toBe('Running')
  // The program would wait for 30 s and run on into the next test.
  box.program.abort()
})

test('a track is renamed and deleted', async () => {
  await openInstallationPage(open, 'Record')
  await inRow('wave.rec', 'Rename').tap()
  await typeInto(page, 'Track name', 'swing')
  await inDialog('Save').tap()
  await inRow('swing.rec', 'Delete').tap()
  await inDialog('Ok').tap()
  await page.getByText('swing.rec').waitFor({ state: 'detached' })
  // The broken.rec was there from the start and own.rec comes from the first test; the renamed
  // track has left no file under either name.
  expect(box.files.filesUnder('/tracks')).toEqual(['/tracks/broken.rec', '/tracks/own.rec'])
})

test('linkage mode ends a recording: nobody may move the arm by hand then', async () => {
  await button('Create new track').tap()
  await button('Start').tap()
  await see(/00:00:0[1-9]/)
  box.operating.link(true)
  // Nothing is tapped after the link is set: the page has to end the recording and go to the
  // dashboard by itself.
  await page.waitForURL(/#\/dashboard$/)
})
