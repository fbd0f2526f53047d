import { computed, shallowRef, watch } from 'vue'
import type { Loaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import {
  palletCorrections,
  features,
  grippers,
  payloads,
  tcps,
  variables,
} from '@/link/installation/lists'
import { sharedValue } from '@/link/installation/shared-value'
import { editor } from '@/program/editor'
import { installationIoSetupApi, subprogApi, timerApi } from '@/shared/paths'
import { isAt } from '@/shell/navigation/go'

type Shared<Value> = ReturnType<typeof sharedValue<Value>>

const signalsIn = (view: string) =>
  sharedValue((options) => $service(installationIoSetupApi.getView, 'get', { view }, options))
const digital = signalsIn('Digital')
const analog = signalsIn('Analog')
const registers = signalsIn('Integer Register')

/** Read once the box has all that was made, deleted or restored: after an undo or a gap it may lack some of it. */
const settledValue: typeof sharedValue = (read) =>
  sharedValue(async (options) => {
    await editor().settled()
    return read(options)
  })

/** What nodes make, rename and delete. */
export const PROGRAM_LISTS = {
  variable: variables,
  correction: palletCorrections,
  timer: settledValue((options) => $service(timerApi.timerAll, 'get', undefined, options)),
  subProgram: settledValue((options) => $service(subprogApi.subprogAll, 'get', undefined, options)),
}

const followed = new Map<object, () => void>()
watch(
  () => isAt('Program'),
  () => {
    for (const stop of followed.values()) stop()
    followed.clear()
  },
  { flush: 'sync' },
)

/** The installation can't be changed on this screen: what it holds is read once a visit, for all forms. */
function ofInstallation<Value, Entry>(list: Shared<Value>, entries: (value: Value) => Entry[]) {
  return () => {
    if (!followed.has(list)) followed.set(list, list.show())
    return computed(() => list.value && entries(list.value))
  }
}

/** The program's names change while the screen is shown: each form reads them anew. */
function ofProgram<Entry>(list: Shared<Entry[]>, isMeant: (entry: Entry) => boolean = () => true) {
  return () => {
    list.use()
    return computed(() => list.value?.filter(isMeant))
  }
}

/**
 * The program's own things come with their nodes, and go while a form is shown: by a rename, by an undo. A list that
 * lacks the form's name may have been asked for before that, so it is read again once the box has every edit. Gives
 * whether that is still to show if the name is lost. `isListed` gives nothing while the list is unknown.
 */
export function useNameCheck(
  list: Pick<Loaded<unknown>, 'loading' | 'reload'>,
  name: () => string,
  isListed: () => boolean | undefined,
) {
  const checks = shallowRef(0)
  watch(
    name,
    async (now) => {
      if (!now) return
      checks.value++
      if (list.loading) await new Promise((end) => watch(() => list.loading, end, { once: true }))
      if (isListed() === false) {
        await editor().settled()
        await list.reload()
      }
      checks.value--
    },
    { immediate: true },
  )
  return computed(() => checks.value > 0 && !isListed())
}

/** What a variable may be called, for `<rename-button :rules>`. */
export function useVariableRules() {
  const variables = useNames.variable()
  return computed(() => ({
    variableOptions: variables.value ?? [],
    checkDuplicate: true,
    checkFormat: true,
    checkSpaces: true,
    checkReserved: true,
    checkKeywords: true,
    checkSpecialChars: true,
  }))
}

/** What a node can name. In `setup`: `const inputs = useNames.analogInput()`; `inputs.value` is not set while unknown. */
export const useNames = {
  digitalInput: ofInstallation(digital, ({ input }) => input),
  digitalOutput: ofInstallation(digital, ({ output }) => output),
  analogInput: ofInstallation(analog, ({ input }) => input),
  analogOutput: ofInstallation(analog, ({ output }) => output),
  registerOutput: ofInstallation(registers, ({ output }) => output),
  tcp: ofInstallation(tcps, (all) => all),
  payload: ofInstallation(payloads, (all) => all),
  /** Also grippers that aren't configured completely. */
  gripper: ofInstallation(grippers, (all) => all),
  anyFeature: ofProgram(features), // a pallet brings one
  feature: ofProgram(features, ({ hasDefined }) => !!hasDefined),
  variable: ofProgram(variables),
  installationVariable: ofProgram(variables, ({ type }) => type === 1),
  correction: ofProgram(palletCorrections),
  timer: ofProgram(PROGRAM_LISTS.timer),
  subProgram: ofProgram(PROGRAM_LISTS.subProgram),
}
