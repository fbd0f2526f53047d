import { shallowReactive } from 'vue'
import type { UsbDriveEntry } from '../shared/machine'
import { importApi } from '../shared/paths'
import { $service } from './service'

/** The USB drives in the control box, mounted or not, and the one to work with. */
export const usb = shallowReactive<{ drives: UsbDriveEntry[]; chosen?: UsbDriveEntry }>({
  drives: [],
})

export async function listDrives() {
  usb.drives = (await $service(importApi.getDiskName, 'get')) ?? []
  usb.chosen = choose(usb.drives, usb.chosen)
}

/** The drive from before, wherever it is mounted now; else one that can be written to, else any. */
export const choose = (drives: readonly UsbDriveEntry[], before?: UsbDriveEntry) =>
  drives.find(({ name, device }) => name === before?.name && device === before.device) ??
  drives.find(({ name, device, path }) => name && device && path) ??
  drives[0]

export const mount = () => setMounted(true)
export const eject = () => setMounted(false)

/** Gives whether the box could do it with the chosen drive. */
async function setMounted(isMount: boolean) {
  const { name = '', path = '', device = '' } = usb.chosen ?? {}
  const isDone = await $service(importApi.installUdisk, 'post', { name, path, device, isMount })
  await listDrives().catch(() => {}) // it has told why
  return !!isDone
}
