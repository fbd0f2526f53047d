/*
 * Holds the wording of the break node: its purpose and what its two choices do, in the order
 * Chinese, Japanese, Korean, Russian. The English sentence is the key, punctuation included, so a
 * lookup must repeat it to the letter.
 */
import type { Row } from '@/texts/rows'

const breakNode = {
  'Used for controlling loop structures.': [
    '用于控制循环结构。',
    'ループの制御に使います。',
    '루프 구조를 제어하는 데 사용합니다.',
    'Служит для управления циклами.',
  ],
  'Break:Terminate the current loop iteration immediately.': [
    '跳出循环：立即终止当前循环。',
    '中断：現在のループを直ちに終了します。',
    '브레이크: 현재 루프를 즉시 종료합니다.',
    'Прервать: немедленно завершить текущий цикл.',
  ],
  'Continue: Skip the remaining code within the current loop iteration and proceed to the next iteration.':
    [
      '跳出至下次循环：跳过本次循环的剩余代码，进入下一次循环。',
      '続ける：今回の残りの処理をスキップして、次の繰り返しに進みます。',
      '계속: 현재 반복의 남은 코드를 건너뛰고 다음 반복으로 넘어갑니다.',
      'Продолжать: пропустить остаток текущей итерации и перейти к следующей.',
    ],
} satisfies Record<string, Row>

export default breakNode
declare global {
  interface TextFiles {
    breakNode: typeof breakNode
  }
}
