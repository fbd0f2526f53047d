/*
 * Keeps the list of programs that can be opened by a number, and opens one on request. The routes
 * change the list only through `installation.set`, with a new array each time, and `put` holds the
 * rules that adding and updating share: the range of the ID, its uniqueness and the order by ID.
 * `switchToProgram` looks an ID up in that same list, so a change counts from the next switch on.
 */
import { basename } from 'node:path/posix'
import { PROGRAM_IDS } from '@/shared/robot/io-actions'
import { join } from '../../backend/files'
import type { Box } from '../../box'
import { failureText } from '../../controller/failure'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'

declare module '../../subject' {
  interface InstallationData {
    /** The programs that an input can switch to. */
    switchPrograms: { id: number; program: string }[]
  }
}

const PROGRAM_SWITCHED = 15 // the code of the message

/** Opens the program with this ID, and tells the pages. Never under a run. */
export function switchToProgram({ installation, openProgram, program, reports }: Box, id: number) {
  // The ID is looked up before the state of the program, so an unknown one is told as such even
  // during a run. A paused program is not 'Stopped' either, and is refused like a running one.
  const entry = installation.data.switchPrograms.find((one) => one.id === id)
  if (!entry) throw new Refusal(400, failureText('There is no program with the ID {}', id))
  if (program.state !== 'Stopped')
    throw new Refusal(400, failureText('No program is loaded while one runs'))
  openProgram.load(entry.program)
  // The message comes after the load, so a load that throws is not announced. '/jobs/main.pro' is
  // told as 'jobs/main'.
  reports.send(PROGRAM_SWITCHED, 'INFO', 'Robot', entry.program.replace(/^\/|\.pro$/g, ''))
}

export function switchList({ files, installation, openProgram }: Box): Routes {
  const all = () => installation.data.switchPrograms
  const without = (id: number) => all().filter((one) => one.id !== id)

  /** A program goes with the installation that it names. */
  function isUsable(program: string) {
    // A program without an installation path, or with one whose file is gone, gives false. The
    // routes pass that on as their reply instead of refusing.
    const { installationRelativePath } = openProgram.read(program).VuroProgram
    return !!installationRelativePath && files.exists(join(installationRelativePath))
  }

  // `others` is the list without the entry that is being written. With the IDs 1 and 2 in use, an
  // update of 2 may thus keep 2, but is refused 1.
  function put(others: ReturnType<typeof all>, id: number, program: string) {
    // The test for an integer also turns away fractions, NaN and numbers sent as text.
    if (!Number.isInteger(id) || id < PROGRAM_IDS.min || id > PROGRAM_IDS.max)
      throw new Refusal(400, 'An ID is from 1 to 99', '程序编号应为 1 到 99')
    if (others.some((one) => one.id === id))
      throw new Refusal(400, 'The ID is already used', '程序编号已被使用')
    // `sort` works in place, here on the fresh array and not on the stored one.
    installation.set({ switchPrograms: [...others, { id, program }].sort((a, b) => a.id - b.id) })
    return true
  }

  return {
    'POST /api/installation/general/startup/get-program-list': () =>
      all().map(({ id, program }) => ({
        id,
        program,
        name: basename(program),
        isExist: !files.exists(program), // whatever its name says, it marks the entry as faulty
      })),
    'POST /api/installation/general/startup/add-program': ({ id, program }) =>
      isUsable(program) && put(all(), id, join(program)),
    'POST /api/installation/general/startup/update-program'({ oldId, newId, program }) {
      const entry = all().find(({ id }) => id === oldId)
      // A program that stays the same is not checked again, so an entry can get another ID even
      // when its program is no longer usable.
      if (!entry || (program !== entry.program && !isUsable(program))) return false
      return put(without(oldId), newId, join(program))
    },
    'POST /api/installation/general/startup/delete-program'({ id }) {
      // Equal lengths mean that no entry has this ID; the installation is then left untouched.
      if (without(id).length === all().length) return false
      installation.set({ switchPrograms: without(id) })
      return true
    },
  }
}
