import { shallowReactive, watch } from 'vue'
import type { IconName } from '@/kit/icons'
import { isOwnFrame } from '@/shared/robot/features'
import { dispatch, state } from '@/store'
import type { TextKey } from '@/texts/rows'

/** The buttons that a screen offers, and what it wants to be seen. */
export interface LayerChoice {
  showControlBar?: boolean
  showMachineBtn?: boolean
  showModelBtn?: boolean
  showToolPositionBtn?: boolean
  showPhantomBtn?: boolean
  phantomIconNone?: boolean
  showTargetBtn?: boolean
  showLineBtn?: boolean
  showPointBtn?: boolean
  showBoxBtn?: boolean
  showPlaneBtn?: boolean

  /** What is set here holds until the button is pressed; not set, it is left to the operator. */
  showToolPosition?: boolean
  showTargetTcp?: boolean
  showBox?: boolean
  showPlane?: boolean

  /** The ghost is there whenever it has a posture. */
  showTargetModel?: boolean
  targetJoint?: readonly number[]
  /** The frame in which the arm is moved: "View", "Base", "Tool" or the name of a feature. */
  feature?: string
}

type Switch = Exclude<keyof LayerChoice, 'targetJoint' | 'feature'>

interface Layer {
  icon: IconName
  text: TextKey
  flag: keyof typeof state.modelControl
  button: Switch
  /** Whether the layer's button is in the control bar. */
  isCommon?: boolean
  wish?: Switch
}

/** In the order of their buttons. */
const layers = {
  machine: {
    icon: 'base',
    text: 'Base',
    flag: 'isShowMachine',
    button: 'showMachineBtn',
    isCommon: true,
  },
  model: {
    icon: 'robot-arm',
    text: 'Robot',
    flag: 'isShowModel',
    button: 'showModelBtn',
    isCommon: true,
  },
  toolPosition: {
    icon: 'tool-envelope',
    text: 'Tool envelope',
    flag: 'isShowToolPosition',
    button: 'showToolPositionBtn',
    wish: 'showToolPosition',
  },
  phantom: {
    icon: 'ghost-arm',
    text: 'Target posture',
    flag: 'isShowPhantom',
    button: 'showPhantomBtn',
    isCommon: true,
  },
  target: {
    icon: 'frame',
    text: 'Target frame',
    flag: 'isShowTarget',
    button: 'showTargetBtn',
    isCommon: true,
    wish: 'showTargetTcp',
  },
  line: {
    icon: 'path',
    text: 'Program path',
    flag: 'isShowLine',
    button: 'showLineBtn',
    isCommon: true,
  },
  point: {
    icon: 'waypoint',
    text: 'Waypoints',
    flag: 'isShowPoint',
    button: 'showPointBtn',
    isCommon: true,
  },
  box: {
    icon: 'package',
    text: 'Obstacles',
    flag: 'isShowBox',
    button: 'showBoxBtn',
    wish: 'showBox',
  },
  plane: {
    icon: 'safety-plane',
    text: 'Safety planes',
    flag: 'isShowPlane',
    button: 'showPlaneBtn',
    wish: 'showPlane',
  },
} satisfies Record<string, Layer>
export type LayerName = keyof typeof layers

const table: Record<LayerName, Layer> = layers
export const layerNames = Object.keys(layers) as LayerName[]

export interface LayerButton extends Pick<Layer, 'icon' | 'text'> {
  name: LayerName
  isOn: boolean
}

/** The layers that a view shows. What the operator presses holds for all views. */
export function useLayers(choice: Readonly<LayerChoice>) {
  const isWishOver = shallowReactive(new Set<LayerName>())
  for (const name of layerNames) {
    const { wish } = table[name]
    if (!wish) continue
    watch(
      () => choice[wish],
      () => void isWishOver.delete(name),
    )
  }

  const hasButton = (name: LayerName) => {
    const { button, isCommon } = table[name]
    if (name === 'phantom' && choice.phantomIconNone) return false
    return !!(choice[button] || (isCommon && choice.showControlBar))
  }
  const isOn = (name: LayerName) => {
    const { flag, wish } = table[name]
    const wished = wish && !isWishOver.has(name) ? choice[wish] : undefined
    return wished ?? state.modelControl[flag]
  }

  return {
    buttons: (): LayerButton[] =>
      layerNames.filter(hasButton).map((name) => ({ ...table[name], name, isOn: isOn(name) })),

    press(name: LayerName) {
      dispatch(`modelControl/${table[name].flag}`, !isOn(name))
      isWishOver.add(name)
    },

    isShown(name: LayerName) {
      const { targetJoint = [], showTargetModel, feature = 'View' } = choice
      if (name === 'phantom' && (showTargetModel || !targetJoint.length))
        return !!targetJoint.length
      if (name === 'target' && !hasButton(name)) return !isOwnFrame(feature)
      return hasButton(name) && isOn(name)
    },
  }
}
