import { state } from '@/store'

/** Where the backend serves the picture or the model of a device. */
export const descriptionUrl = (file: string) =>
  `${state.ipConnect.reqUrl}/public/vuro_description/${file}`
