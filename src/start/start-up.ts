/*
 * Brings the page from loading to its first connection attempt or to the choice of a control box.
 * `startUp` picks one step from the environment and the remembered connection, greets the host,
 * runs the step and then uncovers the page. A step that cannot go on throws, and `report` is the
 * one place where that becomes a message. Connecting itself is not awaited, so the page is
 * uncovered while it may still be under way.
 */
import { currentEnvironment, host } from '@/host/environment'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import { tell } from '@/kit/ask'
import { backendWs } from '@/link/socket/backend-socket'
import { backToChoice } from '@/link/connection'
import { finishLastStop, forgetLastVisit } from '@/link/connection/bring-stops'
import { forgetConnection } from '@/link/connection/forget-connection'
import { getTargetIpInfo } from '@/link/connection/discovery'
import { isStopping } from '@/link/motion/until-confirmed'
import { WAITS } from '@/link/waits'
import { RobotStatus } from '@/shared/robot/constants'
import { inTime } from '@/shared/waiting/pause'
import { showBlockedPage, connectTo } from '@/shell/connect/choose'
import { greetHost } from '@/shell/services/host-calls'
import { showPage } from '@/shell/start-image'
import { dispatch, state } from '@/store'
import { isBrowserEnv, isWebViewEnv } from '@/store/getters'
import { isHostLinked, webConfig } from '@/store/web-config'
import { t } from '@/texts'
import { startStep } from './start-step'

/**
 * The keys are the results of `startStep`; a new result needs an entry here.
 */
const steps = { askHost, wait: () => {}, refuse, reconnect, choose }

/** Finds the control box and connects to it, or lets the operator choose one. */
export async function startUp() {
  writeLog('='.repeat(100))
  dispatch('data/projectEnv', currentEnvironment())
  const step = startStep({
    isWebView: isWebViewEnv.value,
    isBrowser: isBrowserEnv.value,
    sdkType: webConfig().sdkType,
    wasConnected: state.ipConnect.cacheConnect && !!state.ipConnect.chosenBox,
  })
  // The greeting is inside the block too, so its failure is reported like that of a step, and the
  // step then doesn't run.
  try {
    await greetHost()
    await steps[step]()
    showPage()
  } catch (error) {
    await report(error as Error)
  }
}

/** The host has chosen the control box. */
async function askHost() {
  const { ip, networkModel } = await JsBridgeMethods.currentConnectedDevice().catch(() => ({
    ip: '',
    networkModel: '',
  }))
  // A failed question to the host was turned into an empty address above, so both cases end in
  // this message.
  if (!ip)
    throw new Error(
      t(
        '(code: 9100) Please confirm that the device is connected to the local network before restarting the application software to connect to the controller.',
      ),
    )
  dispatch('data/networkModel', networkModel === 'wifi' ? 'wifi' : 'ethernet')

  const hasLinks = isHostLinked()
  // Without an id the question to the box is still asked, with an empty text in its place.
  const clientId = hasLinks ? await backendWs.getClientId().catch(() => '') : ''
  const told = getTargetIpInfo(ip, clientId) // the box may still know the page by its last visit
  forgetLastVisit(ip)
  const info = await told
  if (info.status === RobotStatus.BUSY)
    throw new Error(t('Connection failed. This robot has been seized by another client.'))
  if (info.primaryHmiType === 'korvane') {
    showBlockedPage(info)
    // This is a normal return, not an error: `startUp` goes on to uncover the page, which then
    // shows the blocked page.
    return host()?.closeSplash()
  }
  void connectTo(info)
}

/** By now the box may have another version, or another box its address. A stop can't wait for that. */
async function reconnect() {
  // Certain to be set, as `startStep` gives 'reconnect' only if `wasConnected` holds, and that
  // includes a chosen box.
  const chosen = state.ipConnect.chosenBox!
  if (isStopping(chosen.ip)) return void connectTo(chosen)
  forgetConnection()
  const told = getTargetIpInfo(chosen.ip).catch(() => chosen)
  // If the box fails to answer or takes longer than `WAITS.opening`, the remembered entry is used,
  // so a silent box doesn't hold up the start.
  const info = (await inTime(WAITS.opening, told)) ?? chosen
  // The arm last used is taken from the remembered entry, whatever the fresh answer says.
  void connectTo({ ...info, lastRobotIndex: chosen.lastRobotIndex })
}

function choose() {
  const isTyped = webConfig().showIpDialog?.includes('input')
  dispatch('ipConnect/connectSwitch', isTyped ? 'input' : 'list')
  dispatch('ipConnect/cacheConnect', false)
  // The page isn't going back to its last box by itself here, so a stop left from that visit is
  // dealt with now.
  finishLastStop()
  if (!host()) backToChoice()
}

function refuse() {
  throw new Error(t('Native SDK only support showIpDialog type is native!'))
}

/** Who tells the operator that the start failed is up to the host. */
async function report(error: Error) {
  const { backendFailedDialogMode: mode = 'onlyH5' } = webConfig()
  // In these two modes the page stays covered and shows no message; with no setting at all, the
  // page reports the error itself.
  if (mode === 'nativeToH5' || mode === 'onlyNative') return
  // The cover and the host's splash have to go first, or the message would be behind them.
  showPage()
  host()?.closeSplash()
  const text = error.message || t('Unknown Error')
  await tell(text, { type: 'error', button: t('Confirm'), owner: 'page' })
  backToChoice()
}
