import type { Colour, PilotLampSetting } from '@/shared/wire/arm-handling'
import { Refusal } from '../doors/refusal'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    pilotLamp: PilotLampSetting
  }
}

const isColour = (colour: Colour) =>
  colour.length === 3 && colour.every((part) => part >= 0 && part <= 255)

export default subject({
  capabilities: () => ({ hasBaseLedIntergated: true }),
  installation: {
    pilotLamp: {
      lightMode: 1,
      atmosphereMode: 'MULTI_BREATHE',
      singleColor: [0, 128, 255],
      dualColor1: [255, 128, 0],
      dualColor2: [0, 128, 255],
    },
  },
  routes: ({ installation }) => ({
    'GET /api/installation/general/indicator-light': () => installation.data.pilotLamp,
    'POST /api/installation/general/indicator-light'(pilotLamp) {
      const { lightMode, singleColor, dualColor1, dualColor2 } = pilotLamp
      if (![1, 2].includes(lightMode) || ![singleColor, dualColor1, dualColor2].every(isColour))
        throw new Refusal(400, 'The lamp has no such mode or colour', '指示灯不支持该模式或颜色')
      installation.set({ pilotLamp })
      return true
    },
  }),
})
