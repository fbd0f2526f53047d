/*
 * Holds the texts of guiding by hand, with the English text as the key and the Chinese, Japanese,
 * Korean and Russian ones in that order.
 */
import type { Row } from '@/texts/rows'

/**
 * `satisfies` checks the rows yet keeps the exact keys in the type. A key must match its use to
 * the character, quotation marks included.
 */
const handGuide = {
  // The switch
  Started: ['已启动', '開始済み', '시작됨', 'Включено'],
  'Long press “Enable” to enter HandGuide.': [
    '长按“启用”进入拖动示教。',
    '「有効にする」を長押しするとハンドガイドが始まります。',
    '"활성화"를 길게 누르면 직접 교시가 시작됩니다.',
    'Удерживайте «Включить», чтобы начать ручное ведение.',
  ],
  'Click “Disable“ to exit HandGuide.': [
    '点击“禁用”退出拖动示教。',
    '「無効にする」を押すとハンドガイドが終わります。',
    '"비활성화"를 누르면 직접 교시가 끝납니다.',
    'Нажмите «Отключить», чтобы закончить ручное ведение.',
  ],

  // The sensor
  'Select Sensor': ['选择传感器', 'センサーを選択', '센서 선택', 'Выберите датчик'],

  // What is held back
  'Constrained Control': ['受限控制', '制限付き制御', '구속 제어', 'Ведение с ограничениями'],
  'Active Tool Center Point (TCP):': [
    '当前工具中心点（TCP）：',
    'アクティブなツール中心点（TCP）:',
    '활성 툴 중심점(TCP):',
    'Активный центр инструмента (TCP):',
  ],
  'All axes are free': ['所有轴自由', 'すべての軸が自由', '모든 축 자유', 'Все оси свободны'],
} satisfies Record<string, Row>

export default handGuide
/**
 * Merges the table's type into the global `TextFiles`, so a new row is known there without a
 * second list.
 */
declare global {
  interface TextFiles {
    handGuide: typeof handGuide
  }
}
