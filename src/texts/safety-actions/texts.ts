/*
 * Holds the wording of the safety input and output actions in four languages, in the fixed order
 * Chinese, Japanese, Korean, Russian; the English name is the key itself. The `satisfies` clause
 * ties the table to `SafetyActionName`: an action added to that type fails the type check until it
 * gets a row here or is excluded by name.
 */
import type { SafetyActionName } from '@/shared/robot/io-actions/safety'
import type { Row } from '../rows'

/**
 * A row for either of these two in this table is a type error, so take the name out here before
 * adding one.
 */
type HasRowElsewhere = 'Emergency Stop' | 'HandGuide'

/** What safety inputs and outputs do. */
const safetyActions = {
  Unassigned: ['未分配', '未割り当て', '미할당', 'Не назначено'],
  'Safeguard Stop': ['安全停止', '安全停止', '안전 정지', 'Предохранительная остановка'],
  'Safeguard Reset': [
    '安全停止复位',
    '安全停止のリセット',
    '안전 정지 리셋',
    'Сброс предохранительной остановки',
  ],
  'Enable Device': ['使能装置', 'イネーブル装置', '인에이블 장치', 'Разрешающее устройство'],
  'Operational Mode': ['操作模式', '操作モード', '작동 모드', 'Режим работы'],
  'Reduced Mode': ['缩减模式', '縮小モード', '축소 모드', 'Ограниченный режим'],
  'Auto Mode Safeguard Stop': [
    '自动模式安全停止',
    '自動モードの安全停止',
    '자동 모드 안전 정지',
    'Предохранительная остановка в автоматическом режиме',
  ],
  'Auto Mode Safeguard Reset': [
    '自动模式安全停止复位',
    '自動モードの安全停止のリセット',
    '자동 모드 안전 정지 리셋',
    'Сброс предохранительной остановки в автоматическом режиме',
  ],
  'High when Internal Emergency Stop': [
    '内部急停时为高',
    '内部非常停止時にハイ',
    '내부 비상 정지 시 High',
    'Высокий при внутренней аварийной остановке',
  ],
  'Low when Internal Emergency Stop': [
    '内部急停时为低',
    '内部非常停止時にロー',
    '내부 비상 정지 시 Low',
    'Низкий при внутренней аварийной остановке',
  ],
  'Robot Moving': ['机器人运动中', 'ロボット動作中', '로봇 이동 중', 'Робот движется'],
  'Robot Not Moving': ['机器人未运动', 'ロボット静止中', '로봇 움직임 없음', 'Робот стоит'],
  'Not Reduced Mode': [
    '非缩减模式',
    '縮小モード以外',
    '축소 모드 아님',
    'Вне ограниченного режима',
  ],
  'Safe Home': ['安全原点', '安全ホーム', '안전 홈', 'Безопасное исходное положение'],
  'Robot Not Stopping': [
    '机器人未在停止',
    'ロボット停止処理中以外',
    '로봇 정지 동작 중 아님',
    'Робот не останавливается',
  ],
} satisfies Record<Exclude<SafetyActionName, HasRowElsewhere>, Row>

export default safetyActions

/**
 * Merges the table into the global `TextFiles`, so its keys are known there without an import.
 */
declare global {
  interface TextFiles {
    safetyActions: typeof safetyActions
  }
}
