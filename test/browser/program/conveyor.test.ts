/*
 * Runs a conveyor node against a simulated belt and then changes its choices in the form. The
 * first half moves the belt by hand and compares the arm with the workpiece until the program
 * ends. The second half works on the same node once the run has stopped, and follows which child
 * rows come and go with each choice.
 */
import { expect, test } from 'vitest'
import { conveyor, folder } from '@box/examples/conveyor'
import { onBothSides } from '@test/helpers/both-sides'
import { lookFaults } from '@test/helpers/look'
import { main, until, waitFor } from '@test/helpers/programs'

onBothSides(
  (screen, side) => {
    // The form writes "Conveyor 2" for a tree and "Conveyor_2" for a document, while the row has
    // the underscore on both sides.
    const named = (number: number) => `Conveyor${side === 'tree' ? ' ' : '_'}${number}`
    const rowsCome = (rows: string[]) =>
      expect.poll(async () => (await screen.rows()).slice(2).map((row) => row.trim())).toEqual(rows)
    const enable = (group: string) =>
      screen.form.getByRole('group', { name: group }).getByRole('checkbox', { name: 'Enable' })

    test('a conveyor node follows a workpiece, needs a calibrated conveyor, and keeps its children by its choices', async () => {
      const { arm, switches } = screen.box
      // With a belt speed of 0 the workpiece moves only by moveBelt, so its place can be compared
      // with an arm that is still on its way.
      switches.setBeltSpeed(0)
      await screen.load(
        'belt',
        main(conveyor({}, [waitFor('DI00')], folder('Stop Action', waitFor('DI00', false)))),
      )
      await screen.play()
      await screen.untilRunState('Running')
      switches.layWorkpiece()
      switches.moveBelt(0.36)
      const [x, y] = switches.getWorkpiecePlace()!
      // The difference in x and y must fall below 0.001, which is 1 mm.
      await until(() => Math.hypot(arm.pose[0] - x, arm.pose[1] - y) < 0.001) // not just on its way past
      switches.moveBelt(0.5)
      await screen.untilRunState('Stopped')

      await screen.select('Conveyor:Conveyor_1')
      // In a tree a change is refused while the one before is on its way.
      await screen.choose('Conveyor', named(2))
      await screen.row('Conveyor:Conveyor_2').waitFor()
      await enable('Standby Point:').tap()
      await screen.row('Standby').waitFor({ state: 'detached' })
      await enable('Stop Action:').tap()
      await screen.row('Stop Action').waitFor({ state: 'detached' })
      await screen.choose('On Program Start:', 'Retain Workpiece Queue')
      // The two leading rows are cut off, so this is the whole list of the steps left: both
      // switched-off children are gone, and the tracked one has stayed.
      await rowsCome(['!Conveyor:Conveyor_2', 'Tracking Motion', expect.stringContaining('DI00')])
      expect(await lookFaults(screen.page)).toEqual([])
      await screen.choose('Unfinished tracking', 'Resume Unfinished Tracking Action')
      await screen.row('Resume Action').waitFor()
      await enable('Standby Point:').tap()
      await screen.row(/^Standby Point_\d/).waitFor()
    })
  },
  { pace: 20 },
)
