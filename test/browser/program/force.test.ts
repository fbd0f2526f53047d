/*
 * Builds force nodes by way of their forms and checks both the rows that result and, for Force
 * Control, the force measured in a run. An assembly node brings children of its own, so its test
 * follows the list of rows through each choice, limit and deletion. Most changes are sent one at a
 * time, and the helpers wait for the one before to be taken before the next tap.
 */
import { expect, test } from 'vitest'
import { onBothSides } from '@test/helpers/both-sides'
import { tapKeys } from '@test/helpers/browser'
import { lookFaults } from '@test/helpers/look'
import { point } from '../../../box/examples/build'

onBothSides(
  (screen, side) => {
    const button = (name: string) => screen.form.getByRole('button', { name, exact: true })
    // A tap that comes while an earlier change is still on its way could be lost, so this waits
    // first.
    async function tick(name: string) {
      await screen.untilTaken()
      await screen.form.getByRole('checkbox', { name, exact: true }).tap()
    }
    // Returns the poll without a matcher, and the caller adds toEqual and awaits the whole.
    const rows = () => expect.poll(async () => (await screen.rows()).slice(2))
    const addUntil = () => button('Add "Until"')
    const mayAddUntil = () => expect.poll(() => addUntil().isEnabled())

    test('a Force node that is set in its form presses the tool on the plate', async () => {
      await screen.stand(point('', 0.45, 0, 0.18).position)
      await screen.add('Force Control')
      await screen.select('Force Control')
      // The force of an axis can be set only once that axis is ticked.
      expect(await button('Force Z').isDisabled()).toBe(true)
      await tick('Z')
      await screen.untilTaken()
      await button('Force Z').tap()
      // The keys give 20 and then turn its sign, so -20 is set. The contact below reports the
      // opposite, about 20.
      await tapKeys(screen.page, '2', '0', '+/-', 'confirm')
      await button('Settings').tap()
      // The form shows one decimal, so 0.25 reads as 0.3.
      await screen.enter('Environmental stiffness:', 0.25)
      await screen.form.getByText('0.3', { exact: true }).waitFor()
      expect(await lookFaults(screen.page)).toEqual([])

      await screen.select('Empty')
      await screen.add('Wait')
      await screen.form.getByRole('radio', { name: 'Wait:' }).tap()
      await screen.row('Wait: 0.01s').waitFor()
      // The wait inside the node lasts long enough for the force to build up and be measured.
      await screen.enter('Wait:', 900)
      await screen.row('Wait: 900s').waitFor()
      await screen.play()
      await screen.untilRunState('Running')
      await expect.poll(() => screen.box.contact.force[2]).toBeCloseTo(20)
    })

    test('an insertion brings its Direction and a stop condition, and takes one more while a limit is free', async () => {
      await screen.add('Force Assembly')
      await screen.select('Force Assembly')
      // While the call is held the choice is not finished, and Hole Search must not be open to a
      // tap. Counting the enabled ones passes whether the button is off or gone.
      const release = screen.box.faults.hold('/api/program/waypoint/add')
      await button('Compliant Insertion').tap()
      await expect
        .poll(() => button('Hole Search').and(screen.page.locator(':enabled')).count())
        .toBe(0)
      release()
      await screen.choose('Adjust Trajectory', 'Spiral')
      const insertion = [
        '  !Force Assembly: Compliant Insertion Spiral',
        '    !Direction',
        '      !Waypoint_1',
        '      !Waypoint_2',
      ]
      await rows().toEqual([...insertion, '    !Until', '      !Empty'])
      expect(await lookFaults(screen.page)).toEqual([])

      await screen.select('Until')
      await tick('Timeout')
      await screen.enter('Timeout', 2.46)
      await tick('Max Force')
      await screen.row('Until: timeout 2.5 s , max force 200 N').waitFor()
      // With both Timeout and Max Force in one Until, no limit is left for another. Without Max
      // Force one is free, and a second Until may be added.
      await mayAddUntil().toBe(false)
      await tick('Max Force')
      await mayAddUntil().toBe(true)
      await addUntil().tap()
      const first = ['    !Until: timeout 2.5 s', '      !Empty']
      await rows().toEqual([...insertion, ...first, '    !Until', '      !Empty'])
      if (side === 'document') expect(await screen.selected()).toBe('Until')
      await mayAddUntil().toBe(false)

      // The bare name is that of the new, empty Until, as the first one has its timeout in its
      // row.
      await screen.select('Until')
      await button('Delete').tap()
      await rows().toEqual([...insertion, ...first])

      await screen.select('Direction')
      await screen.act('Delete')
      await screen.select('Force Assembly: Compliant Insertion Spiral')
      await screen.form.getByText('The node “Direction” is missing.').waitFor()
    })
  },
  // The palette of a document has the assembly from this version on.
  (side) =>
    side === 'tree' ? {} : { interfaceVersion: '1.34.0', customization: { enableAgv: true } },
)
