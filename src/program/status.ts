import { $service } from '@/link/api/service'
import { ProgramStatusTransition } from '@/shared/robot/constants'
import { programMiscApi } from '@/shared/paths'
import { has } from '@/store/has'

/** The backend notes who let the program run or stop. Nothing waits for that. */
export function reportStatus(change: keyof typeof ProgramStatusTransition) {
  if (!has.programStatusReport) return
  const status = ProgramStatusTransition[change]
  $service(programMiscApi.changeStatus, 'post', { status }).catch(() => {})
}
