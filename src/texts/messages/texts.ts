/*
 * Holds the translations of what the control box reports, keyed by the English text. Each row
 * gives Chinese, Japanese, Korean and Russian, in this order. A mark such as %1 has to stand in
 * the key and in each translation, since the value is put in its place.
 */
import type { Row } from '../rows'

/** What the control box reports, in messages and in its log. */
const messages = {
  'Collision detected at joint %1': [
    '关节%1检测到碰撞',
    '関節%1で衝突を検出しました',
    '조인트 %1에서 충돌이 감지되었습니다',
    'Обнаружено столкновение в суставе %1',
  ],
  'Operational mode: %1': [
    '操作模式：%1',
    '操作モード：%1',
    '작동 모드: %1',
    'Режим работы: %1',
  ],
  'Free drive: %1': ['拖动示教：%1', 'ハンドガイド：%1', '직접 교시: %1', 'Ручное ведение: %1'],
  'Link mode: %1': ['联动模式：%1', '連動モード：%1', '연동 모드: %1', 'Режим связи: %1'],

  'Robot mode changed: %1': [
    '机器人模式变更：%1',
    'ロボットモードの変更：%1',
    '로봇 모드 변경: %1',
    'Режим робота изменён: %1',
  ],
  'Safety mode changed: %1': [
    '安全模式变更：%1',
    '安全モードの変更：%1',
    '안전 모드 변경: %1',
    'Режим безопасности изменён: %1',
  ],
  'Program state changed: %1': [
    '程序状态变更：%1',
    'プログラム状態の変更：%1',
    '프로그램 상태 변경: %1',
    'Состояние программы изменено: %1',
  ],
  'Program loaded: %1': [
    '已加载程序：%1',
    'プログラムを読み込みました：%1',
    '프로그램 로드됨: %1',
    'Программа загружена: %1',
  ],
  'Installation loaded: %1': [
    '已加载配置：%1',
    '設定を読み込みました：%1',
    '구성 로드됨: %1',
    'Конфигурация загружена: %1',
  ],
  'Payload: %1 kg': [
    '有效负载：%1 kg',
    'ペイロード：%1 kg',
    '페이로드: %1 kg',
    'Полезная нагрузка: %1 кг',
  ],
  'Safety settings applied': [
    '安全设置已应用',
    '安全設定を適用しました',
    '안전 설정이 적용되었습니다',
    'Параметры безопасности применены',
  ],
} satisfies Record<string, Row>

/**
 * `satisfies` checks the rows but keeps the exact keys, so the type knows each message.
 */
export default messages

declare global {
  interface TextFiles {
    /**
     * Merges with the members that other files of texts add to this interface.
     */
    messages: typeof messages
  }
}
