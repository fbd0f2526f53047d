import { ElMessage } from 'element-plus/es/components/message/index'
import { h } from 'vue'
import SvgIcon from './SvgIcon.vue'

type ToastType = 'success' | 'warning' | 'error' | 'info'

/** A short notice that goes by itself. It gives the way to close it early. */
export function toast(text: string, type: ToastType = 'info', ms = 3000) {
  const icon = () => h(SvgIcon, { iconClass: type })
  return ElMessage({ message: text, type, icon, plain: true, duration: ms, grouping: true }).close
}
