/*
 * Holds the page's wording in Chinese, Japanese, Korean and Russian, in that column order, keyed
 * by English text. The same object gives the global `TextFiles` interface its type, so a key added
 * here is added there too.
 */
import type { Row } from '@/texts/rows'

/**
 * Two keys end in a space, which belongs to the key: a lookup without it finds no row. `satisfies`
 * checks each row yet keeps the exact keys in the type.
 */
const rows = {
  'Configure variables ': ['配置变量', '構成変数', '구성 변수', 'Переменные конфигурации'],
  'Add Waypoint (From Current Position)': [
    '添加路点（从当前位置）',
    'ウェイポイントを追加（現在位置から）',
    '웨이포인트 추가(현재 위치에서)',
    'Добавить точку пути (из текущего положения)',
  ],
  'Init Value': ['初始值', '初期値', '초기값', 'Начальное значение'],
  'Persist ': ['保持', '保持', '유지', 'Сохранять'],
  'Minimum range is illegal': [
    '范围最小值不合法',
    '範囲の最小値が不正です',
    '범위의 최솟값이 올바르지 않습니다',
    'Недопустимый минимум диапазона',
  ],
  'Maximum range is illegal': [
    '范围最大值不合法',
    '範囲の最大値が不正です',
    '범위의 최댓값이 올바르지 않습니다',
    'Недопустимый максимум диапазона',
  ],
  'Teach Input': ['示教输入', 'ティーチング入力', '티칭 입력', 'Ввод обучением'],
  'Please select Teach Input value': [
    '请选择示教输入值',
    'ティーチング入力の値を選択してください',
    '티칭 입력 값을 선택해 주세요',
    'Выберите значение для ввода обучением',
  ],
  'Waypoint variables for teaching only. Programs use parent motion node settings': [
    '路点变量仅用于示教，程序使用上级运动节点的设置',
    'ウェイポイント変数はティーチング専用です。プログラムは親の移動ノードの設定を使用します',
    '웨이포인트 변수는 티칭 전용입니다. 프로그램은 상위 이동 노드의 설정을 사용합니다',
    'Переменные точек пути служат только для обучения. Программы используют настройки родительского узла движения',
  ],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    installationVariables: typeof rows
  }
}
