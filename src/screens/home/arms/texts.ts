import type { Row } from '@/texts/rows'

const arms = {
  'Select the Robot Arm you want to connect': [
    '请选择要连接的机械臂',
    '接続するロボットアームを選択してください',
    '연결할 로봇암을 선택하세요',
    'Выберите манипулятор для подключения',
  ],
  'Robot Arm Model': ['机械臂型号', 'ロボットアームの型式', '로봇암 모델', 'Модель манипулятора'],
  'Robot Arm List': ['机械臂列表', 'ロボットアーム一覧', '로봇암 목록', 'Список манипуляторов'],
} satisfies Record<string, Row>

export default arms
declare global {
  interface TextFiles {
    arms: typeof arms
  }
}
