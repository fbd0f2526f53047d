/*
 * Serves a page that polls a camera for pictures: the state of the link, an image and the pose of
 * the workpiece. The routes share one MonitorLink, whose flag for a new picture is set by linking
 * and cleared by fetching the image. That image is a stored photo, picked by where the workpiece
 * appears to the camera.
 */
import { readFileSync } from 'node:fs'
import { isValidIP } from '@/shared/formats/addresses'
import type { Box } from '../../box'
import type { Routes } from '../../subject'
import { seenBy } from '../cameras/picture'
import { placeInView, toldPose } from './table'

// The camera of the plug-in page that shows pictures as they come.

export const MONITOR_CAMERA = 'MM'
export const NEW_PICTURE_EVERY = 4000 // ms
const MIDDLE = 0.02 // m to either side

export class MonitorLink {
  ip = ''
  hasNewPicture = false
  private isMade = false

  constructor(private box: Box) {}

  /** A camera that was unplugged must be linked again. */
  get isLinked() {
    // Reading this can change it: a silent device clears `isMade`, so the link stays down when the
    // device answers again, until `link` succeeds.
    return (this.isMade &&= !this.box.fieldDevices.named(MONITOR_CAMERA).isSilent)
  }

  link(ip: string) {
    this.isMade = isValidIP(ip)
    // A failed attempt drops the link but leaves the earlier `ip` in place.
    if (this.isLinked) Object.assign(this, { ip, hasNewPicture: true })
    return this.isLinked
  }

  unlink() {
    this.isMade = false
  }
}

/** The one of a few that is nearest to the truth. */
function photoOf(box: Box) {
  const workpiece = placeInView(box, 'workpiece')
  if (!workpiece) return 'empty'
  const [x] = seenBy(box.cameras.frame, workpiece).place
  // Along the camera's own x, 0.01 gives the middle photo, -0.05 the left one and exactly 0.02 the
  // right one.
  if (Math.abs(x) < MIDDLE) return 'middle'
  return x < 0 ? 'left' : 'right'
}

export function monitorRoutes(box: Box): Routes {
  const { monitorLink: link, visionFaults } = box
  return {
    'GET /api/mm-vision/has-connect': () => ({
      ip: link.ip,
      status: link.isLinked,
      imageChangeStatus: link.isLinked && link.hasNewPicture,
    }),
    'POST /api/mm-vision/connect': ({ ip }) => link.link(ip),
    'GET /api/mm-vision/disconnect'() {
      link.unlink()
      return true
    },
    'GET /api/mm-vision/image'() {
      link.hasNewPicture = false
      if (!link.isLinked || visionFaults.sendsEmptyPictures) return new Uint8Array()
      return readFileSync(new URL(`photos/${photoOf(box)}.jpg`, import.meta.url))
    },
    'GET /api/mm-vision/pose'() {
      const workpiece = link.isLinked && placeInView(box, 'workpiece')
      return workpiece ? { pose: toldPose(workpiece) } : null
    },
  }
}
