/*
 * Builds a program that follows a conveyor three times while DO15 is on. `conveyor` fixes the
 * order of the children: a move to the standby point, the folder of tracked motion, then any
 * further folders, such as the one for a stop.
 */
import type { Values } from '@/program/model/fields'
import { main, move, node, point, setOutput, times, wait, type Plan } from './build'

export const folder = (folder_name: string, ...steps: Plan[]) =>
  node('Folder', { folder_name }, ...steps)

/** The arm waits above the start of the first conveyor's workspace, where `tracked` is taught. */
export const conveyor = (values: Values, tracked: Plan[], ...folders: Plan[]) =>
  node(
    'ConveyorTracking',
    { conveyor_id: 0, ...values },
    move(point('Standby', 0.45, -0.24, 0.26)),
    folder('Tracking Motion', ...tracked),
    ...folders,
  )

/**
 * Straight up or down, as x and y are those of the standby point: from 0.26 to 0.2 the tool sinks
 * 60 mm.
 */
const line = (name: string, z: number) => move(point(name, 0.45, -0.24, z), { type: 'MOVE_L' })

/** DO15 runs the feeder. */
export const conveyorExamples = {
  '/conveyor/stamp.pro': [
    main(
      setOutput('DO15', true),
      times(
        3,
        conveyor(
          {},
          [line('On_workpiece', 0.2), wait(1), line('Off_workpiece', 0.26)],
          folder('Stop Action', move(point('Clear_of_belt', 0.35, 0, 0.3))),
        ),
      ),
      setOutput('DO15', false),
    ),
  ],
}
