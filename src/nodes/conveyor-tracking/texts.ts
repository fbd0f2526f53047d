/*
 * Holds the conveyor tracking texts, keyed by the English text, each with its Chinese, Japanese,
 * Korean and Russian versions in that order. Where Chinese is a pair, simplified comes before
 * traditional. The first three rows are more than display texts, since children.ts compares folder
 * names with them. The global declaration at the end adds the keys to TextFiles.
 */
import type { Row } from '@/texts/rows'

/**
 * children.ts flattens a title's row into five strings and adds the English key, so six spellings
 * are accepted. The match is exact: 'Stop Action:' with its colon is a separate label, and
 * rewording it does not affect folders. The check with satisfies tests the rows yet keeps the
 * literal keys, which lets texts[title] be typed by FolderTitle.
 */
const conveyorNode = {
  // Folders are known by these titles, in every language: a program that was saved with one needs it to stay.
  'Tracking Motion': [['跟踪运动', '跟蹤運動'], '追従動作', '추적 동작', 'Движение со слежением'],
  'Stop Action': [['停止动作', '停止動作'], '停止動作', '정지 동작', 'Действие при остановке'],
  'Resume Action': [
    ['恢复动作', '恢復動作'],
    '再開動作',
    '재개 동작',
    'Действие при возобновлении',
  ],

  'Tracks conveyor motion in real time using vision or encoder feedback, synchronizing robot movement for precise pick, assembly, or inspection tasks.':
    [
      '通过视觉或编码器反馈实时跟踪传送带运动，使机器人同步运动，精确完成抓取、装配或检测任务。',
      'ビジョンまたはエンコーダーのフィードバックでコンベアの動きをリアルタイムに追跡し、ロボットを同期させて正確なピック、組立、検査を行います。',
      '비전 또는 엔코더 피드백으로 컨베이어 움직임을 실시간 추적하고 로봇을 동기화하여 정밀한 픽업, 조립, 검사를 수행합니다.',
      'Следит за конвейером по камере или энкодеру и синхронизирует с ним робота для точного захвата, сборки или контроля.',
    ],
  'Select Conveyor': ['选择传送带', 'コンベアを選択', '컨베이어 선택', 'Выберите конвейер'],
  'Tracking Target': ['跟踪目标', '追従対象', '추적 대상', 'Цель слежения'],
  'New workpiece': ['新的工件', '新しいワーク', '새 작업물', 'Новая заготовка'],
  'Previous workpiece (tracked several times)': [
    '上一件工件（单工件多次跟踪）',
    '前のワーク（同じワークを複数回追従）',
    '이전 작업물(같은 작업물 여러 번 추적)',
    'Предыдущая заготовка (повторно)',
  ],
  'Standby Point:': ['待机点：', '待機点:', '대기점:', 'Точка ожидания:'],
  'Ignore Standby Point in continuous tracking': [
    '连续跟踪时，忽略待机点',
    '連続追従時は待機点を無視',
    '연속 추적 시 대기점 무시',
    'Пропускать при непрерывном слежении',
  ],
  'Stop Action:': ['停止动作：', '停止動作:', '정지 동작:', 'Действие при остановке:'],
  'Ignore Stop Action in continuous tracking': [
    '多工件连续跟踪时，忽略停止动作',
    '連続追従時は停止動作を無視',
    '여러 작업물 연속 추적 시 정지 동작 무시',
    'Пропускать при непрерывном слежении',
  ],
  'On Program Start:': [
    '程序启动时：',
    'プログラム開始時:',
    '프로그램 시작 시:',
    'При запуске программы:',
  ],
  'Clear Workpiece Queue': [
    '清空工件队列',
    'ワークキューをクリア',
    '작업물 대기열 지우기',
    'Очистить очередь заготовок',
  ],
  'Retain Workpiece Queue': [
    '保留工件队列',
    'ワークキューを保持',
    '작업물 대기열 유지',
    'Сохранить очередь заготовок',
  ],
  'Ask Each Time': ['每次询问', '毎回確認', '매번 묻기', 'Спрашивать каждый раз'],
  'Unfinished tracking': [
    '未完成的跟踪',
    '未完了の追従',
    '완료되지 않은 추적',
    'Незавершенное слежение',
  ],
  'Abandon Unfinished Tracking Action': [
    '放弃未完成的跟踪动作',
    '未完了の追従動作を破棄',
    '완료되지 않은 추적 동작 포기',
    'Отменить незавершенное слежение',
  ],
  'Resume Unfinished Tracking Action': [
    '继续未完成的跟踪动作',
    '未完了の追従動作を再開',
    '완료되지 않은 추적 동작 재개',
    'Продолжить незавершенное слежение',
  ],
} satisfies Record<string, Row>
export default conveyorNode

/**
 * The import and export make this a module, so the interface can only be extended globally from
 * inside declare global.
 */
declare global {
  interface TextFiles {
    conveyorNode: typeof conveyorNode
  }
}
