import { watch } from 'vue'
import { JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import { program } from '@/program/session'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { backendSupportProgramTree, htmlSource } from '@/store/getters'
import { goTo, isAt, type ScreenName } from '../navigation/go'
import type { RunChecks } from '../run/checks'
import { mayRun } from '../run/may-run'
import { runCommandByName } from '../run/run-control'
import { changeLanguage } from './language'

declare global {
  interface BusEvents {
    /** The host asks for another page of the installation, which is open already. */
    reloadInstallationPage: undefined
  }
}

/** The backend judges by itself whether its tree is complete. */
const checkProgram = async (checks: RunChecks) => ({
  result: mayRun(checks) && (backendSupportProgramTree.value || (await program().isComplete())),
})

async function goToPage({ name, subName = '' }: { name: string; subName?: string }) {
  dispatch('data/steeringParentPageName', name)
  dispatch('data/steeringChildPageName', subName)
  writeLog(`The host opens ${name} ${subName}`)
  if (name === 'Installation' && isAt('Installation')) return emit('reloadInstallationPage')
  await goTo((name === 'Io' ? 'I/O' : name) as ScreenName)
}

/** What the host may ask of the page. In the steering edition it has the buttons, and we have none. */
export function serveHost() {
  JsBridge.registerMethod<{ language: string }>('setLanguage', ({ language }) =>
    changeLanguage(language || 'en'),
  )
  if (htmlSource.value !== 'steering') return
  watch(
    () => state.ipConnect.bothWsRes,
    (status) => void JsBridgeMethods.notifyWebviewConnectionChange({ status }),
  )
  JsBridge.registerMethod('checkProgramDefined', checkProgram, { replies: true })
  JsBridge.registerMethod<{ action: string }>('controlProgram', ({ action }) =>
    runCommandByName(action),
  )
  JsBridge.registerMethod('goToPage', goToPage)
}
