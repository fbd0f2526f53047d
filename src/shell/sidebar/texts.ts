/*
 * Supplies the sidebar's translations, in the order Chinese, Japanese, Korean, Russian. A fifth
 * text gives the English wording where the key is not it, as with `slowDown`.
 */
import type { Row } from '@/texts/rows'

const sidebar = {
  Step: ['步进', 'ステップ', '단계 실행', 'Шаг'],
  Slower: ['减速', '遅く', '느리게', 'Медленнее'],
  Faster: ['加速', '速く', '빠르게', 'Быстрее'],
  slowDown: ['缓速', '減速', '감속', 'Замедление', 'Slowed down'],
  'Safety settings': ['安全设置', '安全設定', '안전 설정', 'Настройки безопасности'],
  'Play from beginning': ['从头运行', '最初から実行', '처음부터 실행', 'Запустить с начала'],
  'Tip: The program is saved automatically when it runs': [
    '提示：程序运行后会自动保存',
    'ヒント：プログラムは実行時に自動保存されます',
    '팁: 프로그램은 실행하면 자동으로 저장됩니다',
    'Совет: при запуске программа сохраняется автоматически',
  ],
} satisfies Record<string, Row>

/**
 * The declaration below adds these keys to the global `TextFiles` type.
 */
export default sidebar
declare global {
  interface TextFiles {
    sidebar: typeof sidebar
  }
}
