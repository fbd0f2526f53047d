/*
 * Holds the wording of the Three Position page: manual high speed, the button as a switch for hand
 * guiding, and the question asked when no enabling device is set up. Rows give Chinese, Japanese,
 * Korean and Russian.
 */
import type { Row } from '@/texts/rows'

/**
 * The long question names two functions that stop working, so a translation must keep both for the
 * operator to know what is being agreed to. Its key has to match the text asked for character for
 * character, spacing included.
 */
const rows = {
  'Teachpendant - Three position button': [
    '示教器 - 三位按钮',
    'ティーチペンダント - 3ポジションボタン',
    '티치펜던트 - 3단 버튼',
    'Пульт: трехпозиционная кнопка',
  ],
  'Enable or disable the coordinates for testing at high speed': [
    '启用或禁用以高速测试坐标',
    '高速での座標テストを有効または無効にします',
    '고속 좌표 테스트를 사용하거나 사용하지 않습니다',
    'Разрешает или запрещает проверку координат на высокой скорости',
  ],
  'Allow Manual High Speed': [
    '允许手动高速',
    '手動での高速を許可',
    '수동 고속 허용',
    'Разрешить высокую скорость в ручном режиме',
  ],
  'The three position button on the back of the teachpendant serves as a HandGuide switch': [
    '示教器背面的三位按钮用作拖动示教开关',
    'ティーチペンダント背面の3ポジションボタンをハンドガイドのスイッチとして使用します',
    '티치펜던트 뒷면의 3단 버튼을 직접 교시 스위치로 사용합니다',
    'Трехпозиционная кнопка на задней стороне пульта включает ручное ведение',
  ],
  'represents HandGuide function': [
    '用作拖动示教功能',
    'ハンドガイド機能として使用',
    '직접 교시 기능으로 사용',
    'Включает ручное ведение',
  ],
  'Safety I/O enable device not configured. Auto Mode Safeguard Stop and  Auto Mode Safeguard Reset will be disabled. Are you sure you want to continue?':
    [
      '安全 I/O 未配置使能装置，自动模式安全停止和自动模式安全停止复位将被禁用。确定继续吗？',
      '安全I/Oにイネーブル装置が設定されていません。自動モードの安全停止とそのリセットは無効になります。続行しますか？',
      '안전 I/O에 인에이블 장치가 설정되지 않았습니다. "자동 모드 안전 정지"와 "자동 모드 안전 정지 리셋" 기능이 비활성화됩니다. 계속하시겠습니까?',
      'На входах безопасности не настроено разрешающее устройство. Предохранительная остановка в автоматическом режиме и ее сброс будут отключены. Продолжить?',
    ],
} satisfies Record<string, Row>

export default rows
/**
 * Merging into the global interface has no effect at run time, and the rows are still imported by
 * their default export.
 */
declare global {
  interface TextFiles {
    threePosition: typeof rows
  }
}
