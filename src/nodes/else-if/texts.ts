/*
 * Holds the translations of the ElseIf explanation, keyed by the whole English sentence. The key
 * has to match the text that is looked up to the letter, including its hyphens and spacing, so
 * both must change together.
 */
import type { Row } from '@/texts/rows'

const elseIfNode = {
  'Depending on the state of the given sensor input or program variable, the following lines will be executed, unless some of the if-statements above were executed.':
    [
      '若上方的条件语句均未执行，则根据给定传感器输入或程序变量的状态，执行以下各行。',
      '上のIf文がどれも実行されなかった場合、指定したセンサー入力またはプログラム変数の状態に応じて、以下の行が実行されます。',
      '위의 If 문이 하나도 실행되지 않은 경우, 지정한 센서 입력 또는 프로그램 변수의 상태에 따라 다음 줄이 실행됩니다.',
      'Если ни одно из условий выше не сработало, следующие строки выполняются в зависимости от состояния заданного входа или переменной программы.',
    ],
} satisfies Record<string, Row>

export default elseIfNode
declare global {
  interface TextFiles {
    elseIfNode: typeof elseIfNode
  }
}
