import type { Row } from '@/texts/rows'

const nodeForms = {
  Waypoint_Temp_TCP: [
    '路点临时TCP',
    'ウェイポイント仮TCP',
    '웨이포인트 임시 TCP',
    'Временный TCP точки',
  ],
  'The installation has no TCP "%1".': [
    '配置中没有 TCP“%1”。',
    '設定に TCP「%1」がありません。',
    '구성에 TCP "%1"이(가) 없습니다.',
    'В конфигурации нет TCP «%1».',
  ],
  'Check expression continuously': [
    '持续检查表达式',
    '式を常に確認する',
    '수식을 계속 확인',
    'Проверять выражение непрерывно',
  ],
  'Switch statements can replace complex "if..." statements to control the flow of a program.': [
    '分支语句可以代替复杂的“if...”语句来控制程序流程。',
    '分岐文は、複雑な「if...」文の代わりにプログラムの流れを制御します。',
    'Switch 문은 복잡한 "if..." 문을 대신하여 프로그램의 흐름을 제어할 수 있습니다.',
    'Оператор выбора заменяет сложные операторы «if...» при управлении ходом программы.',
  ],
  'Note: The judgment expression of the switch statement is limited to integer variables.': [
    '注意：分支语句的判断表达式仅限整型变量。',
    '注：分岐文の判定式は整数の変数に限られます。',
    '참고: Switch 문의 판단 수식은 정수 변수로 제한됩니다.',
    'Примечание: в выражении оператора выбора допустимы только целые переменные.',
  ],
} satisfies Record<string, Row>

export default nodeForms
declare global {
  interface TextFiles {
    nodeForms: typeof nodeForms
  }
}
