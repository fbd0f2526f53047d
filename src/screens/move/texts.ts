/*
 * Holds the translations for the move screen, keyed by the English wording. Each row lists
 * Chinese, Japanese, Korean and Russian in that order, and only the position tells the languages
 * apart, so a swapped entry would show up in the wrong language without a type error. Where a key
 * contains `%1`, its translations carry it too, since a value is put in there.
 */
import type { Row } from '@/texts/rows'

/**
 * `satisfies` checks each row but keeps the literal keys in the type; annotating the constant as a
 * `Record` would widen them to any string.
 */
const move = {
  // Modes
  'Basic Mode': ['基础模式', '基本モード', '기본 모드', 'Обычный режим'],
  'Step Mode': ['步进模式', 'ステップモード', '스텝 모드', 'Пошаговый режим'],

  // Frame and tool
  'Active TCP': ['激活的工具中心点（TCP）', 'アクティブTCP', '활성 TCP', 'Активный TCP'],

  // What is moved
  'External axes': ['外部轴', '外部軸', '외부 축', 'Внешние оси'],

  // Steps
  'Step setting:': ['步进设置：', 'ステップ設定:', '스텝 설정:', 'Шаг:'],

  // Buttons that drive the arm to a place
  Align: ['对齐', '軸合わせ', '정렬', 'По оси'],
  'Long press "Auto" to move the robot.': [
    '长按“自动”移动机器人。',
    '「自動」を押している間、ロボットが動きます。',
    '"자동"을 누르고 있는 동안 로봇이 이동합니다.',
    'Чтобы двигать робота, удерживайте «Авто».',
  ],
  'Press "Auto" button to move to the first waypoint position of program.': [
    '按住“自动”按钮，移动到程序的第一个路点位置。',
    '「自動」を押し続けると、プログラムの最初のウェイポイントへ移動します。',
    '"자동"을 누르고 있는 동안 로봇이 프로그램의 첫 번째 웨이포인트로 이동합니다.',
    'Удерживайте «Авто», чтобы подвести робота к первой точке программы.',
  ],
  'When using "Auto" to move line, the robot posture may differ from expected.': [
    '使用“自动”直线移动时，机器人姿态可能与预期不同。',
    '「自動」で直線移動すると、ロボットの姿勢が想定と異なる場合があります。',
    '"자동"으로 직선 이동하면 로봇 자세가 예상과 다를 수 있습니다.',
    'При движении по прямой кнопкой «Авто» положение суставов может отличаться от ожидаемого.',
  ],

  // Why the arm doesn't go there
  'Target pose %1 out of reach.': [
    '目标位姿 %1 超范围。',
    '目標位置姿勢%1には到達できません。',
    '목표 포즈 %1에 도달할 수 없습니다.',
    'Поза %1 недостижима.',
  ],
  'Target joint positions %1 out of reach.': [
    '目标关节位置 %1 超范围。',
    '目標関節位置%1には到達できません。',
    '목표 조인트 위치 %1에 도달할 수 없습니다.',
    'Положение суставов %1 недостижимо.',
  ],
  'Target pose inverse calculation failed.': [
    '目标位姿逆解失败。',
    '目標位置姿勢の逆運動学を解けませんでした。',
    '목표 포즈의 역기구학을 풀지 못했습니다.',
    'Не найдено решение обратной кинематики для целевой позы.',
  ],
  'Target pose inverse calculation error.': [
    '目标位姿逆解计算出错。',
    '目標位置姿勢の逆運動学の計算でエラーが発生しました。',
    '목표 포즈의 역기구학 계산 중 오류가 발생했습니다.',
    'Ошибка расчета обратной кинематики для целевой позы.',
  ],
} satisfies Record<string, Row>

export default move
declare global {
  // Interfaces of the same name merge, so each text file adds its own property here and the
  // property names must differ.
  interface TextFiles {
    move: typeof move
  }
}
