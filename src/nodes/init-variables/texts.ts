import type { Row } from '@/texts/rows'

const initVariablesNode = {
  'Init Variables Values:': [
    '变量初始值：',
    '変数の初期値:',
    '변수 초기값:',
    'Начальные значения переменных:',
  ],
  'The variable': ['变量', '変数', '변수', 'Переменная'],
  'has no init value': [
    '没有初始值',
    'には初期値がありません',
    '(초기값 없음)',
    'не имеет начального значения',
  ],
  'prefers to keep value from last run': [
    '优先保留上次运行的值',
    'は前回実行時の値を優先します',
    '(이전 실행의 값을 우선 유지)',
    'сохраняет значение с прошлого запуска',
  ],
  'Keep value from previous run': [
    '保留上次运行的值',
    '前回実行時の値を保持',
    '이전 실행의 값 유지',
    'Сохранять значение с прошлого запуска',
  ],
} satisfies Record<string, Row>

export default initVariablesNode
declare global {
  interface TextFiles {
    initVariablesNode: typeof initVariablesNode
  }
}
