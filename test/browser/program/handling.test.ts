/*
 * Takes the pallet, track and gripper nodes through their forms and checks the box behind them:
 * its reference points, its variables and the calls to the gripper. The pallet tests read the
 * points by name and y, so undo, deletion and a copy can be told from the numbers alone. The
 * gripper test watches the call that moves the device, to show when a tap on Test must not reach
 * it.
 */
import { expect, test, vi } from 'vitest'
import { programTreeApi } from '@/shared/paths'
import { featuresOf } from '@box/backend/features'
import { pallet } from '@box/examples/handling'
import { onBothSides } from '@test/helpers/both-sides'
import { lookFaults } from '@test/helpers/look'
import { main, point, until, variablesOf, wait } from '@test/helpers/programs'

/**
 * The three differ only in y, so the points read -100, 100 and -150 mm.
 */
const [A, B, MOVED] = [-0.1, 0.1, -0.15].map((y) => point('', 0.45, y, 0.2))

onBothSides(
  (screen, side) => {
    /** The y of each reference point, in mm. */
    const points = () =>
      Object.fromEntries(
        featuresOf(screen.box)
          .filter(({ name }) => name.startsWith('PalletPoint'))
          .map(({ name, pose }) => [name, Math.round(1000 * pose[1])]),
      )
    const pointsCome = (wanted: object) => expect.poll(points).toEqual(wanted)

    test('a pallet gets its moves with the last corner that it needs, and its point follows corner 1', async () => {
      await screen.add('Pallet')
      expect(await lookFaults(screen.page)).toEqual([])
      // With a single column two corners are enough: Corner 4 disappears, and the moves come as
      // soon as Corner 2 is taught.
      await screen.enter('Column:', 1)
      await screen.form.getByRole('group', { name: 'Corner 4' }).waitFor({ state: 'hidden' })
      await screen.teach('Corner 1', A.position)
      await screen.teach('Corner 2', B.position)
      await screen.row('Exit_1').waitFor()
      expect((await screen.rows()).slice(2)).toEqual([
        '  !Pallet_1',
        '    !MoveJ',
        '      !Approach_1',
        '    MoveL',
        '      ToolActionPoint_1',
        '    !Tool Action',
        '      !Empty',
        '    !MoveL',
        '      !Exit_1',
      ])
      await screen.act('Undo')
      // The moves and the reference point came with the same step, so one Undo takes both away and
      // one Redo brings both back.
      await pointsCome({})
      await screen.act('Redo')
      await pointsCome({ PalletPoint_1: -100 })

      await screen.teach('Corner 1', MOVED.position)
      await pointsCome({ PalletPoint_1: -150 })
      // Undo may be out of sight until Edit is opened.
      if (!(await screen.button('Undo').count())) await screen.button('Edit').tap()
      await screen.button('Undo').tap()
      await pointsCome({ PalletPoint_1: -100 })

      await screen.select('Pallet_1')
      await screen.act('Delete')
      await pointsCome({})
      // The names of the waypoints and of the pallet must go from the box too, not just their
      // rows.
      await until(() => !screen.box.named.names('waypoint', 'pallet').length)
    })

    test('a copy of a pallet is one of its own, and both run', async () => {
      await screen.load('stack', main(pallet({ row: 2, column: 1 }, wait(0.01))))
      await screen.select('Pallet_1')
      await screen.act('Copy')
      await screen.act('Paste')
      // The copy has the same corners, hence the same -100, but a point under its own name.
      await pointsCome({ PalletPoint_1: -100, PalletPoint_2: -100 })
      await expect.poll(screen.rows).toContain('  Pallet_2')
      await screen.play()
      // Two rows by one column are two places, so each pallet counts to 2. Separate counters show
      // that the copy does not count on the original's.
      await until(() => variablesOf(screen.box).Pallet_2_cnt === 2)
      await screen.untilRunState('Stopped')
      expect(variablesOf(screen.box)).toMatchObject({ Pallet_1_cnt: 2, Pallet_2_layer: 1 })
    })

    test('a track is chosen, and its interval keeps its bounds', async () => {
      const tap = (name: string) => screen.form.getByRole('button', { name }).tap()
      await screen.add('Track Playback')
      await screen.choose('Load File', 'wave.rec')
      await screen.row('Track Playback:wave.rec').waitFor()
      // The interval starts at 100 ms, the lower bound, so a tree refuses Decrease with a message.
      // One Increase then gives 105 ms.
      if (side === 'tree') {
        await tap('Decrease')
        await screen.page.getByText('The interval must be between 100 ms and 400 ms.').waitFor()
      }
      await tap('Increase')
      await screen.form.getByText('105 ms').waitFor()
      await tap('Refresh')
      // A tree keeps the chosen file through a refresh, while a document goes back to the
      // placeholder.
      await screen.row(`Track Playback:${side === 'tree' ? 'wave.rec' : '< File name >'}`).waitFor()
    })

    test.runIf(side === 'tree')('"Test" moves an enabled gripper to what is shown', async () => {
      const { grippers, faults } = screen.box
      // The spy still runs the real method, so the gripper does move when Test is allowed.
      const run = vi.spyOn(grippers, 'run')
      const tapTest = () => screen.form.getByRole('button', { name: 'Test' }).tap()
      await screen.add('Gripper')
      await screen.choose('Gripper', 'Spare')
      await tapTest()
      await screen.page.getByText('Activate gripper first, then click Test.').waitFor()
      expect(run).not.toHaveBeenCalled()

      await screen.choose('Gripper', 'Electric')
      await screen.enter('Position', 12.5)
      await tapTest()
      // The form takes millimetres and the device reports metres: 12.5 becomes 0.0125.
      await until(() => grippers.deviceOf(grippers.named('Electric'))!.readings.position === 0.0125)

      faults.calls[programTreeApi.nodeOperation] = { refuse: 500 }
      // The new position is held on its way while Test is tapped, and is then refused. Test has to
      // wait for that answer, or the gripper would move to a value that was not stored.
      const letRefuse = faults.hold(programTreeApi.nodeOperation)
      // Forgets the run to 12.5, which would otherwise count below.
      run.mockClear()
      await screen.enter('Position', 30)
      await tapTest()
      letRefuse()
      await screen.page.getByRole('alert').getByText('Failed', { exact: true }).waitFor()
      faults.mendCalls()
      expect(run).not.toHaveBeenCalled()
    })
  },
  { pace: 20 },
)
