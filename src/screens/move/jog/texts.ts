/*
 * Translates the jog texts: each key is the English wording, and its row holds Chinese, Japanese,
 * Korean and Russian in that order.
 */
import type { Row } from '@/texts/rows'

const jog = {
  'Joint movement failure, error code %1.': [
    '关节运动失败，错误码 %1。',
    '関節を動かせませんでした。エラーコード：%1。',
    '조인트를 움직이지 못했습니다. 오류 코드: %1.',
    'Не удалось повернуть сустав, код ошибки: %1.',
  ],

  // What is moved
  'Waypoint name: ': ['路点名称：', 'ウェイポイント名:', '웨이포인트 이름: ', 'Имя точки пути: '],
  'Robot only': ['仅机器人', 'ロボットのみ', '로봇만', 'Только робот'],
  'External axes only': ['仅外部轴', '外部軸のみ', '외부 축만', 'Внешние оси'],
} satisfies Record<string, Row>

export default jog
/**
 * Merged into the global interface, so its type follows the keys above.
 */
declare global {
  interface TextFiles {
    jog: typeof jog
  }
}
