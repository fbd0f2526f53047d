/*
 * Translations for the Set node's form, keyed by English text and ordered Chinese, Japanese,
 * Korean, Russian in each row.
 */
import type { Row } from '@/texts/rows'

/**
 * Punctuation belongs to the key: 'Setting:' includes its colon, and the payload hint its inner
 * quotes. Rewording an English text where it is used therefore means changing the key here too.
 */
const setNode = {
  'Select the action you wish the robot to perform at this point in the program.': [
    '选择机器人在程序此处要执行的动作。',
    'プログラムのこの位置でロボットに行わせる動作を選択してください。',
    '프로그램의 이 지점에서 로봇이 수행할 동작을 선택하세요.',
    'Выберите, что робот должен сделать в этом месте программы.',
  ],
  'Digital Output:': ['数字输出：', 'デジタル出力:', '디지털 출력:', 'Цифровой выход:'],
  'Analog Output:': ['模拟输出：', 'アナログ出力:', '아날로그 출력:', 'Аналоговый выход:'],
  'Setting:': ['设置：', '設定:', '설정:', 'Задать:'],
  'Monopulse:': ['单脉冲：', '単一パルス:', '단일 펄스:', 'Импульс:'],
  'Configure variable:': ['配置变量：', '構成変数:', '구성 변수:', 'Переменная конфигурации:'],
  Increment: ['增量', '増分', '증가량', 'Приращение'],
  'Increment configure variable by one:': [
    '配置变量加一：',
    '構成変数を1増やす:',
    '구성 변수를 1 증가:',
    'Увеличить переменную на 1:',
  ],
  "To set payload, please use the 'Set Payload' node": [
    '如需设置负载，请使用“设置负载”节点',
    'ペイロードの設定には「ペイロード設定」ノードを使用してください',
    '페이로드를 설정하려면 "페이로드 설정" 노드를 사용하세요',
    'Чтобы задать нагрузку, используйте узел «Нагрузка»',
  ],
  'Timeout Termination': [
    '超时终止',
    'タイムアウトで終了',
    '시간 초과 종료',
    'Завершить по тайм-ауту',
  ],
} satisfies Record<string, Row>

export default setNode
/**
 * Declared globally, so the table's keys reach the shared type without an import from here.
 */
declare global {
  interface TextFiles {
    setNode: typeof setNode
  }
}
