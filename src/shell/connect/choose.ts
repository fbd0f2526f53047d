import { writeLog } from '@/host/log'
import { ask, tell } from '@/kit/ask'
import { whileBusy } from '@/kit/dialogs/busy'
import { bothConnect } from '@/link/connection'
import { takesDocument } from '@/link/connection/customization'
import { getTargetIpInfo, notLegacyZolmVersion } from '@/link/connection/discovery'
import { mayDropUnsaved } from '@/link/connection/unsaved'
import { getRobotProxy } from '@/link/sdk/sdk'
import { backendWs } from '@/link/socket/backend-socket'
import { isValidIP } from '@/shared/formats/addresses'
import { RobotStatus } from '@/shared/robot/constants'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { backendSupportProgramTree, proFileNoSave } from '@/store/getters'
import { nameText, t } from '@/texts'
import { goTo } from '../navigation/go'
import { judgeVersion } from './judge-version'

/** Under which the address that was typed last is kept. */
export const TYPED_ADDRESS = 'prveInputControlBoxIp'

/** Whether another client has the box. One from which this page was cut off may still take us for that. */
export const isTaken = ({ status, ip }: ControllerInfo) =>
  status === RobotStatus.BUSY && !backendWs.mayHoldUs(ip)

/** A tap on a control box in the list. */
export async function chooseListed(row: ControllerInfo) {
  writeLog(`user click controlBox table row ${JSON.stringify(row)}`)
  if (row.primaryHmiType === 'korvane') return isTaken(row) ? refuseSeized() : showBlockedPage(row)
  if (row.ip === state.ipConnect.backendIP) return showArms() // the row may still tell of the link before
  if (isTaken(row)) return

  const text = `${t('Connection to')} ${nameText(row.name)}(${row.ip}) ?`
  const buttons = { no: t('Cancel'), yes: t('Confirm') }
  if ((await ask({ title: t('Tips'), text, buttons, owner: 'page' })) !== 'yes')
    return writeLog('user click double confirmBox cancel Btn')

  if (!(await isCompatible(row)) || !(await mayLeaveDocument(row))) return
  await clearBreakPoints()
  await goTo('Dashboard')
  sessionStorage.setItem('InitdashboardLoading', 'true') // the home screen is built under the mask
  await connectTo(row)
}

/** An address that was typed: whoever holds that control box, the connection will tell. */
export async function chooseTyped(ip: string) {
  if (!isValidIP(ip)) return tell(t('This IP address detection is not compliant'))
  if (ip === state.ipConnect.backendIP) return showArms()

  const info = await getTargetIpInfo(ip).catch(refuseUnknown)
  if (!info || isCalledOff()) return
  if (info.primaryHmiType === 'korvane') return showBlockedPage(info)
  if ((await isCompatible(info)) && (await mayLeaveDocument(info)))
    await connectTo(info, TYPED_ADDRESS)
}

export async function connectTo(info: ControllerInfo, storageKey?: string) {
  dispatch('ipConnect/cacheConnect', true)
  await bothConnect(info, storageKey)
}

/** Belongs to the other kind of teach pendant: a page of its own says so, and can change it. */
export const showBlockedPage = ({ ip }: ControllerInfo) =>
  dispatch('ipConnect/connectBlockedIp', ip)

/**
 * Of a backend that holds the program as a document: its controller would stop at them for the next client. The page is
 * covered, as what is begun meanwhile would move an arm that nobody can stop from here any more.
 */
export async function clearBreakPoints() {
  if (!state.ipConnect.controlWsRes || backendSupportProgramTree.value) return
  const clearing = getRobotProxy()
    .getRuntimeMachine()
    .clearBreakPoints()
    .catch(() => {}) // it is left all the same
  await whileBusy(clearing, { title: t('Disconnecting...') })
}

/** Who has closed the list goes on with the arm that he has. */
const isCalledOff = () => !state.ipConnect.controlBoxListDialogShow

function showArms() {
  dispatch('ipConnect/robotListDialogShow', true)
  dispatch('ipConnect/controlBoxListDialogShow', false)
}

async function isCompatible({ interfaceVersion, ip }: ControllerInfo) {
  if (judgeVersion(interfaceVersion) ?? (await notLegacyZolmVersion(ip))) return true
  await tell(
    t('This app does not match the Control Version. Please use the corresponding version of app.'),
    { type: 'error' },
  )
  return false
}

/** A box that holds the program itself has no place for an unsaved document of the one before. */
async function mayLeaveDocument(info: ControllerInfo) {
  const hasDocument = !backendSupportProgramTree.value && proFileNoSave.value
  const isKept = !hasDocument || (await takesDocument(info))
  return !isCalledOff() && (isKept || mayDropUnsaved())
}

export const tellHolder = (ip: string) =>
  tell(
    t(
      'The robot is presently engaged by another client (%1). Please try reconnecting when the robot is idle.',
      ip,
    ),
    { title: t('Tips') },
  )

const refuseSeized = () =>
  tell(t('Connection failed. This robot has been seized by another client.'), {
    title: t('Warning'),
    type: 'error',
  })

async function refuseUnknown({ message }: Error) {
  await tell(message, { type: 'error', button: t('Confirm') })
}
