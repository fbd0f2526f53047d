/*
 * Holds the translations of the two Event explanations, keyed by their full English text. The
 * first says how an event runs beside the main program, the second when its lines are executed.
 */
import type { Row } from '@/texts/rows'

/**
 * Keys are matched character by character, so the spacing around their commas counts. A key that
 * is changed here alone no longer matches the text it is looked up by.
 */
const eventNode = {
  'An Event is similar to an interrupt,however,in an event the execution of the main program continues while the event code is being executed.While the event isbeing executed,new events will have no effect.':
    [
      '事件类似于中断，但执行事件代码时主程序会继续运行。事件执行期间，新的事件不起作用。',
      'イベントは割り込みに似ていますが、イベントの実行中もメインプログラムは動き続けます。実行中は新しいイベントは無視されます。',
      '이벤트는 인터럽트와 비슷하지만, 이벤트 코드가 실행되는 동안에도 메인 프로그램은 계속 실행됩니다. 실행 중에는 새 이벤트가 무시됩니다.',
      'Событие похоже на прерывание, но основная программа продолжает работать, пока выполняется его код. В это время новые события не действуют.',
    ],
  'Depending on the state of the given sensor input or program variable,the following lines will be executed.':
    [
      '根据给定传感器输入或程序变量的状态，执行以下各行。',
      '指定したセンサー入力またはプログラム変数の状態に応じて、以下の行が実行されます。',
      '지정한 센서 입력 또는 프로그램 변수의 상태에 따라 다음 줄이 실행됩니다.',
      'Следующие строки выполняются в зависимости от состояния заданного входа или переменной программы.',
    ],
} satisfies Record<string, Row>

export default eventNode
declare global {
  interface TextFiles {
    eventNode: typeof eventNode
  }
}
