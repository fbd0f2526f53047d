/*
 * Holds the translations for the stop condition, keyed by their English text, and adds their type
 * to the global `TextFiles`.
 */
import { EN, type Row } from '@/texts/rows'

/**
 * A row runs Chinese, Japanese, Korean, Russian; that order carries the meaning, as nothing labels
 * the entries.
 */
const assemblyUntilNode = {
  'Specify the stop condition. The robot will move in the selected direction Until the stop condition is reached.':
    [
      '请指定停止条件。机器人将沿所选方向运动，直到满足停止条件。',
      '停止条件を指定してください。ロボットは条件を満たすまで選択した方向に移動します。',
      '정지 조건을 지정하십시오. 로봇은 조건이 충족될 때까지 선택한 방향으로 이동합니다.',
      'Задайте условие остановки. Робот движется в выбранном направлении, пока оно не выполнится.',
    ],
  'Max Force': [['最大力', EN], EN, EN, 'Макс. усилие'],
} satisfies Record<string, Row>

export default assemblyUntilNode
declare global {
  interface TextFiles {
    assemblyUntilNode: typeof assemblyUntilNode
  }
}
