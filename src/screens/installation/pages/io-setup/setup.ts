import { computed } from 'vue'
import { writeLog } from '@/host/log'
import { toast } from '@/kit/toast'
import { $request } from '@/link/api/request'
import { $service } from '@/link/api/service'
import { variables } from '@/link/installation/lists'
import { installationIoSetupApi as api, installationStartupApi } from '@/shared/paths'
import { OutputAction } from '@/shared/robot/io-actions'
import type { IoActionInfo } from '@/shared/robot/io-actions/catalog'
import { Handled } from '@/shared/waiting/handled'
import { HAND_SETTINGS, NAME_TAKEN, type HandSetting } from '@/shared/wire/io-setup'
import type { IoLists, VariableEntry } from '@/shared/wire/pickers'
import { has } from '@/store/has'
import { t } from '@/texts'
import { demandYes } from '../../frame/demand-yes'
import { tellProgram } from '../../frame/tell-program'
import type { Page } from '../../frame/use-page'
import { isModbus, type IoRow } from './rows'

/** How near each joint must be to an output's waypoint, in rad. */
export const TOLERANCE = { min: Math.PI / 180, max: (5 * Math.PI) / 180 }

/** Names and warnings depend on all signals, whichever view is shown. */
export async function readSignals(view: string, signal: AbortSignal) {
  const read = (view: string) => $service(api.getView, 'get', { view }, { signal })
  const [all, shown = all] = await Promise.all([
    read('All'),
    view === 'All' ? undefined : read(view),
  ])
  for (const output of shown.output) {
    if (output.enableStatus >= HAND_SETTINGS.length)
      writeLog(`enableStatus>2 ~ ${api.getView}: ${JSON.stringify(output)}`)
  }
  return { all, shown }
}

/** The names of the waypoint variables that an output can tell of. Not set while unknown. Call it in `setup`. */
export function useWaypoints() {
  if (has.waypointOutputs) variables.use()
  const isWaypoint = ({ type, persistVariableType }: VariableEntry) =>
    type === 1 && persistVariableType === 'Waypoint'
  return computed(() => variables.value?.filter(isWaypoint).map(({ name }) => name))
}

export type IoChanges = ReturnType<typeof changesOf>

/** What the page can change of a row. */
export function changesOf(page: Page<{ all: IoLists }>) {
  /** A change before it may have renamed the row, so it is found again by its pin. */
  const change = (row: IoRow, request: (now: IoLists['input'][number]) => Promise<unknown>) =>
    page.change(({ all }) =>
      request(all[row.side].find(({ defaultName }) => defaultName === row.defaultName) ?? row),
    )

  async function rename(row: IoRow, newName: string) {
    const { input, output } = page.data!.all
    if ([...input, ...output].some(({ name }) => name === newName)) return tellOfTakenName()
    let from = row.name
    const isRenamed = await change(row, async ({ name }) => {
      from = name
      if (name === newName) return // a second tap on Revoke
      const reply = await $request(api.ioSetUpRename, 'put', { name, newName })
      if (reply.code === 200) return
      if (reply.code === NAME_TAKEN) tellOfTakenName()
      throw new Handled('The name was refused')
    })
    if (isRenamed && from !== newName) await tellProgram('signal', { from, to: newName })
  }

  const setHandSetting = (row: IoRow, enable: HandSetting) =>
    change(row, ({ name }) => $service(api.ioSetUpSetEnable, 'put', { name, enable }))

  /** An output that the controller sets is not for setting by hand. */
  async function setAction(
    row: IoRow,
    { setName, action }: IoActionInfo,
    waypoint: { objectName?: string; threshold?: number } = {},
  ) {
    const isInput = row.side === 'input'
    if (!isInput && !(await setHandSetting(row, action ? 'DISABLED' : 'ENABLED'))) return
    await change(row, ({ name, objectVariable, threshold }) =>
      $service(api.ioSetUpSetAction, 'put', {
        name,
        action: setName,
        actionEnum: action,
        ...(isModbus(row) && { hasInput: isInput }),
        ...(!isInput &&
          action === OutputAction.waypointArrived && {
            objectName: objectVariable?.name ?? '',
            threshold: threshold || TOLERANCE.min,
            ...waypoint,
          }),
      }),
    )
  }

  const setProgram = (row: IoRow, programId: number) =>
    change(row, async ({ name: displayIoName }) =>
      demandYes(
        await $service(installationStartupApi.setLoadProgram, 'post', { displayIoName, programId }),
      ),
    )

  return { rename, setHandSetting, setAction, setProgram }
}

const tellOfTakenName = () => void toast(t('Name was existed!'), 'warning')
