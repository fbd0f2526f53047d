import {
  computed,
  inject,
  provide,
  shallowReactive,
  shallowRef,
  type ComputedRef,
  type InjectionKey,
} from 'vue'
import { UsbKind } from '@/shared/formats/packages'
import { state } from '@/store'

const freshChoices = () => ({
  /** Not applied yet. */
  theme: shallowRef(state.app.theme),
  units: {
    system: shallowRef<'Metric' | 'Imperial'>(
      state.data.cacheUnitData === 'METRIC' ? 'Metric' : 'Imperial',
    ),
    angles: shallowRef(state.data.rotateUnit),
  },
  /** Which packages and files are looked for, and what becomes of one that is run. */
  packages: shallowReactive({ status: '', fileType: '', name: '' }),
  usb: {
    kind: shallowRef<number>(UsbKind.ALL),
    search: shallowRef(''),
    keepsPatch: shallowRef(false),
  },
})

const CHOICES: InjectionKey<ComputedRef<ReturnType<typeof freshChoices>>> = Symbol('choices')

/** What outlasts a change of panel. It ends with the screen, and when another box or other values are in force. */
export function beginChoices() {
  const box = () => state.ipConnect.backendIP
  provide(
    CHOICES,
    computed(() => (box(), freshChoices())),
  )
}
export const useChoices = () => inject(CHOICES)!.value
