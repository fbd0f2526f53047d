/*
 * Chooses the wording of the handheld page by model type, and names the functions that its buttons
 * can be given. All texts are looked up inside functions, so each call asks for them anew and they
 * aren't fixed at import. Model types other than 2 share one wording, which mentions the restart.
 */
import { t } from '@/texts'

/** Model 2 takes a new setting without a restart, and its buttons do more. */
export const wordingOf = (model: number) =>
  model === 2
    ? {
        title: t('Teach Pendant & Handheld Controller'),
        required: t(
          'Connecting the handheld controller enables safety protection and quick operations',
        ),
        without: t(
          'Before using "Without Handheld Controller", conduct a risk assessment and connect additional external emergency stop hardware',
        ),
        buttons: t(
          'Assign shortcut functions to physical controller buttons, with deep trigger logic via I/O settings',
        ),
      }
    : {
        title: t('Handle Setting'),
        required: t(
          'Connecting the handheld controller enables safety protection and quick operation. Restart the control cabinet after configuration to apply changes',
        ),
        without: t(
          'Before using "Without Handheld Controller", conduct a risk assessment and connect additional external emergency stop hardware. Restart the control cabinet after configuration to apply changes',
        ),
        buttons: t(
          'When the robot is enabled, long press the custom button on the handle to enter HandGuide mode. The user can drag the robot to the target pose. Release the button to exit HandGuide mode.',
        ),
      }

/**
 * The keys identify the functions and the values are their captions. `RecordPoint` is always among
 * them here, while the choice for several buttons adds it only if it is stored: ['GoHome'] gives
 * four entries there, ['RecordPoint'] gives five. `WaypointVariable` belongs to that other choice
 * alone.
 */
export const singleButtonFunctions = (): Record<string, string> => ({
  GoHome: t('Back Home'),
  HandGuide: t('HandGuide'),
  RecordPoint: t('Record feature'),
  RepeatTrack: t('Track Playback'),
})

/** "Record feature" is offered only for as long as a button has it. */
export const multiButtonFunctions = (stored: string[]): Record<string, string> => ({
  GoHome: t('Back Home'),
  HandGuide: t('HandGuide'),
  WaypointVariable: t('Add Waypoint Variable'),
  RepeatTrack: t('Track Playback'),
  ...(stored.includes('RecordPoint') && { RecordPoint: t('Record feature') }),
})
