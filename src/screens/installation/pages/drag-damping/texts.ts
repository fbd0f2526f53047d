/*
 * Gives the drag damping page its translations, keyed by the English text, and makes their type
 * known to the global `TextFiles`.
 */
import type { Row } from '@/texts/rows'

/**
 * Each row lists Chinese, Japanese, Korean and Russian, in that order.
 */
const rows = {
  'Drag Damping': ['拖动阻尼', 'ハンドガイド抵抗', '드래그 댐핑', 'Сопротивление ведению'],
  'Six sliders correspond to drag damping of six joints respectively. The range is 0%~100%, and the higher the value, the greater the resistance':
    [
      '六个滑块分别对应六个关节的拖动阻尼，范围为 0%~100%，数值越大阻力越大',
      '6つのスライダーで、ハンドガイド時の各関節の抵抗を設定します。範囲は0%～100%で、値が大きいほど重くなります',
      '6개의 슬라이더는 각각 6개 조인트의 드래그 댐핑에 해당합니다. 범위는 0%~100%이며 값이 클수록 저항이 커집니다',
      'Шесть ползунков задают сопротивление шести суставов при ручном ведении. Диапазон от 0 до 100%: чем больше значение, тем сильнее сопротивление',
    ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    dragDamping: typeof rows
  }
}
