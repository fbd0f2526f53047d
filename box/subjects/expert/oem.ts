/*
 * Manages the list of OEM packages and which of them is chosen. The whole state is one settings
 * value, replaced through setOem and read anew by each step, so a later step sees what an earlier
 * one stored. Choosing changes chosen alone; inUse follows elsewhere, at the start of the box.
 */
import { cutEnding } from '@/shared/formats/file-names'
import { checkedName, damaged, join, nameTaken } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { descriptionIn } from '../update/description'

/** Packages are told by their names; an empty one is none. */
export interface OemState {
  packages: { name: string; version: string }[]
  /** The package in use from the next start on. */
  chosen: string
  /**
   * Protects the running package from deletion, even after another one was chosen.
   */
  inUse: string
}

export const FRESH_OEM: OemState = {
  packages: [
    { name: 'integrator', version: '1.2.0' },
    { name: 'training', version: '2.0.1' },
  ],
  chosen: '',
  inUse: '',
}

/**
 * Copies the fields that are not given, so callers pass just what changes; a list of packages is
 * replaced whole.
 */
export const setOem = ({ settings }: Box, changed: Partial<OemState>) =>
  settings.set({ oem: { ...settings.now.oem, ...changed } })

export function oemRoutes(box: Box): Routes {
  const now = () => box.settings.now.oem
  const has = (name: string) => now().packages.some((one) => one.name === name)
  function choose(name: string, isChosen: boolean) {
    if (!has(name)) throw new Refusal(6010, 'There is no such package', '没有此 OEM 包')
    // Switching off a package that is not the chosen one changes nothing: with training chosen,
    // uninstalling integrator keeps training.
    if (isChosen || now().chosen === name) setOem(box, { chosen: isChosen ? name : '' })
    return true
  }

  return {
    'GET /api/expert/oem-list': () =>
      now().packages.map((one) => ({ ...one, status: one.name === now().chosen })),
    'POST /api/expert/add-oem'({ name: fileName, pathDir }) {
      const name = cutEnding(checkedName(fileName), '.oem')
      const description = descriptionIn(box.files.read(join(pathDir, `${name}.oem`)))
      // A file without a readable description is refused before the list changes.
      if (!description) throw damaged(fileName)
      if (has(name)) throw nameTaken()
      setOem(box, { packages: [...now().packages, { name, version: description.version }] })
      return true
    },
    'DELETE /api/expert/delete-oem'({ name }) {
      if (name === now().inUse) throw new Refusal(6010, 'The package is in use', 'OEM 包正在使用')
      // Has to come before the removal: it refuses an unknown name, and clears the choice so that
      // chosen can't name a package that is gone.
      choose(name, false)
      setOem(box, { packages: now().packages.filter((one) => one.name !== name) })
      return true
    },
    'POST /api/expert/uninstall-oem': ({ name }) => choose(name, false),
    'PATCH /api/expert/load-oem': ({ name, status }) => !name || choose(name, status),
  }
}
