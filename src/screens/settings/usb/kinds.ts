/*
 * Offers the kinds of files for an import from USB, with their wording. `getFileEnum` asks a
 * backend that has such lists; for others it gives undefined without a request, and the built-in
 * table can step in.
 */
import { $service } from '@/link/api/service'
import { UsbKind } from '@/shared/formats/packages'
import { importApi } from '@/shared/paths'
import type { UsbFileKind } from '@/shared/wire/usb-import'
import { has } from '@/store/has'
import { t, tr } from '@/texts'

/**
 * The order here is the order on offer, as `filter` keeps it; the values don't decide it. Rows
 * with `isLater` need `has.usbPackages`.
 */
const BUILT_IN = [
  { name: 'All', value: UsbKind.ALL },
  { name: 'Software', value: 1 },
  { name: 'Firmware', value: 2 },
  { name: 'Shell', value: UsbKind.PATCH, isLater: true },
  { name: 'Record', value: 3 },
  { name: 'Program', value: 4 },
  { name: 'Extensions', value: 7, isLater: true },
  { name: 'Configure', value: 5 },
  { name: 'Lua', value: 6 },
  { name: 'OEM', value: 9, isLater: true },
]

/** The kinds to offer as long as the backend has told none. */
export const builtInKinds = (): UsbFileKind[] =>
  BUILT_IN.filter(({ isLater }) => !isLater || has.usbPackages)

/** The bare word "Program" is a screen. */
export const kindText = (name: string) => (name === 'Program' ? t('setting.Program') : tr(name))

export const getFileEnum = async (signal: AbortSignal) =>
  has.fileKindLists ? $service(importApi.getFileEnum, 'get', undefined, { signal }) : undefined
