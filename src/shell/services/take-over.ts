import { writeLog } from '@/host/log'
import { ask } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { backToChoice, bothDisConnect } from '@/link/connection'
import { putArmBack } from '@/link/connection/before-leaving'
import { $service } from '@/link/api/service'
import { robotApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import type { OccupiedRequest } from '@/shared/wire/socket'
import { on } from '@/store/bus'
import { t } from '@/texts'
import { singleDialog } from './single-dialog'

const FAREWELL = 1000 // ms
const dialog = singleDialog()

/** Asks the operator whether another device gets the control box. Who says nothing for a minute keeps it. */
async function answer({ deviceName, appIp, uuid }: OccupiedRequest) {
  const question = t(
    'Device is requesting to take over control of the current connection. Do you want to allow it?',
  )
  const choice = await dialog.show((signal) =>
    ask({
      type: 'warning',
      title: t('Access Control'),
      text: `${deviceName}(${appIp})\n${question}`,
      buttons: { refuse: t('Reject'), agree: t('Agree and disconnect') },
      countdown: { refuse: 60 },
      signal,
    }),
  )
  if (!choice) return
  // After a yes the other device has the arm at once, and knows nothing of what we left undone.
  const reply = choice === 'agree' && (await putArmBack()) !== false
  writeLog(`${deviceName}(${appIp}) asked for the control box: ${reply}`)
  await $service(robotApi.replyOccupiedRequest, 'post', { uuid, reply })
  if (!reply) return

  await bothDisConnect()
  toast(t('Connection has been disconnected'), 'info', FAREWELL)
  await pause(FAREWELL)
  backToChoice()
}

function withdraw() {
  dialog.close()
  toast(t('Opponent has canceled the access control request'))
}

export const serveTakeOver = () =>
  on('replyOccupiedDialog', (request) => (request.visible ? answer(request) : withdraw()))
