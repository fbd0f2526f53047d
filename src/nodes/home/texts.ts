import type { Row } from '@/texts/rows'

const homeNode = {
  'The Home Position is configured in Safety': [
    '已在安全设置中配置原点',
    'ホーム位置は安全設定で設定済みです',
    '홈 위치가 안전 설정에 구성되어 있습니다',
    'Задано в настройках безопасности',
  ],
  'Not configured': ['未配置', '未設定', '구성되지 않음', 'Не настроено'],
  'Not assigned': ['未分配', '未割り当て', '할당되지 않음', 'Не назначен'],
  'Move to the Home Position defined in the configure.': [
    '移动到配置中定义的原点。',
    '構成で定義されたホーム位置へ移動します。',
    '구성에 정의된 홈 위치로 이동합니다.',
    'Движение в исходное положение, заданное в конфигурации.',
  ],
  'Assign Output to the Safe Home position in the Safety Configuration': [
    '请在安全配置中为安全原点分配输出',
    '安全構成で安全ホーム位置に出力を割り当ててください',
    '안전 구성에서 안전 홈 위치에 출력을 할당하세요',
    'Выход для безопасного исходного положения назначается в настройках безопасности',
  ],
} satisfies Record<string, Row>

export default homeNode
declare global {
  interface TextFiles {
    homeNode: typeof homeNode
  }
}
