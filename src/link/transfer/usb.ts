import { shallowReactive } from 'vue'
import { tell } from '@/kit/ask'
import type { UsbDriveEntry } from '@/shared/robot/machine'
import { importApi } from '@/shared/paths'
import { t } from '@/texts'
import { $service } from '../api/service'

/** The USB drives in the control box, mounted or not, and the one to work with. The box tells when they change. */
export const usb = shallowReactive<{ drives: UsbDriveEntry[]; chosen?: UsbDriveEntry }>({
  drives: [],
})

/** The drive to work with once they are listed. */
type Choice = typeof preferredDrive

export async function listDrives(choose: Choice = preferredDrive) {
  usb.drives = (await $service(importApi.getDiskName, 'get')) ?? []
  usb.chosen = choose(usb.drives, usb.chosen)
}

/** The drive from before, wherever it is mounted now. */
export const findDrive = (drives: readonly UsbDriveEntry[], before?: UsbDriveEntry) =>
  drives.find(({ name, device }) => name === before?.name && device === before.device)

/** That one, else one that can be written to, else any. */
export const preferredDrive = (drives: readonly UsbDriveEntry[], before?: UsbDriveEntry) =>
  findDrive(drives, before) ??
  drives.find(({ name, device, path }) => name && device && path) ??
  drives[0]

export async function mountDrive(choose?: Choice) {
  if (await setMounted(true, choose))
    await tell(t('Successfully mounted USB drive'), { type: 'success' })
  else await tell(t('USB drive mount failed'))
}

export async function ejectDrive(choose?: Choice, drive = usb.chosen) {
  if (await setMounted(false, choose, drive))
    await tell(t('USB drive uninstalled successfully'), { type: 'success' })
  else await tell(t('USB drive uninstalled failed'))
}

/** At the end of other work, which only a failure adds to: the drive must not be pulled out then. */
export async function ejectInPassing(drive: UsbDriveEntry) {
  const isDone = await setMounted(false, undefined, drive).catch(() => undefined) // that was shown
  if (isDone === false) void tell(t('USB drive uninstalled failed'))
}

/** Gives whether the box could do it. */
async function setMounted(isMount: boolean, choose?: Choice, drive = usb.chosen) {
  const { name = '', path = '', device = '' } = drive ?? {}
  const isDone = await $service(importApi.installUdisk, 'post', { name, path, device, isMount })
  await listDrives(choose).catch(() => {}) // it has told why
  return Number(isDone) === 1 // true, or a code
}
