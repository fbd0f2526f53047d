/*
 * Holds the wording of the Robot Limits page in Chinese, Japanese, Korean and Russian, keyed by
 * the English text.
 */
import type { Row } from '@/texts/rows'

/**
 * The order of the four languages is the same in each row, and nothing but the place tells them
 * apart. `satisfies` checks the rows and still leaves the exact keys in the type.
 */
const rows = {
  'Most Restricted': ['最严格', '最も厳しい', '가장 엄격', 'Самые строгие'],
  'More Restricted': ['较严格', '厳しい', '엄격', 'Строгие'],
  'Less Restricted': ['较宽松', '緩い', '완화', 'Мягкие'],
  'Least Restricted': ['最宽松', '最も緩い', '가장 완화', 'Самые мягкие'],
  'Use of Safety Configuration parameters different from those defined by the risk assessment can result in harzards that are not reasonably eliminated or risks that are not sufficiently reduced.':
    [
      '使用与风险评估所规定的不同的安全配置参数，可能导致危险未被合理消除或风险未被充分降低。',
      'リスクアセスメントで定めたものと異なる安全構成パラメーターを使用すると、危険源が適切に除去されない、またはリスクが十分に低減されないおそれがあります。',
      '위험성 평가에서 정한 것과 다른 안전 구성 파라미터를 사용하면 위험 요소가 적절히 제거되지 않거나 위험이 충분히 줄어들지 않을 수 있습니다.',
      'Если параметры безопасности отличаются от заданных при оценке риска, опасности могут быть не устранены, а риски недостаточно снижены.',
    ],
  'This operation will lose custom data. Are you sure to continue?': [
    '此操作将丢失自定义数据，确定继续吗？',
    'この操作でカスタムデータが失われます。続行しますか？',
    '이 작업을 하면 사용자 정의 데이터가 사라집니다. 계속하시겠습니까?',
    'Пользовательские значения будут потеряны. Продолжить?',
  ],
} satisfies Record<string, Row>

export default rows
/**
 * This adds to types alone and does nothing at run time.
 */
declare global {
  interface TextFiles {
    robotLimits: typeof rows
  }
}
