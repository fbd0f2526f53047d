/*
 * Holds the translated labels, hints and explanation for the gripper node, keyed by the English
 * text. Short keys such as 'Rot Angle' are lookup keys as well as English wording, so they must
 * stay as they are used.
 */
import type { Row } from '@/texts/rows'

const gripperNode = {
  'Control gripper motion, adjust gripper position, set gripper parameters, and support status detection.':
    [
      '控制夹爪运动，调整夹爪位置，设置夹爪参数，并支持状态检测。',
      'グリッパーの動作制御、位置調整、パラメーター設定、状態検出を行います。',
      '그리퍼 동작 제어, 위치 조정, 파라미터 설정 및 상태 감지를 지원합니다.',
      'Движение захвата: положение, параметры и контроль состояния.',
    ],
  'Activate gripper first, then click Test.': [
    '请先激活夹爪，再点击测试。',
    '先にグリッパーを有効にしてから「テスト」を押してください。',
    '먼저 그리퍼를 활성화한 후 테스트를 누르세요.',
    'Сначала включите захват, затем нажмите «Тест».',
  ],
  'Select Gripper': ['选择夹爪', 'グリッパーを選択', '그리퍼 선택', 'Выберите захват'],
  Vacuum: ['真空度', '真空度', '진공도', 'Вакуум'],
  'Position Control': ['位置控制', '位置制御', '위치 제어', 'Управление положением'],
  'Rotation Control': ['旋转控制', '回転制御', '회전 제어', 'Управление вращением'],
  'Grip Force': ['夹持力', '把持力', '파지력', 'Усилие'],
  'Rot Angle': ['旋转角度', '回転角度', '회전 각도', 'Угол поворота'],
  'Rot Speed': ['旋转速度', '回転速度', '회전 속도', 'Скорость вращения'],
  'Rot Torque': ['旋转力矩', '回転トルク', '회전 토크', 'Момент'],
  'Work Mode': ['工作模式', '動作モード', '작동 모드', 'Режим'],
  'Wait for Gripper Motion Complete': [
    '等待夹爪运动完成',
    'グリッパーの動作完了を待つ',
    '그리퍼 동작 완료 대기',
    'Ждать окончания движения захвата',
  ],
} satisfies Record<string, Row>
export default gripperNode

/**
 * This makes the keys above part of the global TextFiles type. Since it uses typeof, renaming a
 * key changes the type too.
 */
declare global {
  interface TextFiles {
    gripperNode: typeof gripperNode
  }
}
