import { reactive } from 'vue'
import type { IconName } from '@/kit/icons'
import type { TextKey } from '@/texts/rows'

export type Tab = 'connect' | 'monitor' | 'status' | 'logs' | 'configure'

/** All but the first need the link. The parameter file isn't offered to operators. */
export const navList = reactive<Record<Tab, { name: TextKey; icon: IconName; isShow: boolean }>>({
  connect: { name: 'Connect', icon: 'link', isShow: true },
  monitor: { name: 'agv_ts_np.Monitor', icon: 'map', isShow: true },
  status: { name: 'Status', icon: 'info', isShow: true },
  logs: { name: 'Logs', icon: 'log', isShow: true },
  configure: { name: 'Configure', icon: 'settings', isShow: false },
})
