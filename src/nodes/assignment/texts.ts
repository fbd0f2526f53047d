/*
 * Holds the wording of the assignment node, one row for each English text, in the order Chinese,
 * Japanese, Korean, Russian. The English text is itself the key, so rewording a key also breaks
 * the lookups that use it.
 */
import type { Row } from '@/texts/rows'

const assignmentNode = {
  'Assigns the selected variable with the value of the expression': [
    '将表达式的值赋给所选变量',
    '選択した変数に式の値を代入します',
    '선택한 변수에 수식의 값을 할당합니다',
    'Присваивает выбранной переменной значение выражения',
  ],
  'Assigns the selected variable with the value to be entered by the machine operator': [
    '将操作员输入的值赋给所选变量',
    '選択した変数にオペレーターが入力した値を代入します',
    '선택한 변수에 작업자가 입력한 값을 할당합니다',
    'Присваивает выбранной переменной значение, введенное оператором',
  ],
  'Request the operator for:': [
    '请求操作员输入：',
    '入力してもらう値:',
    '작업자에게 요청:',
    'Запросить у оператора:',
  ],
  'Operator Message:': [
    '操作员消息：',
    'オペレーター通知:',
    '오퍼레이터 메시지:',
    'Сообщение оператору:',
  ],
  bool: ['布尔值', '真偽値', '불리언', 'логическое значение'],
  integer: ['整数', '整数', '정수', 'целое число'],
  float: ['浮点数', '実数', '실수', 'дробное число'],
  string: ['字符串', '文字列', '문자열', 'строку'],
} satisfies Record<string, Row>

export default assignmentNode
/**
 * Merges the type of these rows into the global TextFiles interface, which keeps their exact keys
 * because of `satisfies`.
 */
declare global {
  interface TextFiles {
    assignmentNode: typeof assignmentNode
  }
}
