/*
 * Translations of the thread's texts, keyed by the whole English sentence. Position alone tells
 * the languages apart, in the order Chinese, Japanese, Korean, Russian.
 */
import type { Row } from '@/texts/rows'

const threadNode = {
  'A thread is a parallel program that runs along with the main program. A thread can perform I/O, wait for signals, and set variables.':
    [
      '线程是与主程序并行运行的程序。线程可以执行 I/O、等待信号和设置变量。',
      'スレッドはメインプログラムと並行して動くプログラムです。I/Oの操作、信号の待機、変数の設定ができます。',
      '스레드는 메인 프로그램과 함께 실행되는 병렬 프로그램입니다. I/O 수행, 신호 대기, 변수 설정을 할 수 있습니다.',
      'Поток выполняется параллельно с основной программой. Он может работать с вводом-выводом, ждать сигналов и задавать переменные.',
    ],
  'Useful for controlling other machines while the robot is running.': [
    '可用于在机器人运行时控制其他设备。',
    'ロボットの動作中に他の機械を制御するのに便利です。',
    '로봇이 동작하는 동안 다른 기계를 제어할 때 유용합니다.',
    'Удобен для управления другими машинами во время работы робота.',
  ],
  'Loops Forever': ['一直循环', '常に繰り返す', '무한 반복', 'Повторять бесконечно'],
} satisfies Record<string, Row>

export default threadNode
declare global {
  // Interfaces of the same name merge, so this adds one property to the global `TextFiles` and
  // leaves those declared by other text tables in place.
  interface TextFiles {
    threadNode: typeof threadNode
  }
}
