/*
 * Holds the translations of the titles of the mobile base's nodes. Some rows are whole titles,
 * others are pieces that the title functions join, so their colons, commas and leading spaces
 * matter.
 */
import { EN, type Row } from '@/texts/rows'

/**
 * In Chinese, the pieces `Line Following:` and `Not Planned` make "AMR 巡线：未规划" for a node without
 * a route. The direction pieces begin with their comma, as they follow the target. `AMR` has `EN`
 * in all four places instead of a translation.
 */
const rows = {
  AMR: [EN, EN, EN, EN],
  'agv_ts_np.Line Following': ['巡线', 'ライン追従', '라인 추종', 'Движение по линии'],
  'agv_ts_np.Line Following:': ['巡线：', 'ライン追従：', '라인 추종:', 'Движение по линии:'],
  'agv_ts_np.:target station point': [
    '：目的站点',
    ':ターゲットステーション地点',
    ':목적 스테이션',
    ': целевая станция',
  ],
  'agv_ts_np.,forward': ['，向前', '、前進', ',앞으로', ', вперед'],
  'agv_ts_np.,backward': ['，向后', '、後退', ',뒤로', ', назад'],
  'agv_ts_np.Not Planned': ['未规划', '未計画', '계획되지 않음', 'Не спланировано'],
  'agv_ts_np.Not Set': ['未设置', '未設定', '설정 안 됨', 'Не задано'],
  Recharge: ['回充', '充電', '충전', 'Зарядка'],
  'Low battery recharge': [
    '低电量回充',
    'バッテリー低下時の充電',
    '배터리 부족 시 충전',
    'Зарядка при низком заряде',
  ],
  'agv_ts_np.Low battery recharge:': [
    '低电量回充：',
    'バッテリー低下時の充電：',
    '배터리 부족 시 충전:',
    'Зарядка при низком заряде:',
  ],
  'agv_ts_np.Track Motion': ['轨道运动', 'レール走行', '레일 주행', 'Движение по рельсу'],
  'agv_ts_np.Relocalization': ['重定位', '位置の再設定', '위치 재설정', 'Релокализация'],
  'agv_ts_np.Relocalization:': ['重定位：', '位置の再設定：', '위치 재설정:', 'Релокализация:'],
  'agv_ts_np.Track Alignment': ['轨道对齐', 'レール位置合わせ', '레일 정렬', 'Заезд на рельс'],
  'agv_ts_np.Visual Inspection': ['视觉巡检', 'ビジョン点検', '비전 점검', 'Визуальный осмотр'],
  'agv_ts_np.Picking': ['采摘', '収穫', '수확', 'Сбор'],
  'agv_ts_np.Bin Unloading': ['卸筐', 'コンテナ交換', '바구니 하역', 'Выгрузка ящика'],
  'agv_ts_np.Lift Column': ['升降柱', '昇降コラム', '승강 장치', 'Подъемная колонна'],
} satisfies Record<string, Row>

export default rows
declare global {
  interface TextFiles {
    baseNodeTitles: typeof rows
  }
}
