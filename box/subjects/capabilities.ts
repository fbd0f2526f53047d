/*
 * Gathers what the box reports about its abilities and its edition, and lets tests change both
 * while it runs. Each subject may contribute abilities; they are merged once into the lasting
 * state, while the customization lives in the settings and is kept at a reset.
 */
import {
  defaultCustomization,
  defaultUniqueFunction,
  type Customization,
  type UniqueFunction,
} from '@/shared/robot/machine'
import { merge } from '../gather'
import { subject } from '../subject'

declare module '../subject' {
  interface BoxOptions {
    /** Where it differs from a fresh box. */
    capabilities: Partial<UniqueFunction>
    customization: Partial<Customization>
  }
  interface Subject {
    /** What a fresh box can do thanks to this subject. */
    capabilities?: (options: BoxOptions) => Partial<UniqueFunction>
  }
  interface LastingState {
    capabilities: UniqueFunction
  }
  interface Settings {
    customization: Customization
  }
  interface Switches {
    /** A page reads both when it connects. */
    setCapabilities(changed: Partial<UniqueFunction>): void
    setCustomization(changed: Partial<Customization>): void
  }
}

/** What the machine can do, and the customer's edition. */
export default subject({
  options: { capabilities: {}, customization: {} },
  settings: { customization: defaultCustomization },
  keptAtReset: ['customization'],
  capabilities: () => ({
    hasSlaveFirmware: true,
    isPayloadCalibratedByCurrentEnabled: true,
    isSupportedTimeOptimal: true,
    hardwareVersion: '2.0',
    hasRobotOps: true,
    hasEventReport: true,
    robotOpsInterfaceVersion: '2.0',
  }),

  lasting({ subjects, options, settings }) {
    // Lays the options over the stored customization, so that fields the options don't name keep
    // their stored values.
    settings.set({ customization: { ...settings.now.customization, ...options.customization } })
    const fresh = merge<object>(
      'capability',
      subjects.map((one) => one.capabilities?.(options)),
    )
    // Later spreads win: the defaults, then what the subjects contribute, then the options. With
    // `hasRobotOps: false` in the options the box denies it, although this subject contributes
    // true.
    return { capabilities: { ...defaultUniqueFunction, ...fresh, ...options.capabilities } }
  },

  routes: (box) => ({
    'GET /api/robot/unique-func': () => box.capabilities,
    'GET /api/settings/system/customization': () => box.settings.now.customization,
  }),

  switches: (box) => ({
    setCapabilities(changed) {
      // Puts a new object on the box; the route reads `box.capabilities` at each request and so
      // sees it. The merge is shallow: a nested value would be replaced whole.
      box.capabilities = { ...box.capabilities, ...changed }
    },
    setCustomization(changed) {
      box.settings.set({ customization: { ...box.settings.now.customization, ...changed } })
    },
  }),
})
