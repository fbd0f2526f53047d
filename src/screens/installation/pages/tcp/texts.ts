/*
 * Holds the wording of the TCP page: the fields of the tool centre point, the units of its
 * orientation, and the guidance for measuring its position and teaching its direction. Each row is
 * keyed by the English text and gives Chinese, Japanese, Korean and Russian, in that order.
 */
import type { Row } from '@/texts/rows'

/**
 * The four keys for units repeat the labels in `ORIENTATION_UNITS` exactly, down to `RPY[rad]`
 * having no space before its bracket, so the two places have to change together. The range error
 * takes two values, and each translation needs both `%1` and `%2`, the lower bound being the
 * first. The numbers at the start of the two hints are part of the text, so they must agree with
 * the order in which the hints are shown.
 */
const rows = {
  'Error: The value is between %1 and %2.': [
    '错误：数值范围在 %1 和 %2 之间。',
    'エラー：%1から%2の範囲で入力してください。',
    '오류: 값은 %1에서 %2 사이여야 합니다.',
    'Ошибка: значение должно быть от %1 до %2.',
  ],
  'Tool Center Point': ['工具中心点', 'ツール中心点', '툴 중심점', 'Центральная точка инструмента'],
  'Rotation Vector [rad]': [
    '旋转矢量 [rad]',
    '回転ベクトル [rad]',
    '회전 벡터 [rad]',
    'Вектор поворота [рад]',
  ],
  'Rotation Vector [°]': [
    '旋转矢量 [°]',
    '回転ベクトル [°]',
    '회전 벡터 [°]',
    'Вектор поворота [°]',
  ],
  'RPY[rad]': ['RPY[rad]', 'RPY[rad]', 'RPY[rad]', 'RPY[рад]'],
  'RPY[°]': ['RPY[°]', 'RPY[°]', 'RPY[°]', 'RPY[°]'],
  'Measure TCP Position': [
    '测量工具中心点位置',
    'TCP位置の測定',
    'TCP 위치 측정',
    'Измерение положения TCP',
  ],
  '1. Set waypoints with end effector >45° from base Z-axis for better accuracy.': [
    '1. 设置路点时，使末端执行器与基座 Z 轴的夹角大于 45°，可提高精度。',
    '1. 精度を高めるため、エンドエフェクターをベースのZ軸から45°を超えて傾けてウェイポイントを設定してください。',
    '1. 정확도를 높이려면 엔드 이펙터를 베이스 Z축에서 45° 넘게 기울여 웨이포인트를 설정하세요.',
    '1. Для большей точности задавайте точки пути с наклоном инструмента более 45° к оси Z основания.',
  ],
  '2. Verify results using pivot point rotation method. Improve accuracy by repeatedly adjusting and validating TCP parameters.':
    [
      '2. 使用绕点旋转的方法验证结果。反复调整并验证工具中心点参数可提高精度。',
      '2. 一点を中心に回転させて結果を確認してください。TCPパラメーターの調整と確認を繰り返すと精度が上がります。',
      '2. 한 점을 중심으로 회전시켜 결과를 확인하세요. TCP 파라미터의 조정과 확인을 반복하면 정확도가 높아집니다.',
      '2. Проверьте результат вращением вокруг точки. Повторная настройка и проверка параметров TCP повышает точность.',
    ],
  Setted: ['已设置', '設定済み', '설정됨', 'Задано'],
  'Add Waypoint': ['添加路点', 'ウェイポイントを追加', '웨이포인트 추가', 'Добавить точку пути'],
  'Test TCP failed': [
    '工具中心点测量失败',
    'TCPの測定に失敗しました',
    'TCP 측정에 실패했습니다',
    'Не удалось измерить TCP',
  ],
  'Teach TCP Orientation': [
    '示教工具中心点方向',
    'TCP姿勢のティーチング',
    'TCP 자세 티칭',
    'Обучение ориентации TCP',
  ],
  'Choose a coordinate and set a point with the tool pointing in the direction of the Z axis of the selected coordinate.':
    [
      '选择一个坐标系，并在工具指向该坐标系 Z 轴方向时设置一个点。',
      '座標系を選択し、ツールをその座標系のZ軸方向に向けて点を設定してください。',
      '좌표계를 선택하고, 툴이 그 좌표계의 Z축 방향을 향하도록 하여 점을 설정하세요.',
      'Выберите систему координат и задайте точку, направив инструмент вдоль ее оси Z.',
    ],
  'Set point': ['设置点', '点を設定', '점 설정', 'Задать точку'],
  'Modify point': ['修改点', '点を変更', '점 수정', 'Изменить точку'],
} satisfies Record<string, Row>

export default rows
/**
 * Only the type is made global; the rows themselves still reach others through the default export.
 */
declare global {
  interface TextFiles {
    /**
     * `typeof rows` follows the object above, so adding or renaming a key changes this type with
     * it.
     */
    tcpPage: typeof rows
  }
}
