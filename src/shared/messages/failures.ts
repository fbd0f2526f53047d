/**
 * Why a script ends, or a program doesn't start. These arrive with their values filled in; "{}" is where one stands.
 * Of two that fit, the first counts.
 */
export const FAILURES = [
  // Lua's own
  'attempt to index a {} value',
  'attempt to call a {} value',
  'attempt to perform arithmetic on a {} value',
  'attempt to concatenate a {} value',
  'attempt to get length of a {} value',
  'attempt to compare two {} values',
  'attempt to compare {} with {}',
  'bad argument #{} to {} ({} expected, got {})',
  '{} expected (to close {} at line {}) near {}',
  '{} expected near {}',
  'unexpected symbol near {}',
  'syntax error near {}',
  'unfinished string near {}',
  'stack overflow',

  // What a script asks for is missing
  'This node is incomplete: {}',
  'There is no variable {}',
  'There is no feature {}',
  'There is no TCP {}',
  'There is no payload {}',
  'There is no signal {}',
  'There is no input {}',
  'There is no output {}',
  'There is no pin {} of "{}"',
  'There is no track {}',
  'There is no conveyor {}',
  'There is no gripper {}',

  // Values that don't fit
  "The variable {} can't hold {}",
  '{} can only be read',
  "{} can't be {}",
  '{} takes a number, true or false',
  '{} takes only plain values',
  'sleep takes a number of seconds',
  'A pulse takes a number of seconds',
  'A fraction is from 0.01 to 1',
  'A collision level is from 0 to {}',
  'A payload is a mass and the three numbers of its centre',
  'A pose has six values',
  'A pose, an offset or a joint position is six numbers',
  'A direction is three numbers',
  'A distance is a number of metres',
  'The correction {} holds no pose',
  "A script in the background can't call {}",

  // Welding
  'Seam "{}": {}',
  'The welder is not set up',
  'The welder is not connected',
  'The welder is not ready',
  'The welder has no output for {}',
  'node {}: {}',
  'The arc has failed',
  'The line laser is not calibrated',
  'The line laser does not answer',
  'The line laser sees no seam',
  'it has no pose',
  'it has no welding skill',
  'it has no multi-pass set',
  'its O and P points are not set',
  'it needs a point that is not found before it',
  'a pass has no welding skill',
  'the multi-pass marks do not match',
  'the multi-pass block has no end',
  'an arc has three points',
  'the three points of the arc lie in one line',
  'the search has no start',
  'the search has no end',
  'the tracking has no start',
  'the tracking has no end',
  'a line needs two points',
  'the two lines do not cross',

  // Motion
  'Something else moved the arm',
  'The three points of a circle lie in one line',
  'This direction points nowhere',
  'The track {} is damaged',
  'The track {} leaves the limits of the joints',
  'The interval of a track is above 0',
  'This hole search has no plane or speed',
  'No hole was found',
  'An insertion needs a Direction',
  'The insertion is blocked',

  // Devices
  'The device of {} does not take it',
  'Conveyor {} is disabled or not calibrated',
  'Conveyor {} has no previous workpiece',
  'The gripper {} is disabled',
  'The gripper {} is not ready',
  'The gripper {} does not answer',
  'The gripper {} has failed',
  'No camera answers at port {}',
  'The camera is not in the installation',
  'The camera {} is not set up',
  'The camera {} tells only offsets',
  'No initial pose has been captured',

  // The mobile base
  'The controller of the mobile base does not answer',
  'The mobile base is busy with another task',
  'The mobile base has touched something',
  'A speed of the mobile base is 0',
  'No station is set',
  'The map has no station {}',
  'No way leads to the station {}',
  'The station {} has no charger',
  'There is no charger here',
  'There is no rail here',
  'The base is not aligned with the rail',
  'There is no axis "{}"',
  'That is no pose',

  // A program that an input or the start of the box is to load and run
  'The program is incomplete',
  'There is no program with the ID {}',
  'No program is loaded while one runs',
  '{} does not exist',
  '{} is damaged',
] as const
/**
 * A union of the exact texts, which `as const` keeps from widening to `string`. A table keyed by
 * it must follow each change of wording above.
 */
export type Failure = (typeof FAILURES)[number]

/** Takes a message apart into its text and its values. One that isn't known is its own text. */
export function takeApart(message: string) {
  // The order of the list matters here. "The track A is damaged" fits both 'The track {} is
  // damaged' and '{} is damaged'; since the first stands earlier, the value is "A" and not "The
  // track A". Texts that begin with "{}" and have few words of their own therefore belong behind
  // the more specific ones.
  for (const text of FAILURES) {
    // Escaping comes first, or it would also hit the brackets and the dot of the groups put in for
    // "{}". It covers only dots and round brackets, as no text above has other characters special
    // to a pattern; a new text with "?", "+" or "[" needs them added. A group takes at least one
    // character and no line break, so a message with an empty value or one of several lines
    // doesn't fit.
    const pattern = text.replace(/[.()]/g, '\\$&').replaceAll('{}', '(.+?)')
    // Both anchors make the text cover the whole message, and `slice(1)` drops the full match to
    // leave the values in order. Each group takes as little as it can: 'node 4: Seam "A": it has
    // no pose' gives "4" and 'Seam "A": it has no pose'. That second value is a message itself and
    // is not taken apart further.
    const values = new RegExp(`^${pattern}$`).exec(message)?.slice(1)
    // A text without "{}" gives an empty list, which is still truthy and so counts as found; only
    // a failed match is undefined.
    if (values) return { text, values }
  }
  // The same shape as a known text without values, so a caller can't tell the two apart by
  // `values`.
  return { text: message, values: [] }
}
