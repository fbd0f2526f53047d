import { $service } from '@/link/api/service'
import { agvApi } from '@/shared/paths'

// What the base tells without a link. A failure has been shown when one of these rejects.

export const readStations = async () => (await $service(agvApi.agvAllStations, 'post')) ?? []

export const readRobotInfo = async () => (await $service(agvApi.agvDetails, 'get')) ?? {}

export const readMap = () => $service(agvApi.agvCurMapAll, 'post')
