/*
 * Stores recorded tracks as files in one folder, lists and edits them, and plays them on the arm.
 * The routes work on the files and then bring the open program's tree up to date, since its nodes
 * name tracks by their file name. `samplesOf` is the way from a name to usable samples, and
 * `playTrack` checks these in full before the first move. The SDK calls are a separate matter:
 * they move the arm along buffers that the caller fills, without any file.
 */
import { basename } from 'node:path/posix'
import { renamed } from '@/program/model/references'
import { nextFreeName } from '@/shared/formats/names'
import { cutEnding } from '@/shared/formats/file-names'
import { armKinematics, forwardKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import {
  parseRecordJson2Waypoint,
  TRACK_ENDING,
  TRACK_INTERVAL,
  type Track,
} from '@/shared/program/track'
import type { RecordListEntry } from '@/shared/wire/tracks'
import { checkedName, join, nameTaken } from '../backend/files'
import type { Box } from '../box'
import { isSixNumbers } from '../controller/arm'
import { Refused } from '../controller/arm-codes'
import { armConfiguration } from '../controller/arm-configuration'
import { legOf, timedLeg } from '../controller/arm-course'
import { isWithin, jointWay } from '../controller/arm-ways'
import { failure } from '../controller/failure'
import { PathBuffers } from '../controller/path-buffers'
import { subject, type Routes, type ScriptFunctions, type SdkCalls } from '../subject'

export const TRACKS = '/tracks'

/**
 * The folder need not exist, for instance when no track was ever saved; then there are simply no
 * tracks.
 */
const trackFiles = ({ files }: Box) =>
  files.exists(TRACKS) ? files.filesUnder(TRACKS).filter((file) => file.endsWith(TRACK_ENDING)) : []
const trackNames = (box: Box) => trackFiles(box).map((file) => basename(file))

/** From home to one side and back, in six seconds. */
function wave(): Track {
  const { q_home } = armConfiguration.Geometry
  // 61 samples, because both ends count: between them lie 60 intervals.
  const points = Array.from({ length: 61 }, (_, sample) => {
    // Goes from 0 at sample 0 over 0.5 at sample 15 to 1 at sample 30, and back to 0 at sample 60.
    // The cosine is flat at both ends and at the turn, so the arm starts, turns and stops gently.
    const swing = (1 - Math.cos((sample / 60) * 2 * Math.PI)) / 2
    const angles = q_home.with(0, q_home[0] - 0.8 * swing).with(2, q_home[2] - 0.3 * swing)
    return { TcpOffset: NO_OFFSET, angles, pose: forwardKinematics(angles, NO_OFFSET) }
  })
  return {
    dh: {
      ...armKinematics,
      jointCheckSum: '',
      status: 'NOT_INITIALIZED',
      validChecksum: false,
    },
    interval: TRACK_INTERVAL,
    points,
    time: '2025-01-01 08:00:00',
    version: '',
    count: points.length,
  }
}

function routes(box: Box): Routes {
  const { files, tree } = box
  // Each route that takes a file name builds its path here, so the name is checked before it
  // becomes one.
  const place = (fileName: string) => join(TRACKS, checkedName(fileName))

  function entry(file: string): RecordListEntry {
    const fileName = basename(file)
    // A file that can't be read still gets its line, marked as broken and with no samples, so one
    // bad file does not make the whole list fail.
    try {
      const fileCount = parseRecordJson2Waypoint(files.readRecord(file)).length
      return { fileName, fileCount, isBroken: false }
    } catch {
      return { fileName, fileCount: 0, isBroken: true }
    }
  }

  return {
    'GET /api/installation/general/record/all': () => trackFiles(box).map(entry),
    'GET /api/installation/general/record/get': ({ fileName }) =>
      String(files.read(place(fileName))),
    'GET /api/installation/general/record/nextName'() {
      // The endings come off so that bare names are compared, and the ending is put back on the
      // result.
      const taken = trackNames(box).map((name) => cutEnding(name, TRACK_ENDING))
      return nextFreeName(taken, 'Track') + TRACK_ENDING
    },
    'POST /api/installation/general/record/save'({ fileName, fileContent }) {
      // Saving does not overwrite: a name in use is refused before anything is written.
      if (files.exists(place(fileName))) throw nameTaken()
      files.writeWithFolders(place(fileName), fileContent)
      // A node of the open program may name this track, which exists from now on, so the tree is
      // looked over again.
      tree.review()
      return true
    },
    'POST /api/installation/general/record/rename-file'({ oldFileName: from, newFileName: to }) {
      // The file goes first. If the move fails, the nodes keep the old name, which is still the
      // right one.
      files.move(place(from), place(to))
      tree.rewrite((nodes) => renamed(nodes, { sort: 'track', from, to }))
      return true
    },
    'POST /api/installation/general/record/del'({ fileName }) {
      files.delete(place(fileName))
      tree.review()
      return true
    },
  }
}

function sdk({ arm, program }: Box): SdkCalls {
  // One set of buffers for all the calls: what `pathBufferAlloc` makes is found by its name in the
  // later ones.
  const buffers = new PathBuffers(arm)
  return {
    getMotionControl: {
      pathBufferFree: async (name) => buffers.free(name),
      pathBufferAlloc: async (name, _type, size) => buffers.alloc(name, size),
      pathBufferAppend: async (name, points) => buffers.append(name, points),
      pathBufferEval: async (...args) => buffers.evaluate(...args),
      pathBufferValid: async (name) => buffers.isValid(name),
      // During a run, or a pause, the call is answered with a code of refusal and the arm is left
      // to the program.
      movePathBuffer: async (name) =>
        program.state === 'Stopped' ? buffers.move(name) : Refused.notStopped,
      getExecId: async () => (arm.motion.isSteady ? -1 : 0),
    },
  }
}

export function samplesOf(box: Box, fileName: string) {
  // Only a name from the list goes on to become a path. It also tells a missing track from a
  // damaged one.
  if (!trackNames(box).includes(fileName)) throw failure('There is no track {}', fileName)
  try {
    const samples = parseRecordJson2Waypoint(box.files.readRecord(join(TRACKS, fileName)))
    // No samples at all, or one that is not six numbers, falls through to the same failure as
    // unreadable text. Callers can thus rely on a first sample.
    if (samples.length && samples.every(isSixNumbers)) return samples
  } catch {
    // What can't be read is told as damaged below.
  }
  throw failure('The track {} is damaged', fileName)
}

function luaOfProgram(box: Box): ScriptFunctions {
  const { arm, program } = box
  const { a_joint_default, v_joint_default } = armConfiguration.Joint
  return {
    /** To the first sample, then to one more every `interval` s. */
    async playTrack(fileName: string, interval: number) {
      // All the checks come before the first move, so a track that can't be played to its end is
      // not begun.
      const samples = samplesOf(box, fileName)
      // Written as a negation so that NaN and a missing interval are refused too; `interval <= 0`
      // would let them pass.
      if (!(interval > 0)) throw failure('The interval of a track is above 0')
      if (!samples.every((joints) => isWithin(arm.limits, joints)))
        throw failure('The track {} leaves the limits of the joints', fileName)
      if (program.moves.isBehind(this.task)) await program.moves.finish(this) // no blend leads into it
      // The way is planned from the position that `follow` hands in, with the default speed and
      // acceleration of the joints. The timed leg has no way of its own to the first sample, so
      // this move must come first.
      const isAtStart = await program.moves.follow(this, (from) => ({
        leg: legOf(jointWay(from, samples[0]), v_joint_default, a_joint_default),
      }))
      // Skipped when the first move did not reach its end, since the track would then begin from
      // the wrong place.
      if (isAtStart) await program.moves.follow(this, () => ({ leg: timedLeg(samples, interval) }))
    },
  }
}

export default subject({
  // The box starts with one good track and one whose text breaks off after 500 characters, which
  // is no longer valid JSON.
  files: () => ({
    [`${TRACKS}/wave.rec`]: JSON.stringify(wave()),
    [`${TRACKS}/broken.rec`]: JSON.stringify(wave()).slice(0, 500),
  }),
  names: (box) => ({ track: () => trackNames(box) }),
  routes,
  sdk,
  luaOfProgram,
})
