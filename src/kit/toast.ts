import { ElMessage } from 'element-plus/es/components/message/index'
import { h } from 'vue'
import SvgIcon from './SvgIcon.vue'

type ToastType = 'success' | 'warning' | 'error' | 'info'

/** A short notice that goes by itself. It gives the way to close it early. */
export function toast(
  message: string,
  type: ToastType = 'info',
  duration = 3000, // ms
  placement: 'top' | 'bottom' = 'top',
) {
  const icon = () => h(SvgIcon, { iconClass: type })
  return ElMessage({ message, type, icon, duration, placement, plain: true, grouping: true }).close
}
