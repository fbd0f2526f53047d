/*
 * Holds the track node's texts under their English wording, with Chinese, Japanese, Korean and
 * Russian in that order, and adds the table's type to the global text files.
 */
import type { Row } from '@/texts/rows'

/**
 * The limits of 100 ms and 400 ms are written out in the key and in its translations, so other
 * limits mean an edit of all five. The field's own default of 100 is the lower limit.
 */
const trackNode = {
  'Load File': ['加载文件', 'ファイルを読み込む', '파일 불러오기', 'Загрузить файл'],
  'Interval Time': ['间隔时间', '時間間隔', '간격 시간', 'Интервал'],
  'The interval must be between 100 ms and 400 ms.': [
    '间隔时间必须在 100 ms 到 400 ms 之间。',
    '間隔は100 ms～400 msの範囲で指定してください。',
    '간격은 100 ms에서 400 ms 사이여야 합니다.',
    'Интервал должен быть от 100 мс до 400 мс.',
  ],
  'Record Track': ['轨迹记录', '軌跡記録', '궤적 기록', 'Запись траектории'],
  'Offline Track': ['离线轨迹', 'オフライン軌跡', '오프라인 궤적', 'Офлайн-траектория'],
  'Run or simulate an OFFLINE TRACK': [
    '运行或仿真离线轨迹',
    'オフライン軌跡を実行またはシミュレーションします',
    '오프라인 궤적을 실행하거나 시뮬레이션합니다',
    'Выполнение или симуляция офлайн-траектории',
  ],
  'Record a Track': ['记录一条轨迹', '軌跡を記録します', '궤적을 기록합니다', 'Запись траектории'],
  upload: ['上传', 'アップロード', '업로드', 'Загрузить'],
  'Joint Spe': ['关节速度', '関節速度', '조인트 속도', 'Скорость суставов'],
  'Joint Acc': ['关节加速度', '関節加速度', '조인트 가속도', 'Ускорение суставов'],
  'This node is kept as it is: nothing entered here is stored.': [
    '此节点保持原样：此处输入的内容不会保存。',
    'このノードはそのまま保持されます。ここで入力した内容は保存されません。',
    '이 노드는 그대로 유지됩니다. 여기에 입력한 내용은 저장되지 않습니다.',
    'Этот узел остается без изменений: введенное здесь не сохраняется.',
  ],
} satisfies Record<string, Row>
export default trackNode

declare global {
  interface TextFiles {
    trackNode: typeof trackNode
  }
}
