import { computed, shallowRef, watch } from 'vue'
import { endOwner } from '@/kit/owner'
import { dispatch, state } from '@/store'
import { armIsReady } from '@/store/getters'

const loads = shallowRef({ begun: 0, ended: 0 })

/** Counts the installations. Another name means another one, unless its file was only renamed. */
const others = shallowRef(0)
let isRenaming = false
watch(
  () => state.data.cacheinstallationName,
  () => isRenaming || others.value++,
  { flush: 'sync' },
)

/** The file of the open installation has another name, as after "Save As". It stays the same installation. */
export function renameInstallation(name: string) {
  isRenaming = true
  dispatch('data/cacheinstallationName', name)
  isRenaming = false
}

/** Counts what its pages have written, also after they were left. Who shows any of it elsewhere reads it anew then. */
export const installationWrites = shallowRef(0)

const armNow = () => [state.ipConnect.backendIP, state.ipConnect.selectRobotArmIndex].join('/')
let namedArm = ''

/** The box has told which one is open. Until then the name is that of another one. */
export const isInstallationNamed = () => namedArm === armNow() && !!state.data.cacheinstallationName

/**
 * The box tells which installation is open. The first name for an arm is no change, and gives false: its installation was
 * open before.
 */
export function learnInstallation(name: string) {
  const isFirst = namedArm !== armNow()
  namedArm = armNow()
  if (isFirst) renameInstallation(name)
  else dispatch('data/cacheinstallationName', name)
  return !isFirst
}

/** A text that differs for each box, arm and installation, and after each load. Not set while none can be asked. */
export const currentInstallation = computed(() => {
  const { begun, ended } = loads.value
  if (!state.ipConnect.backendWsRes || !armIsReady.value || begun > ended) return undefined
  return [armNow(), others.value, ended].join('/')
})

/** How many have come. A link that was lost for a moment brings none. */
const arrivals = shallowRef(0)
let last = currentInstallation.value
watch(
  currentInstallation,
  (now = last) => {
    if (now === last) return
    if (last) endOwner('installation')
    last = now
    arrivals.value++
  },
  { flush: 'sync' },
)

/** Acts when another installation has come. Call it in `setup`. Dialogs on the screen go by themselves. */
export const onOtherInstallation = (act: () => void) => void watch(arrivals, act)

/**
 * For a request after which the box may hold another installation, as after loading a program. Nothing of the old one
 * is used from now on, and all is read anew afterwards: also after a failure, since only the reply may have been lost.
 */
export async function mayReplaceInstallation<Result>(request: Promise<Result>) {
  loads.value = { ...loads.value, begun: loads.value.begun + 1 }
  try {
    return await request
  } finally {
    loads.value = { ...loads.value, ended: loads.value.ended + 1 }
  }
}
