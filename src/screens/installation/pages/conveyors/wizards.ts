/*
 * Holds the words of the conveyor wizards, step by step, and names the zones to be drawn with
 * them. A wizard is a function of the conveyor, so its texts are translated when it is called and
 * not when the module loads. A step that a wizard leaves out has no key in its object. Steps that
 * occur more than once come from helpers, which build a new object at each call.
 */
import type { ConveyorTrack } from '@/shared/wire/conveyors'
import { nameText, t } from '@/texts'
import type { StepName, WizardName } from './run'

interface StepWords {
  /** In the list of steps, and above the step unless it has a title. */
  caption: string
  /**
   * For a heading that says more than the list: the quick wizard lists “Configure Detection
   * Sensor” and heads the step “Configure Workpiece Detection Sensor”.
   */
  title?: string
  lines: string[]
  /** The zones that the drawing of the step shows. */
  zones?: ('silent' | 'window' | 'work')[]
}

/**
 * These are source texts, not yet translated, unlike the lines of a step, which have been through
 * `t`.
 */
export const ZONE_NOTES = {
  'Silent Zone':
    'The area between the workpiece detection sensor and the start of the workspace. When a workpiece enters this zone, it is added to the tracking queue, but the robot will not begin tracking until the workpiece reaches the workspace.',
  Workspace:
    'The region where the robot performs tracking. The robot starts tracking when the workpiece reaches the workspace start point and terminates the tracking if it is not completed before reaching the end point.',
  'Start Window':
    'If the workpiece leaves the start window before the robot begins tracking, the system cancels this tracking task to ensure the motion can be completed successfully.',
} as const

/**
 * Carries no number, as it stands alone when a workpiece is measured and comes first of three in
 * `workspace`.
 */
const letItPass = () =>
  t(
    'Place the workpiece on the incoming side of the detection sensor, then start the conveyor.When the workpiece passes the sensor and reaches the start point of the robot workspace, stop the conveyor.',
  )

const encoder = (): StepWords => ({
  caption: t('Configure Tracking Encoder'),
  lines: [
    t(
      'Install the conveyor tracking encoder correctly on the conveyor.After installation, start the conveyor and confirm that the encoder value changes as the conveyor moves.',
    ),
  ],
})

/**
 * The two later texts bring their own numbers, 1 and 2, but here `letItPass` goes in front. So the
 * first digit of each is replaced after the translation: “1. Do not touch” becomes “2. Do not
 * touch”, and “2. Use” becomes “3. Use”. This works only while a translation has its number as its
 * first digit. Changing the number in the source text instead would change the key that `t` is
 * given.
 */
const workspace = (): StepWords => ({
  caption: t('Set Workspace'),
  lines: [
    `1. ${letItPass()}`,
    t(
      '1. Do not touch the workpiece. Start the conveyor to move the workpiece into the workspace.',
    ).replace(/\d/, '2'),
    t(
      '2. Use the teaching function to move the robot arm, and position the TCP to a distinctive feature point on the workpiece.',
    ).replace(/\d/, '3'),
  ],
  zones: ['silent', 'window', 'work'],
})

/**
 * The line comes in translated, since it is all that differs between the wizards' last steps.
 */
const finish = (line: string): StepWords => ({ caption: t('Finish'), lines: [line] })

/** The steps of each wizard, in their order. */
export const WIZARDS: Record<
  WizardName,
  (conveyor: ConveyorTrack) => Partial<Record<StepName, StepWords>>
> = {
  // The only wizard that uses the conveyor, for its name in the last step. `detection` and
  // `teaching` show the same words, as these cover both letting the workpiece pass and pointing at
  // it.
  quick: ({ xmlTagName }) => ({
    start: {
      caption: t('Start'),
      lines: [
        t(
          'This wizard will guide you through the sensor configuration and workspace calibration for the Conveyor Tracking function.',
        ),
      ],
      zones: ['silent', 'window', 'work'],
    },
    encoder: encoder(),
    sensor: {
      caption: t('Configure Detection Sensor'),
      title: t('Configure Workpiece Detection Sensor'),
      lines: [
        t(
          'You can use either a laser sensor or a camera for workpiece detection and localization.',
        ),
      ],
      zones: ['silent'],
    },
    detection: workspace(),
    teaching: workspace(),
    finish: finish(
      t(
        'You have completed the calibration for Conveyor %1. Tap “Apply” to activate the settings.',
        nameText(xmlTagName ?? ''),
      ),
    ),
  }),
  // The length comes from the two edges at the sensor, so there is no point to teach and no step
  // for the encoder.
  workpiece: () => ({
    start: {
      caption: t('Start'),
      lines: [t('This wizard will guide you through the measurement of the workpiece length.')],
      zones: ['silent', 'window'],
    },
    sensor: {
      caption: t('Configure Detection Sensor'),
      lines: [t('Please verify the configuration and status of the detection sensor.')],
    },
    detection: { caption: t('Measure Workpiece'), lines: [letItPass()], zones: ['silent'] },
    finish: finish(t('Workpiece length measured. Tap Apply to confirm.')),
  }),
  // This calculation rests on two taught points and their counts, so it needs neither the sensor
  // nor a detection.
  encoder: () => ({
    start: {
      caption: t('Start'),
      lines: [t('This wizard will guide you through the measurement of the tracking encoder.')],
      zones: ['window', 'work'],
    },
    encoder: encoder(),
    teaching: {
      caption: t('Measure Encoder'),
      lines: [
        t('1. Place the workpiece on the conveyor (within robot workspace).'),
        t('2. Teach and move the robot arm, point TCP to a workpiece feature.'),
      ],
      zones: ['window', 'work'],
    },
    finish: finish(
      t(
        'You have completed the tracking encoder measurement. Tap “Apply” to activate the settings.',
      ),
    ),
  }),
}
