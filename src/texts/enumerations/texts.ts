/*
 * Builds the texts for enumeration values, under the names that messages use for them, such as
 * "RobotModeType.Idle". `words` has one row for each value, and `type` puts the heading of an
 * enumeration in front of the rows that it lists. So a value that several enumerations share, such
 * as "Running", is translated once and still reads differently in each. The results are spread
 * into one flat object, where the name of the enumeration keeps equal values apart. Two entries
 * are written out whole, because there the shared word for a mode would not fit an action.
 */
import { EN, type Row } from '../rows'
import safetyActions from '../safety-actions/texts'
import common from '../texts'

/**
 * The order of the languages is the contract here: headings and rows are joined by position, so a
 * translation in the wrong place would show up in another language without any type error. In
 * contrast to a `Row`, which may hold `EN` in place of a translation, this has a string for each
 * of the four. That suits the headings, which have no English name to fall back on, and the
 * finished texts, in which the gaps are filled.
 */
type Words = [zh_CN: string, ja: string, ko: string, ru: string]

/** The values of all enumerations; the common ones are modes and states. */
const words = {
  ...common,
  Disabled: ['禁用', '無効', '비활성화됨', 'Отключен'],
  Automatic: ['自动', '自動', '자동', 'Автоматический'],
  Manual: ['手动', '手動', '수동', 'Ручной'],

  // How a joint or an arm is controlled
  Current: ['电流', '電流', '전류', 'Ток'],
  Velocity: ['速度', '速度', '속도', 'Скорость'],
  Servo: ['伺服', 'サーボ', '서보', 'Серво'],
  Freedrive: common.HandGuide,
  Force: ['力', '力', '힘', 'Усилие'],
  Torque: ['力矩', 'トルク', '토크', 'Момент'],
  Collision: ['碰撞', '衝突', '충돌', 'Столкновение'],
  Open: ['开环', '開ループ', '개루프', 'Разомкнутый контур'],
  Poweroff: common.PowerOff,
  Bootload: ['引导加载', 'ブートロード', '부트로드', 'Загрузчик'],

  // What inputs do
  Handguide: common.HandGuide,
  GoHome: ['回到原点', 'ホームへ戻る', '홈으로 이동', 'Возврат в исходное положение'],
  StartProgram: ['启动程序', 'プログラムを開始', '프로그램 시작', 'Запуск программы'],
  StopProgram: ['停止程序', 'プログラムを停止', '프로그램 정지', 'Остановка программы'],
  PauseProgram: ['暂停程序', 'プログラムを一時停止', '프로그램 일시 정지', 'Пауза программы'],
  ResumeProgram: ['恢复程序', 'プログラムを再開', '프로그램 재개', 'Возобновление программы'],
  PopupDismiss: ['关闭弹窗', 'ポップアップを閉じる', '팝업 닫기', 'Закрытие окна'],
  SlowDown1: ['一级缓速', '減速レベル1', '감속 1단계', 'Замедление 1'],
  SlowDown2: ['二级缓速', '減速レベル2', '감속 2단계', 'Замедление 2'],
  xSlowDown1: ['非一级缓速', '減速レベル1以外', '감속 1단계 아님', 'Нет замедления 1'],
  xSlowDown2: ['非二级缓速', '減速レベル2以外', '감속 2단계 아님', 'Нет замедления 2'],
  SafeStop: common.SafeguardStop,
  RunningGuard: ['运行保护', '実行ガード', '실행 보호', 'Разрешение работы'],
  MoveToFirstPoint: [
    '移动到起始点',
    '最初の点へ移動',
    '첫 번째 점으로 이동',
    'Движение к первой точке',
  ],
  ConveyorTrack: ['传送带跟踪', 'コンベアトラッキング', '컨베이어 추적', 'Слежение за конвейером'],

  // What outputs tell
  StopLow: [
    '程序停止时为低',
    'プログラム停止時にロー',
    '프로그램 정지 시 Low',
    'Низкий при остановке',
  ],
  StopHigh: [
    '程序停止时为高',
    'プログラム停止時にハイ',
    '프로그램 정지 시 High',
    'Высокий при остановке',
  ],
  RunningHigh: [
    '程序运行时为高',
    'プログラム実行中にハイ',
    '프로그램 실행 시 High',
    'Высокий при выполнении',
  ],
  PausedHigh: [
    '程序暂停时为高',
    'プログラム一時停止時にハイ',
    '프로그램 일시 정지 시 High',
    'Высокий при паузе',
  ],
  AtHome: ['在原点', 'ホーム位置にある', '홈 위치', 'В исходном положении'],
  Handguiding: common.HandGuide,
  InternalEmergencyStop: [
    '内部紧急停止',
    '内部非常停止',
    '내부 비상 정지',
    'Внутренняя аварийная остановка',
  ],
  ExternalEmergencyStop: [
    '外部紧急停止',
    '外部非常停止',
    '외부 비상 정지',
    'Внешняя аварийная остановка',
  ],
  SystemError: ['系统错误', 'システムエラー', '시스템 오류', 'Ошибка системы'],
  NotSystemError: ['无系统错误', 'システムエラーなし', '시스템 오류 없음', 'Нет ошибки системы'],
  RobotOperable: ['机器人可操作', 'ロボット操作可能', '로봇 조작 가능', 'Робот готов'],

  // Names that the safety inputs and outputs have too
  Unassigned: safetyActions.Unassigned,
  EmergencyStop: common['Emergency Stop'],
  SafeguardReset: safetyActions['Safeguard Reset'],
  ThreePositionSwitch: [
    '三位开关',
    '3ポジションスイッチ',
    '3단 스위치',
    'Трехпозиционный переключатель',
  ],
  OperationalMode: safetyActions['Operational Mode'],
  AutomaticModeSafeguardStop: safetyActions['Auto Mode Safeguard Stop'],
  AutomaticModeSafeguardReset: safetyActions['Auto Mode Safeguard Reset'],
  NotSystemEmergencyStop: [
    '无系统紧急停止',
    'システム非常停止なし',
    '시스템 비상 정지 없음',
    'Нет аварийной остановки системы',
  ],
  RobotMoving: safetyActions['Robot Moving'],
  RobotNotMoving: safetyActions['Robot Not Moving'],
  NotReducedMode: safetyActions['Not Reduced Mode'],
  SafeHome: safetyActions['Safe Home'],
  RobotNotStopping: safetyActions['Robot Not Stopping'],

  // What has stopped the arm
  SafeguedStopIOInput: ['IO 输入', 'IO入力', 'IO 입력', 'вход IO'],
  SafeguedStop3PE: ['三位按钮', '3ポジションボタン', '3단 버튼', 'трехпозиционная кнопка'],
  SafeguedStopOperational: ['操作模式', '操作モード', '작동 모드', 'режим работы'],

  NONE: common.None,
  POINT_FORCE: ['点', '点', '점', 'Точка'],
  FRAME_FORCE: common.Coordinate,
  MOTION_FORCE: ['运动', '動作', '모션', 'Движение'],
  TOOL_FORCE: common.Tool,

  FATAL: ['致命', '致命的', '치명적', 'Критическая ошибка'],
  ERROR: common.Error,
  WARNING: common.Warning,
  INFO: common.Info,
  DEBUG: ['调试', 'デバッグ', '디버그', 'Отладка'],
} satisfies Record<string, Row>

/** Messages name a value with its type: "RobotModeType.Idle". */
const type = <Type extends string, Value extends keyof typeof words>(
  name: Type,
  head: Words,
  values: Value[],
) =>
  Object.fromEntries(
    values.map((value) => {
      // The rows in `words` have types of their own, since `satisfies` keeps what was written and
      // doesn't widen it. Taking one as a plain list of cells gives `map` a single type to work on
      // for whatever value comes. The index can't miss: `Value` is limited to the keys of `words`,
      // so a name in a list below without a row fails to compile. A new value therefore needs its
      // row first, then its name in each enumeration that has it; a row alone gives no text.
      const row: readonly (string | typeof EN)[] = words[value]
      // Joins by position: for `OperationalModeType` and "Manual", cell 0 gives "操作模式-" + "手动",
      // and cell 3 "Режим работы: " + "Ручной", both under "OperationalModeType.Manual". A cell
      // that is null or undefined gives the name of the value itself behind the translated
      // heading. Nothing is put between the two parts, so a heading has to bring its own
      // separator: the Korean and Russian ones end in a space, the Chinese and Japanese ones don't
      // need it. `map` yields a list of any length as far as the compiler knows; the cast below
      // vouches for the four.
      return [`${name}.${value}`, row.map((word, i) => head[i] + (word ?? value))]
    }),
  ) as Record<`${Type}.${Value}`, Words>

// prettier-ignore
const enumerations = {
  ...type('RuntimeState', ['运行状态：', '実行状態：', '실행 상태: ', 'Состояние: '], [
    'Idle', 'Running', 'Retracting', 'Pausing', 'Paused', 'Stepping', 'Stopping', 'Stopped', 'Aborting',
  ]),
  ...type('RobotModeType', ['机器人模式-', 'ロボットモード：', '로봇 모드: ', 'Режим робота: '], [
    'NoController', 'Disconnected', 'ConfirmSafety', 'Booting', 'PowerOffing', 'PowerOff', 'PowerOn', 'Idle',
    'BrakeReleasing', 'BackDrive', 'Running', 'Maintaince', 'Error',
  ]),
  ...type('SafetyModeType', ['安全模式-', '安全モード：', '안전 모드: ', 'Режим безопасности: '], [
    'Undefined', 'Normal', 'ReducedMode', 'Recovery', 'Violation', 'ProtectiveStop', 'SafeguardStop',
    'SystemEmergencyStop', 'RobotEmergencyStop', 'Fault',
  ]),
  ...type('OperationalModeType', ['操作模式-', '操作モード：', '작동 모드: ', 'Режим работы: '], [
    'Disabled', 'Automatic', 'Manual',
  ]),
  ...type('RobotControlModeType', ['控制模式-', '制御モード：', '제어 모드: ', 'Режим управления: '], [
    'Position', 'Speed', 'Servo', 'Freedrive', 'Force', 'Torque', 'Collision', 'Unknown',
  ]),
  ...type('JointServoModeType', ['关节伺服模式-', '関節サーボモード：', '조인트 서보 모드: ', 'Режим сервопривода: '], [
    'Open', 'Current', 'Velocity', 'Position', 'Unknown', 'Torque',
  ]),
  ...type('JointStateType', ['关节状态-', '関節の状態：', '조인트 상태: ', 'Состояние сустава: '], [
    'Poweroff', 'Idle', 'Fault', 'Running', 'Bootload',
  ]),
  ...type('AxisModeType', ['外部轴模式-', '外部軸モード：', '외부 축 모드: ', 'Режим внешней оси: '], [
    'NoController', 'Disconnected', 'PowerOff', 'BrakeReleasing', 'Idle', 'Running', 'Fault',
  ]),
  ...type('StandardInputAction', ['标准输入-', '標準入力：', '표준 입력: ', 'Стандартный вход: '], [
    'Default', 'Handguide', 'GoHome', 'StartProgram', 'StopProgram', 'PauseProgram', 'PopupDismiss', 'ResumeProgram', 'SlowDown1', 'SlowDown2', 'SafeStop', 'RunningGuard', 'MoveToFirstPoint',
    'xSlowDown1', 'xSlowDown2', 'ConveyorTrack',
  ]),
  // The input does it, where a mode tells how things are.
  'StandardInputAction.PowerOn': ['标准输入-上电', '標準入力：電源オン', '표준 입력: 전원 켜기', 'Стандартный вход: Включение питания'],
  'StandardInputAction.PowerOff': ['标准输入-断电', '標準入力：電源オフ', '표준 입력: 전원 끄기', 'Стандартный вход: Отключение питания'],
  ...type('StandardOutputRunState', ['标准输出-', '標準出力：', '표준 출력: ', 'Стандартный выход: '], [
    'None', 'StopLow', 'StopHigh', 'RunningHigh', 'PausedHigh', 'AtHome', 'Handguiding', 'PowerOn',
    'RobotEmergencyStop', 'SystemEmergencyStop', 'InternalEmergencyStop', 'ExternalEmergencyStop', 'SystemError',
    'NotSystemError', 'RobotOperable',
  ]),
  ...type('SafetyInputAction', ['安全输入-', '安全入力：', '안전 입력: ', 'Вход безопасности: '], [
    'Unassigned', 'EmergencyStop', 'SafeguardStop', 'SafeguardReset', 'ThreePositionSwitch', 'OperationalMode',
    'HandGuide', 'ReducedMode', 'AutomaticModeSafeguardStop', 'AutomaticModeSafeguardReset',
  ]),
  ...type('SafetyOutputRunState', ['安全输出-', '安全出力：', '안전 출력: ', 'Выход безопасности: '], [
    'Unassigned', 'SystemEmergencyStop', 'NotSystemEmergencyStop', 'RobotMoving', 'RobotNotMoving', 'ReducedMode',
    'NotReducedMode', 'SafeHome', 'RobotNotStopping',
  ]),
  ...type('TaskFrameType', ['力控坐标系-', '力制御の座標系：', '힘 제어 좌표계: ', 'Система координат усилия: '], [
    'NONE', 'POINT_FORCE', 'FRAME_FORCE', 'MOTION_FORCE', 'TOOL_FORCE',
  ]),
  ...type('TraceLevel', ['日志等级：', 'ログレベル：', '로그 수준: ', 'Уровень журнала: '], [
    'FATAL', 'ERROR', 'WARNING', 'INFO', 'DEBUG',
  ]),
  ...type('SafeguedStopType', ['安全停止-', '安全停止：', '안전 정지: ', 'Предохранительная остановка: '], [
    'None', 'SafeguedStopIOInput', 'SafeguedStop3PE', 'SafeguedStopOperational',
  ]),
}

/**
 * Its type has each full key, such as "TraceLevel.FATAL", and not just `string`: `type` infers the
 * literal names from its arguments, and its cast puts back the keys that `Object.fromEntries`
 * loses. An enumeration that is added without `type`, or with its name held in a variable of type
 * `string`, would blur the keys for whoever relies on them.
 */
export default enumerations

declare global {
  // Interfaces of the same name merge, so each file of texts can add its own member here without a
  // central list to edit. This works from within a module only by way of `declare global`.
  interface TextFiles {
    /**
     * Taken from the object itself, so the known keys follow each change of the lists above.
     */
    enumerations: typeof enumerations
  }
}
