/*
 * Holds the safety I/O page's wording in Chinese, Japanese, Korean and Russian.
 */
import type { Row } from '@/texts/rows'

/**
 * Most keys are the English text itself, character for character and spacing included, while
 * `Safety_IO` is a plain identifier.
 */
const rows = {
  Safety_IO: ['安全 I/O', '安全I/O', '안전 I/O', 'Входы и выходы безопасности'],
  'Input Signal': ['输入信号', '入力信号', '입력 신호', 'Входной сигнал'],
  'Output Signal': ['输出信号', '出力信号', '출력 신호', 'Выходной сигнал'],
  'Please set any  input to "Auto Mode Safeguard Reset".': [
    '请将任一输入设置为“自动模式安全停止复位”。',
    'いずれかの入力を「自動モードの安全停止のリセット」に設定してください。',
    '입력 중 하나를 "자동 모드 안전 정지 리셋"으로 설정해 주세요.',
    'Назначьте одному из входов «Сброс предохранительной остановки в автоматическом режиме».',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    safetyIo: typeof rows
  }
}
