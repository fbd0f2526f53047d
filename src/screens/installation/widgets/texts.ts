/*
 * Names the control box's serial ports in the other languages, keyed by the English text. The
 * `TextFiles` entry takes its type from the same object, so both stay in step.
 */
import type { Row } from '@/texts/rows'

const installationWidgets = {
  // What the box calls its serial ports
  'Control box RS485': [
    '控制柜 RS485',
    'コントロールボックスRS485',
    '컨트롤 박스 RS485',
    'RS485 шкафа управления',
  ],
  'USB serial port 1': ['USB 串口 1', 'USBシリアルポート1', 'USB 시리얼 포트 1', 'COM-порт USB 1'],
  'USB serial port 2': ['USB 串口 2', 'USBシリアルポート2', 'USB 시리얼 포트 2', 'COM-порт USB 2'],
} satisfies Record<string, Row>

export default installationWidgets

declare global {
  interface TextFiles {
    installationWidgets: typeof installationWidgets
  }
}
