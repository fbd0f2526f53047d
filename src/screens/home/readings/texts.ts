import type { Row } from '@/texts/rows'

const readings = {
  'agv_ts_np.Monitor': ['监控', 'モニター', '모니터', 'Монитор'],
  Joints: ['关节', '関節', '조인트', 'Суставы'],
  'Torque Sensor': ['力矩传感器', 'トルクセンサー', '토크 센서', 'Датчик'],

  'Controller Temp': ['控制器温度', 'コントローラー温度', '컨트롤러 온도', 'Темп. контроллера'],
  'Controller Humidity': [
    '控制器湿度',
    'コントローラー湿度',
    '컨트롤러 습도',
    'Влажность контроллера',
  ],
  'Main Voltage': ['主电压', '主電圧', '주 전압', 'Главное напряжение'],
  Current: ['电流', '電流', '전류', 'Ток'],
  'Collision Level': ['碰撞等级', '衝突レベル', '충돌 레벨', 'Уровень столкновения'],
  'collision.Close': ['关闭', 'オフ', '꺼짐', 'Выключено'],
  'Power off': ['断电', '電源オフ', '전원 꺼짐', 'Без питания'],
} satisfies Record<string, Row>

export default readings
declare global {
  interface TextFiles {
    readings: typeof readings
  }
}
