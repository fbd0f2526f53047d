import type { Row } from '@/texts/rows'

const ifNode = {
  'Depending on the state of the given sensor input or program variable, the following lines will be executed.':
    [
      '根据给定传感器输入或程序变量的状态，执行以下各行。',
      '指定したセンサー入力またはプログラム変数の状態に応じて、以下の行が実行されます。',
      '지정한 센서 입력 또는 프로그램 변수의 상태에 따라 다음 줄이 실행됩니다.',
      'Следующие строки выполняются в зависимости от состояния заданного входа или переменной программы.',
    ],
} satisfies Record<string, Row>

export default ifNode
declare global {
  interface TextFiles {
    ifNode: typeof ifNode
  }
}
