import { tellRecordingEnd } from '@/kit/dialogs/notices'
import { toast } from '@/kit/toast'
import { features } from '@/link/installation/lists'
import { AlertCodeEnum, type Alert } from '@/shared/wire/socket'
import { dispatch } from '@/store'
import { on } from '@/store/bus'
import { tr } from '@/texts'

const NO_ANSWER_WANTED = 1
const looks = { 1: 'success', 2: 'warning', 3: 'error' } as const

/** The force sensor's readings have filled a file, of which either the controller or the backend tells. */
export function hearRecordingEnd(path: string) {
  dispatch('data/sensorRecordingStatus', false)
  void tellRecordingEnd(path)
}

function show({ type, subType, code, msg, args }: Alert) {
  const look = looks[subType as keyof typeof looks]
  if (type !== NO_ANSWER_WANTED || !look) return
  if (msg) toast(tr(msg, ...args.map(String)), look)
  if (code === AlertCodeEnum.NewCoordinatePoint) dispatch('data/installationDataIsChange', true)
}

export const serveAlerts = () =>
  on('backendAlert', (alert) => {
    // Whichever screen is shown: a node of the open document may wait for this feature.
    if (alert.code === AlertCodeEnum.NewCoordinatePoint) void features.reload()
    const [path] = alert.args
    if (alert.code === AlertCodeEnum.RecordForceSensorOverLimit && path)
      hearRecordingEnd(String(path))
    show(alert)
  })
