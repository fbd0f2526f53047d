/*
 * Holds the translations for the lift column's form: its explanation, the reading of the current
 * height, the choice of speed and the hint for the button that is held. Each row runs Chinese,
 * Japanese, Korean, Russian.
 */
import type { Row } from '@/texts/rows'

/**
 * '%1' marks where the height that was read goes, so each translation has to keep it. The speeds
 * of 100, 150 and 200 mm/s are written out in the keys as well as in the translations: changing
 * one means editing the key, its four texts and the place that asks for it.
 */
const rows = {
  "agv_ts_np.Controls the vertical position of the robot base lifting mechanism. Set the absolute height to adjust the arm's working height range for picking at different heights.":
    [
      '控制机器人基座升降机构的垂直位置。设置绝对高度以调整机械臂的作业高度范围，适应不同高度的采摘。',
      'ロボットベースの昇降機構の高さを制御します。絶対高さを設定してアームの作業範囲を変え、さまざまな高さで収穫できます。',
      '로봇 베이스 승강 장치의 수직 위치를 제어합니다. 절대 높이를 설정해 로봇암의 작업 높이 범위를 조정하면 여러 높이에서 수확할 수 있습니다.',
      'Управляет высотой подъемного механизма основания робота. Задайте абсолютную высоту, чтобы манипулятор мог собирать плоды на разных уровнях.',
    ],
  'agv_ts_np.Lift Height': ['升降高度', '昇降高さ', '승강 높이', 'Высота подъема'],
  'agv_ts_np.Get Current Position': [
    '获取当前位置',
    '現在位置を取得',
    '현재 위치 가져오기',
    'Взять текущую',
  ],
  'agv_ts_np.Position Acquisition Succeeded: %1': [
    '位置获取成功：%1',
    '位置を取得しました：%1',
    '위치를 가져왔습니다: %1',
    'Положение получено: %1',
  ],
  'agv_ts_np.Position Acquisition Failed': [
    '位置获取失败',
    '位置取得失敗',
    '위치를 가져오지 못했습니다',
    'Не удалось получить положение',
  ],
  'agv_ts_np.Lifting Speed': ['升降速度', '昇降速度', '승강 속도', 'Скорость подъема'],
  'agv_ts_np.Low Speed (100mm/s)': [
    '低速（100mm/s）',
    '低速（100mm/s）',
    '저속(100mm/s)',
    'Низкая скорость (100 мм/с)',
  ],
  'agv_ts_np.Medium Speed (150mm/s)': [
    '中速（150mm/s）',
    '中速（150mm/s）',
    '중속(150mm/s)',
    'Средняя скорость (150 мм/с)',
  ],
  'agv_ts_np.High Speed (200mm/s)': [
    '高速（200mm/s）',
    '高速（200mm/s）',
    '고속(200mm/s)',
    'Высокая скорость (200 мм/с)',
  ],
  'agv_ts_np.When the button is held, the lift column moves toward the set value and stops on release, for previewing height suitability.':
    [
      '按住按钮时升降柱向设定值移动，松开即停止，用于预览高度是否合适。',
      'ボタンを押している間、昇降コラムが設定値へ動き、離すと止まります。高さが適切か確認できます。',
      '버튼을 누르고 있으면 승강 장치가 설정값으로 움직이고 놓으면 멈추므로, 높이가 알맞은지 미리 확인할 수 있습니다.',
      'Пока кнопка нажата, колонна движется к заданной высоте, а при отпускании останавливается. Так можно проверить, подходит ли высота.',
    ],
} satisfies Record<string, Row>

export default rows
/**
 * Makes these keys known to the global `TextFiles` type under `liftNode`, a name that must differ
 * from those of the other tables.
 */
declare global {
  interface TextFiles {
    liftNode: typeof rows
  }
}
