/*
 * Holds the translations for the collision settings, keyed by the text that the code asks for. A
 * row has no labels, so its order carries the meaning: Chinese, Japanese, Korean, Russian.
 */
import type { Row } from '@/texts/rows'

/**
 * Spaces and punctuation belong to a key, as in the first one, which ends in a colon and a space.
 * `satisfies` checks that each value is a `Row` and still keeps the exact keys in the type.
 */
const rows = {
  'Excessive external force protection : ': [
    '外力过大保护：',
    '過大外力保護:',
    '과도한 외력 보호:',
    'Защита от чрезмерной внешней силы:',
  ],
  'Please confirm to enable the "Excessive external force protection"?': [
    '确认启用“外力过大保护”吗？',
    '「過大外力保護」を有効にしますか？',
    '"과도한 외력 보호"를 사용하시겠습니까?',
    'Включить защиту от чрезмерной внешней силы?',
  ],
  'Only when the collision degree reaches the set level can the settings for the collision module be effectively triggered':
    [
      '只有碰撞程度达到所设等级时，碰撞模块的设置才会生效',
      '衝突の程度が設定したレベルに達したときにのみ、衝突の設定が作動します',
      '충돌 정도가 설정한 레벨에 도달해야 충돌 설정이 작동합니다',
      'Настройки срабатывают, только когда сила столкновения достигает заданного уровня',
    ],
  'Force for level': [
    '对应力，等级',
    '作動する力：レベル',
    '충돌 감지 힘, 레벨',
    'Сила для уровня',
  ],
  'Collision Mode': ['碰撞模式', '衝突モード', '충돌 모드', 'Реакция на столкновение'],
  'The state that occurs when the machine collides': [
    '机器发生碰撞时所处的状态',
    '衝突したときのロボットの状態',
    '충돌했을 때 로봇의 상태',
    'Состояние робота после столкновения',
  ],
  'collision.Float': ['碰撞后浮动', '衝突後フロート', '충돌 후 부동', 'Податливость'],
  Standstill: ['碰撞后静止', '衝突後静止', '충돌 후 정지', 'Неподвижность'],
  Brake: ['碰撞后抱闸', '衝突後ブレーキ', '충돌 후 브레이크', 'Тормоз'],
  'Collision protection is disabled. Please contact technical support to enable this if required.':
    [
      '碰撞保护已关闭。如需启用，请联系技术支持。',
      '衝突保護は無効です。有効にするにはテクニカルサポートにお問い合わせください。',
      '충돌 보호가 꺼져 있습니다. 사용하려면 기술 지원에 문의해 주세요.',
      'Защита от столкновений отключена. Чтобы включить ее, обратитесь в техническую поддержку.',
    ],
} satisfies Record<string, Row>

export default rows
/**
 * Merges this table into the global `TextFiles` interface. As it is `typeof rows`, a key added or
 * renamed above changes the type with it.
 */
declare global {
  interface TextFiles {
    collision: typeof rows
  }
}
