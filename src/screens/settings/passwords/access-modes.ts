import { AccessControlMode } from '@/shared/robot/constants'

/** The ways in which another client may take the box over. */
export interface Methods {
  request: boolean
  password: boolean
}

const {
  CLOSE,
  SEND_REQUEST,
  USE_ADMIN_PASSWORD,
  SEND_REQUEST_AND_USE_ADMIN_PASSWORD: BOTH,
} = AccessControlMode

/** The box tells its mode as a text; any other reply allows nothing. */
export const methodsOf = (mode: unknown): Methods => ({
  request: mode === `${SEND_REQUEST}` || mode === `${BOTH}`,
  password: mode === `${USE_ADMIN_PASSWORD}` || mode === `${BOTH}`,
})

export function modeOf({ request, password }: Methods) {
  if (request) return password ? BOTH : SEND_REQUEST
  return password ? USE_ADMIN_PASSWORD : CLOSE
}
