/*
 * Translations of the Wait's texts, each row in the order Chinese, Japanese, Korean, Russian. The
 * colon at the end of a key is part of it, so `Wait:` must be asked for with the colon.
 */
import type { Row } from '@/texts/rows'

const waitNode = {
  "Please select what should trigger the robot's next action.": [
    '请选择触发机器人下一个动作的条件。',
    'ロボットが次の動作に進む条件を選択してください。',
    '로봇의 다음 동작을 시작할 조건을 선택하세요.',
    'Выберите, что запустит следующее действие робота.',
  ],
  Threshold: ['阈值', 'しきい値', '임계값', 'Порог'],
  'No Wait': ['不等待', '待機しない', '대기 안 함', 'Не ждать'],
  'Wait:': ['等待：', '待機:', '대기:', 'Ждать:'],
  'Wait for Digital Input:': [
    '数字输入：',
    'デジタル入力を待つ:',
    '디지털 입력 대기:',
    'Цифровой вход:',
  ],
  'Wait for:': ['等待条件：', '待機条件:', '조건 대기:', 'Ждать условия:'],
} satisfies Record<string, Row>

export default waitNode
declare global {
  interface TextFiles {
    waitNode: typeof waitNode
  }
}
