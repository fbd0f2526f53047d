/*
 * Holds the force sensor wizard's texts in four languages. The English text is the key, so callers
 * ask for it by its own words, as `useForceEstimation` does with 'Estimate with six-axis force
 * sensor'. A key that is reworded here must be reworded in each call too, down to the full stop.
 * The type of the rows is added to the global `TextFiles`, which makes the exact keys known to the
 * type checker.
 */
import type { Row } from '@/texts/rows'

/**
 * A row runs Chinese, Japanese, Korean, Russian, and only the position tells the language: for
 * 'View data', entry 0 is '查看数据' and entry 3 is 'Показать данные'. English has no entry, since the
 * key serves for it. `satisfies` checks each row but keeps the literal keys; an annotation as
 * `Record<string, Row>` would widen them to any string, and a mistyped key would pass.
 */
const rows = {
  'Estimate with six-axis force sensor': [
    '使用六轴力传感器估算',
    '6軸力覚センサーで推定します',
    '6축 힘 센서로 추정합니다',
    'Оценка с помощью шестиосевого датчика силы',
  ],
  'Payload & CoG estimation via 3 poses with six-axis force sensor, and calibrates sensor zero.': [
    '使用六轴力传感器通过 3 个位姿估算负载和重心，并标定传感器零点。',
    '6軸力覚センサーを使い、3つの位置姿勢でペイロードと重心を推定し、ゼロ点も調整します。',
    '6축 힘 센서로 3가지 포즈에서 페이로드와 무게 중심을 추정하고 센서 영점을 조정합니다.',
    'Оценка нагрузки и центра тяжести по 3 позам шестиосевым датчиком силы с калибровкой его нуля.',
  ],
  'Payload measurement failed': [
    '负载测量失败',
    'ペイロードの測定に失敗しました',
    '페이로드 측정 실패',
    'Не удалось измерить нагрузку',
  ],
  'Measurement was interrupted. Please retry later. If this error occurs frequently, please contact support and provide the diagnostic code.':
    [
      '测量已中断，请稍后重试。如频繁出现此错误，请联系技术支持并提供诊断码。',
      '測定が中断されました。後でもう一度お試しください。頻発する場合は、診断コードを添えてサポートにご連絡ください。',
      '측정이 중단되었습니다. 잠시 후 다시 시도하세요. 자주 발생하면 진단 코드와 함께 기술 지원에 문의하세요.',
      'Измерение прервано. Повторите позже. Если ошибка возникает часто, обратитесь в поддержку и сообщите диагностический код.',
    ],
  'Payload measured (Force Sensor)': [
    '负载测量完成（力传感器）',
    'ペイロードを測定しました（力覚センサー）',
    '페이로드 측정 완료(힘 센서)',
    'Нагрузка измерена (датчик силы)',
  ],
  'Payload measurement failed (Force Sensor)': [
    '负载测量失败（力传感器）',
    'ペイロードの測定に失敗しました（力覚センサー）',
    '페이로드 측정 실패(힘 센서)',
    'Не удалось измерить нагрузку (датчик силы)',
  ],
  COG: ['重心', '重心', '무게 중심', 'Центр тяжести'],
  'Note: Applying payload calibrates sensor zero during process.': [
    '注意：应用负载时将同时标定传感器零点。',
    '注意：ペイロードを適用すると、センサーのゼロ点も調整されます。',
    '주의: 페이로드를 적용하면 센서 영점도 조정됩니다.',
    'Примечание: вместе с нагрузкой применяется и ноль датчика.',
  ],
  'View data': ['查看数据', 'データを表示', '데이터 보기', 'Показать данные'],
  'Force Sensor Zero Calibration Data': [
    '力传感器零点标定数据',
    '力覚センサーのゼロ点データ',
    '힘 센서 영점 데이터',
    'Данные калибровки нуля датчика силы',
  ],
  Point1: ['点 1', 'ポイント1', '포인트 1', 'Точка 1'],
  Point2: ['点 2', 'ポイント2', '포인트 2', 'Точка 2'],
  Point3: ['点 3', 'ポイント3', '포인트 3', 'Точка 3'],
  'Robot can estimate payload and CoG through 3 different TCP positions': [
    '机器人可通过 3 个不同的 TCP 位置估算负载和重心',
    '3つの異なるTCP位置からペイロードと重心を推定できます',
    '서로 다른 3개의 TCP 위치로 페이로드와 무게 중심을 추정할 수 있습니다',
    'Робот может оценить нагрузку и центр тяжести по 3 разным положениям TCP',
  ],
  'The first position isolates force in X direction, the second position in Y direction, and the third position in Z direction':
    [
      '第一个位置仅 X 方向受力，第二个位置仅 Y 方向受力，第三个位置仅 Z 方向受力',
      '1つ目の位置ではX方向、2つ目ではY方向、3つ目ではZ方向にのみ力がかかります',
      '첫 번째 위치는 X 방향, 두 번째는 Y 방향, 세 번째는 Z 방향으로만 힘을 받습니다',
      'В первом положении сила действует только по X, во втором по Y, в третьем по Z',
    ],
  "It is recommended to use the 'Move' function in the teach pendant software for precise positioning to improve measurement accuracy.":
    [
      '建议使用示教器软件的“移动”功能精确定位，以提高测量精度。',
      '測定精度を高めるため、「移動」機能で正確に位置決めすることをお勧めします。',
      '측정 정확도를 높이려면 "이동" 기능으로 정확하게 위치를 맞추는 것이 좋습니다.',
      'Для большей точности измерения рекомендуется выставлять положение на экране «Движение».',
    ],
  'Set Position': ['设置位置', '位置を設定', '위치 설정', 'Задать положение'],
  'No measurement results.': [
    '暂无测量结果。',
    '測定結果がありません。',
    '측정 결과가 없습니다.',
    'Нет результатов измерения.',
  ],
  'Payload measurement failed. Please reset three position.': [
    '负载测量失败，请重新设置三个位置。',
    'ペイロードの測定に失敗しました。3つの位置を設定し直してください。',
    '페이로드 측정에 실패했습니다. 세 위치를 다시 설정하세요.',
    'Не удалось измерить нагрузку. Задайте три положения заново.',
  ],
  'Tcp force sensor calibration failed.': [
    'TCP 力传感器标定失败。',
    'TCP力覚センサーのキャリブレーションに失敗しました。',
    'TCP 힘 센서 캘리브레이션에 실패했습니다.',
    'Калибровка датчика силы TCP не удалась.',
  ],
} satisfies Record<string, Row>

/**
 * The object exported here is the one whose type is declared below, so the keys that are checked
 * and the rows that exist can't drift apart.
 */
export default rows
/**
 * Works only because the import and export make this a module; TypeScript allows `declare global`
 * nowhere else but in ambient modules.
 */
declare global {
  // Interfaces of the same name merge, so this adds one property beside those of other text files.
  // The property name must be its own: declaring it again with another type is a compile error.
  interface TextFiles {
    payloadByForce: typeof rows
  }
}
