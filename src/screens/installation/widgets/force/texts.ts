/*
 * Supplies the force wizard's own wording in Chinese, Japanese, Korean and Russian, in that order.
 * The keys are the English texts that code passes to `t` or keeps as a label, as `POSES` does with
 * `Position 1`. A key must therefore change in both places together.
 */
import type { Row } from '@/texts/rows'

/**
 * Long sentences are keys too, down to their quotes and full stops. The button named inside such a
 * text is translated there as well, so it has to agree with the button's own label.
 */
const rows = {
  'One-axis Force (Built-in)': [
    '单轴力传感器（内置）',
    '1軸力覚センサー（内蔵）',
    '1축 힘 센서(내장)',
    'Одноосевой датчик силы (встроенный)',
  ],
  'Six-axis Force (Built-in)': [
    '六轴力传感器（内置）',
    '6軸力覚センサー（内蔵）',
    '6축 힘 센서(내장)',
    'Шестиосевой датчик силы (встроенный)',
  ],
  'Position 1': ['位置 1', '位置1', '위치 1', 'Положение 1'],
  'Position 2': ['位置 2', '位置2', '위치 2', 'Положение 2'],
  'Position 3': ['位置 3', '位置3', '위치 3', 'Положение 3'],
  'Tool flange Y-axis downward': [
    '工具法兰 Y 轴朝下',
    'ツールフランジのY軸は下向き',
    '툴 플랜지 Y축이 아래로',
    'Ось Y фланца вниз',
  ],
  'Measure: Auto': ['测量：自动', '測定：自動', '측정: 자동', 'Измерение: авто'],
  'Measure: Manual': ['测量：手动', '測定：手動', '측정: 수동', 'Измерение: вручную'],
  'Manual Measurement': ['手动测量', '手動測定', '수동 측정', 'Измерить вручную'],
  'Auto Measurement': ['自动测量', '自動測定', '자동 측정', 'Измерить автоматически'],
  'Force sensor communication error. Please check sensor status and retry.': [
    '力传感器通信异常，请检查传感器状态后重试。',
    '力覚センサーの通信エラーです。センサーの状態を確認して再試行してください。',
    '힘 센서 통신 오류입니다. 센서 상태를 확인하고 다시 시도하세요.',
    'Ошибка связи с датчиком силы. Проверьте датчик и повторите.',
  ],
  'Cancel Calibration': [
    '取消标定',
    'キャリブレーションの中止',
    '캘리브레이션 취소',
    'Отмена калибровки',
  ],
  Estimated: ['估算完成', '推定完了', '추정 완료', 'Оценка выполнена'],
  'Please verify if the measured values are reasonable. Tap "Apply" to take effect after confirmation.':
    [
      '请确认测量值是否合理，确认后点击“应用”生效。',
      '測定値が妥当か確認し、「適用」をタップして反映してください。',
      '측정값이 적절한지 확인한 후 "적용"을 눌러 반영하세요.',
      'Проверьте, правдоподобны ли измеренные значения, и нажмите «Применить».',
    ],
} satisfies Record<string, Row>

export default rows
/**
 * Merges the keys into the global interface under `forceWizard`.
 */
declare global {
  interface TextFiles {
    forceWizard: typeof rows
  }
}
