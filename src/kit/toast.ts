import { ElMessage } from 'element-plus/es/components/message/index'

type ToastType = 'success' | 'warning' | 'error' | 'info'

/** A short notice that goes by itself. It gives the way to close it early. */
export function toast(text: string, type: ToastType = 'info', ms = 3000) {
  return ElMessage({ message: text, type, duration: ms, grouping: true }).close
}
