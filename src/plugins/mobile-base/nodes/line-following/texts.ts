/*
 * Holds the translations of the line-following form: each source text has its Chinese, Japanese,
 * Korean and Russian wording, in that order. `satisfies` checks the shape of the rows and still
 * leaves their exact keys in the exported type.
 */
import type { Row } from '@/texts/rows'

/**
 * A key has to stay the very text that callers ask for, odd spelling included. `delete` has a
 * fifth entry, an English wording that differs from its key.
 */
const rows = {
  'agv_ts_np.Move To:': ['移动到：', '移動先：', '이동 위치：', 'Двигаться к:'],
  'agv_ts_np.Direction:': ['方向：', '方向：', '방향：', 'Направление：'],
  'agv_ts_np.forward': ['向前', '前進', '앞으로', 'вперед'],
  'agv_ts_np.backward': ['向后', '後退', '뒤로', 'назад'],
  'agv_ts_np.Middle Station Points Choose Path': [
    '通过中间站点选择路径',
    '経由ステーションで経路を選択',
    '경유 스테이션으로 경로 선택',
    'Путь через промежуточные станции',
  ],
  'agv_ts_np.Path:': ['路径：', 'パス：', '경로：', 'Путь：'],
  'agv_ts_np.middle station point:': [
    '中间站点：',
    '経由ステーション：',
    '경유 스테이션：',
    'Промежуточная станция：',
  ],
  'agv_ts_np.Route Planning': ['路线规划', '経路計画', '경로 계획', 'Спланировать маршрут'],
  'agv_ts_np.Advanced AMR Motion Prohle Setting': [
    'AMR 高级运动参数设置',
    'AMR動作の詳細設定',
    'AMR 고급 동작 설정',
    'Дополнительные параметры движения AMR',
  ],
  'agv_ts_np.speed:': ['线速度：', '速度：', '속도：', 'Линейная скорость'],
  'agv_ts_np.wspeed:': ['角速度：', '角速度：', '각속도：', 'Угловая скорость'],
  'agv_ts_np.Maximum Angle': ['最大角度', '最大角度', '최대 각도', 'Макс. угол'],
  'Align to Waypoint Direction': [
    '对齐站点方向',
    'ステーションの向きに合わせる',
    '웨이포인트 방향에 정렬',
    'Развернуться по направлению станции',
  ],
  'Secondary Alignment': ['二次对齐', '二次位置合わせ', '2차 정렬', 'Повторное выравнивание'],
  delete: ['删除', '削除', '삭제', 'Удалить', 'Delete'],
} satisfies Record<string, Row>

export default rows
/**
 * `typeof rows` ties the global type to the table, so a new row needs no second edit here.
 */
declare global {
  interface TextFiles {
    lineFollowingNode: typeof rows
  }
}
