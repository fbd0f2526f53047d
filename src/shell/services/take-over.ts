import { writeLog } from '@/host/log'
import { ask } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { backToChoice, bothDisConnect } from '@/link/connection'
import { putArmBack } from '@/link/connection/before-leaving'
import { currentArm } from '@/link/connection/connection'
import { forgetSoleUse } from '@/link/connection/sole-use'
import { $service } from '@/link/api/service'
import { untilAnswered } from '@/link/api/until-answered'
import { robotApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import type { OccupiedRequest } from '@/shared/wire/socket'
import { on } from '@/store/bus'
import { t } from '@/texts'

const FAREWELL = 1000 // ms

/** The questions of other devices that have no answer yet. */
const open = new Map<string, AbortController>()

/** Asks the operator whether another device gets the control box. Who says nothing for a minute keeps it. */
async function answer({ deviceName, appIp, uuid }: OccupiedRequest) {
  const question = t(
    'Device is requesting to take over control of the current connection. Do you want to allow it?',
  )
  const life = new AbortController()
  open.get(uuid)?.abort()
  open.set(uuid, life)
  const choice = await ask({
    type: 'warning',
    title: t('Access Control'),
    text: `${deviceName}(${appIp})\n${question}`,
    buttons: { refuse: t('Reject'), agree: t('Agree and disconnect') },
    countdown: { refuse: 60 },
    signal: life.signal,
  })
  if (!choice) return
  open.delete(uuid)
  // After a yes the other device has the arm at once, and knows nothing of what we left undone.
  const reply = choice === 'agree' && (await putArmBack()) !== false
  writeLog(`${deviceName}(${appIp}) asked for the control box: ${reply}`)
  await untilAnswered(
    (silent) => $service(robotApi.replyOccupiedRequest, 'post', { uuid, reply }, { silent }),
    currentArm(),
  )
  if (!reply) return

  forgetSoleUse()
  await bothDisConnect()
  toast(t('Connection has been disconnected'), 'info', FAREWELL)
  await pause(FAREWELL)
  backToChoice()
}

function withdraw({ uuid }: OccupiedRequest) {
  open.get(uuid)?.abort()
  toast(t('Opponent has canceled the access control request'))
}

export function serveTakeOver() {
  on('replyOccupiedDialog', (request) => (request.visible ? answer(request) : withdraw(request)))
  on('closeSidebarAllDialog', () => open.forEach((life) => life.abort()))
}
