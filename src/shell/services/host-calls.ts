/*
 * Registers the handler of the back key with the host, then merges what the host tells about its
 * device into the store. The back key leads through a question to the exit, which disconnects
 * before it closes the app. The open question is kept in a module variable, so that a second press
 * finds it.
 */
import { JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import { ask } from '@/kit/ask'
import { bothDisConnect } from '@/link/connection'
import { getRobotProxy } from '@/link/sdk/sdk'
import { dispatch, state } from '@/store'
import { t } from '@/texts'

/** What the host may call, and what it tells about its device. */
export async function greetHost() {
  if (!JsBridge.isPresent) return
  JsBridge.registerMethod('onNativeBack', onNativeBack)

  const device = await JsBridgeMethods.getClientDeviceInfo().catch(() => undefined)
  if (!device) return
  // A name such as "1.2.3+45" gives "1.2.3".
  const version = device.versionName?.split('+')[0] ?? 'version undefined'
  const padDeviceInfo = { ...state.data.padDeviceInfo, osType: 'html5', ...device, version }
  dispatch('data/padDeviceInfo', padDeviceInfo)
  writeLog(`App version => ${version}`)
}

let question: AbortController | undefined

/** The back key of the device asks whether to exit; pressed again, it takes the question back. */
async function onNativeBack() {
  if (state.data.projectEnv !== 'Android') return
  if (question) return question.abort()
  question = new AbortController()
  const answer = await ask({
    title: t('Exit program'),
    text: t('Confirm whether to exit'),
    buttons: { stay: t('Cancel'), exit: t('OK') },
    canClose: false,
    owner: 'page',
    signal: question.signal,
  })
  // Cleared as soon as the question is settled, so that the next press asks anew instead of
  // aborting a finished one.
  question = undefined
  if (answer === 'exit') await exit()
}

/**
 * The order to end freedrive is not awaited, so a missing answer to it does not hold up the exit.
 */
async function exit() {
  if (state.data.robotStatusNow === 'Running')
    void getRobotProxy().getRobotManage().freedrive(false)
  await bothDisConnect()
  await JsBridgeMethods.exitAPP()
}
