/*
 * Holds captions for the forms of the base's nodes in Chinese, Japanese, Korean and Russian, in
 * that order. The prefix `agv_ts_np.` belongs to each key.
 */
import type { Row } from '@/texts/rows'

const rows = {
  'agv_ts_np.Parameter Settings': [
    '参数设置',
    'パラメーター設定',
    '파라미터 설정',
    'Настройка параметров',
  ],
  'agv_ts_np.Select Station': [
    '选择站点',
    'ステーションを選択',
    '스테이션 선택',
    'Выбрать станцию',
  ],
  'agv_ts_np.Recognition Status:': [
    '识别状态：',
    '認識ステータス：',
    '인식 상태:',
    'Статус распознавания:',
  ],
  'agv_ts_np.Test': ['测试', 'テスト', '테스트', 'Тест'],
  'agv_ts_np.Testing': ['测试中', 'テスト中', '테스트 중', 'Идет тест'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    baseNodeForms: typeof rows
  }
}
