import type { Row } from '@/texts/rows'

const loopNode = {
  'Please select how many times the program in this loop should be executed.': [
    '请选择此循环内的程序应执行的次数。',
    'このループ内のプログラムを実行する回数を選択してください。',
    '이 루프 안의 프로그램을 실행할 횟수를 선택하세요.',
    'Выберите, сколько раз выполнять программу в этом цикле.',
  ],
  'Loop always': ['一直循环', '常に繰り返す', '항상 반복', 'Повторять бесконечно'],
  'Loop N times': ['循环 N 次', 'N回繰り返す', 'N회 반복', 'Повторить N раз'],
  'Loop when expression is True': [
    '表达式为真时循环',
    '式が真の間繰り返す',
    '수식이 참인 동안 반복',
    'Пока выражение истинно',
  ],
  'Loop count': ['循环次数', '繰り返し回数', '반복 횟수', 'Число повторов'],
} satisfies Record<string, Row>

export default loopNode
declare global {
  interface TextFiles {
    loopNode: typeof loopNode
  }
}
